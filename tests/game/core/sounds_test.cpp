// What the cue tables and the stage name can be heard.
#include <set>

#include "engine/files.h"
#include "engine/json.h"
#include "engine/resources.h"
#include "engine/sound.h"
#include "engine/template.h"
#include "harness.h"

using namespace engine;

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

}  // namespace
