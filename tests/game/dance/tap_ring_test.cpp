// Rings are worth the more, the better the moment; who comes too late gets nothing but another chance.
#include "game/dance/rings/tap_ring.h"

#include "engine/levels.h"
#include "engine/template.h"
#include "game/kit/main_controller.h"
#include "harness.h"
#include "kernel/context/context_root.h"
#include "presentation/sounds/sound_mapping.h"

using namespace game;

namespace {

class TapRings : public GameTest, public Tracked {
protected:
    TapRings() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        Object::Create("Panel");
        KiwaSignals::GymShowSendScoreSignal.Add(this, [this](int points) { heard.push_back(fmt::format("{} points", points)); });
        KiwaSignals::GymClickButtonSignal.Add(this, [this](int, Vector3) { heard.push_back("tap"); });
        KiwaSignals::GymClickPerfectSignal.Add(this, [this] { heard.push_back("perfect"); });
        KiwaSignals::GymMissSignal.Add(this, [this] { heard.push_back("miss"); });
    }
    // With a ring that stands still at this size.
    template <class Ring>
    Ref<Ring> Make(const char* name, float scale) {
        const Ref<Ring> ring = Template::Load(name)->Make(Object::Find("Panel").Get())->Get<Ring>();
        ring->SetAnimSpeed(0);
        Frames(2);
        for (const TapTarget& target : ring->targets) target.root->Child("Image - Button - BG")->SetScale(scale);
        return ring;
    }
    std::vector<std::string> heard;
};
using Heard = std::vector<std::string>;

TEST_F(TapRings, SparkleOnlyWhenTheyAreHit) {
    const auto ring = Make<GYMDanceSceneButton>("GYMCatwalk_Button_One", 0.5f);
    for (const bool hit : {false, true}) {
        int shining = 0;
        for (const Ref<Particles>& sparks : ring->object->AllBelow<Particles>()) shining += sparks->IsAlive();
        EXPECT_EQ(shining > 0, hit);
        ring->ButtonDown(0);
        Frames(2);
    }
}

TEST_F(TapRings, AreJudgedByTheSizeOfTheRing) {
    const std::tuple<float, int, int> cases[] = {{1.1f, 60, 40}, {1, 60, 40},    {0.7f, 70, 45}, {0.5f, 80, 50},
                                                 {0.3f, 70, 50}, {0.2f, 70, 45}, {0, 60, 40}};
    for (const auto& [scale, one, half] : cases) {
        heard.clear();
        Make<GYMDanceSceneButton>("GYMCatwalk_Button_One", scale)->ButtonDown(0);
        Make<GYMDanceSceneDoubleButton>("GYMCatwalk_Button_Double", scale)->ButtonDown(1);
        RunFor(0.6f);
        std::erase_if(heard, [](const std::string& word) { return !word.ends_with("points"); });
        EXPECT_EQ(heard, (Heard{fmt::format("{} points", one), fmt::format("{} points", half)})) << scale;
    }
}

TEST_F(TapRings, TellAboutATapAtOnceAndAboutItsPointsWhenTheyArrive) {
    const auto ring = Make<GYMDanceSceneButton>("GYMCatwalk_Button_One", 0.5f);
    ring->ButtonDown(0);
    ring->ButtonDown(0);
    ring->onButtonShowEnd();
    EXPECT_EQ(heard, (Heard{"perfect", "tap"}));
    RunFor(0.6f);
    EXPECT_EQ(heard, (Heard{"perfect", "tap", "80 points"}));
    RunFor(0.5f);
    EXPECT_FALSE(ring);
}

TEST_F(TapRings, AreMissedWhenNobodyTapsThem) {
    const auto ring = Make<GYMDanceSceneButton>("GYMCatwalk_Button_One", 0.5f);
    ring->SetAnimSpeed(4);
    RunFor(0.4f);
    EXPECT_EQ(heard, (Heard{"0 points", "miss"}));
    RunFor(1);
    EXPECT_FALSE(ring);

    heard.clear();
    const auto two = Make<GYMDanceSceneDoubleButton>("GYMCatwalk_Button_Double", 0.5f);
    two->ButtonDown(1);
    two->onButtonShowEnd();
    two->ButtonDown(0);
    EXPECT_EQ(heard, (Heard{"perfect", "tap", "0 points", "miss"}));
    RunFor(1.1f);
    EXPECT_FALSE(two);
}

TEST_F(TapRings, PlayATuneWhenTheyAreHitInARow) {
    const SoundCue& tune = CustomSoundMapping::Map().GymButtonClick;
    ASSERT_GT(tune.size(), 3u);
    const SoundManager& sounds = *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetMainContext()->Get<SoundManager>();
    const auto plays = [&](const std::string& note) { return sounds.IsClipPlaying("Sounds/" + note, SoundLayer::Main); };
    for (const size_t note : {0, 1, 2}) {
        EXPECT_FALSE(plays(tune[note]));
        Make<GYMDanceSceneButton>("GYMCatwalk_Button_One", 0.5f)->ButtonDown(0);
        EXPECT_TRUE(plays(tune[note]));
    }
    RunFor(2);
    Make<GYMDanceSceneButton>("GYMCatwalk_Button_One", 0.5f)->onButtonShowEnd();  // a miss
    Make<GYMDanceSceneButton>("GYMCatwalk_Button_One", 0.5f)->ButtonDown(0);
    EXPECT_TRUE(plays(tune[0]));
    EXPECT_FALSE(plays(tune[3]));
}

}  // namespace
