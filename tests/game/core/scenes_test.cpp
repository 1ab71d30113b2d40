// Whatever she does in a scene: the phone's back key leads home, and the next scene is as it should be.
#include "game/core/game_data.h"
#include "game/core/game_record.h"
#include "game/venues/venue.h"
#include "presentation/sounds/sound_manager.h"

using namespace game;

namespace {

class Scenes : public VenueTest {
protected:
    bool EffectsAreHeard() {
        GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetMainContext()->Get<SoundManager>()->PlaySound({"1.05"});
        Frames();
        return std::ranges::any_of(Object::Find("SoundManagerPlayer")->Get<SoundManagerPlayer>()->Clips(SoundLayer::Main),
                                   [](const auto& clip) { return clip.audiSource->Playing() && clip.audioClipPath == "Sounds/1.05"; });
    }
};

TEST_F(Scenes, AreLeftByTheBackKey) {
    using enum GameSceneID;
    for (const GameSceneID scene : {Dress, MakeUp, Spa, Photo, CoverShoot, Restaurant, Clinic, HairSalon, Home, Gym, SelectCrew}) {
        SCOPED_TRACE(GameData::GetSceneName(scene));
        Enter(scene);
        RunFor(2);
        // A first press may close what is open.
        for (int presses = 0; presses < 3 && Levels::Name() != "Mainscene"; ++presses) {
            PressBack();
            RunFor(2);
        }
        ASSERT_TRUE(Arrived(MainScene));
    }
    ExpectLogged(" 310");  // the photo studio's views say which kind of picture they show
}

TEST_F(Scenes, HearNoBackKeyBehindTheCurtain) {
    Enter(GameSceneID::MainScene);
    PressBack();
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    PressBack();  // she can't wait
    EXPECT_TRUE(Engine::Frame()) << "the game ended before the title page was seen";
    ASSERT_TRUE(Arrived(GameSceneID::CoverPage));
    PressBack();
    EXPECT_FALSE(Engine::Frame());
}

TEST_F(Scenes, AreHeardAfterMusicWasOffOnTheStage) {
    Record().Set(&GameRecordData::showTimes, 3);
    Record().Set(&GameRecordData::showCompleteTimes, 2);
    Enter(GameSceneID::Show);
    RunFor(5);
    TapAt({500, 300});  // her rival speaks
    TapWhenReady("Screen/Sound/Music");
    RunFor(0.5f);
    EXPECT_FALSE(EffectsAreHeard());
    TapWhenReady("Screen/TopLeft/Home");
    TapWhenReady("Buttons/Go");
    ASSERT_TRUE(Arrived(GameSceneID::MainScene));
    EXPECT_TRUE(EffectsAreHeard());
}

}  // namespace
