// What the cue tables and the stage name can be heard.
#include <set>

#include "engine/files.h"
#include "engine/json.h"
#include "engine/resources.h"
#include "engine/sound.h"
#include "engine/template.h"
#include "game/venues/venue.h"
#include "presentation/sounds/sound_manager.h"

using namespace game;

namespace {

class SoundsTest : public GameTest {};

TEST_F(SoundsTest, EveryCueIsHeard) {
    std::set<std::string> named;
    for (const char* const table : {"CustomSoundMapping", "SoundMapping"}) {
        const std::string text = Files::Read(Resources::Find(table, {".data.json"})).value();
        JsonReader in(text, true);
        std::string_view key;
        for (in.BeginObject(); in.NextKey(key);) {
            if (in.Peek() != JsonReader::Kind::Array) in.Skip();
            else
                for (in.BeginArray(); in.NextItem();) named.insert(in.Text());
        }
    }
    EXPECT_GE(named.size(), 60u);
    for (const std::string& name : named) {
        const auto clip = SoundClip::Load("Sounds/" + name);
        ASSERT_TRUE(clip) << name;
        EXPECT_GT(clip->Length(), 0.1f) << name;
    }
}

TEST_F(SoundsTest, StageMusicPlaysWhenItIsPlacedAndGoesOn) {
    for (int track = 1; track <= 4; ++track) {
        const Ref<Object> stage = Template::Load("Show/opera_stage_music_0" + std::to_string(track))->Make();
        const Ref<SoundSource> music = stage->Get<SoundSource>();
        ASSERT_TRUE(music && music->clip) << track;
        EXPECT_TRUE(music->Playing()) << track;
        music->SetTime(music->clip->Length() - 0.1f);
        RunFor(0.3f);
        EXPECT_TRUE(music->Playing()) << track;
        EXPECT_LT(music->Time(), 1) << track;
    }
    EXPECT_FALSE(Template::Load("Show/opera_stage_music_unSelect")->Make()->Get<SoundSource>()->Playing());
}

class TouchedThings : public VenueTest {
protected:
    // Not when what she has touched arrives somewhere.
    bool Answers(const char* thing) {
        SoundManager& sounds = *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetMainContext()->Get<SoundManager>();
        sounds.StopSoundLayer(SoundLayer::Main);
        TapWhenReady(thing);
        return sounds.IsLayerPlaying(SoundLayer::Main);
    }
};

TEST_F(TouchedThings, AnswerAtOnce) {
    Enter(GameSceneID::Photo);
    RunFor(2);
    EXPECT_TRUE(Answers("Sets/Next"));
    Enter(GameSceneID::HairSalon);
    RunFor(3);
    EXPECT_TRUE(Answers("Shampoo1"));
    Enter(GameSceneID::Dress);
    TapWhenReady("top_002_1");
    RunFor(2.5f);
    EXPECT_TRUE(Answers("Gold"));
    for (const char* const news : {"Left ", "Middle ", "Right "}) ExpectLogged(news);
}

}  // namespace
