// Sources keep time, heard or not.
#include "engine/sound.h"

#include "harness.h"

using namespace engine;

namespace {

class SoundTest : public GameTest {};

TEST_F(SoundTest, PlaysPausesAndEndsInTime) {
    const auto clip = SoundClip::Load("Sounds/1.01");
    ASSERT_TRUE(clip);
    EXPECT_FALSE(SoundClip::Load("Sounds/nothing"));
    const auto object = Object::Create("Speaker");
    SoundSource& source = *object->Add<SoundSource>();
    source.Play();
    EXPECT_FALSE(source.Playing());
    source.clip = clip;
    source.Play();
    EXPECT_TRUE(source.Playing());
    Frames(2);
    source.Pause();
    const float where = source.Time();
    RunFor(1);
    EXPECT_FALSE(source.Playing());
    EXPECT_FLOAT_EQ(source.Time(), where);
    source.Resume();
    EXPECT_TRUE(source.Playing());
    RunFor(clip->Length() + 0.1f);
    EXPECT_FALSE(source.Playing());
    source.loop = true;
    source.Play();
    RunFor(clip->Length() * 3);
    EXPECT_TRUE(source.Playing());
    source.SetTime(0);
    EXPECT_EQ(source.Time(), 0);
}

// A call may last an hour: afterwards each sound goes on where it was.
TEST_F(SoundTest, StandsStillWhileThePhoneDoesSomethingElse) {
    SoundSource& song = *Object::Create("Song")->Add<SoundSource>();
    SoundSource& shower = *Object::Create("Shower")->Add<SoundSource>();
    song.clip = SoundClip::Load("Sounds/1.01");
    shower.clip = song.clip;
    shower.loop = true;
    for (SoundSource* const source : {&song, &shower}) source->Play();
    Frames(2);
    const float where = song.Time();
    Engine::SetPaused(true);
    RunFor(60);
    Engine::SetPaused(false);
    for (const SoundSource* const source : {&song, &shower}) {
        EXPECT_TRUE(source->Playing());
        EXPECT_FLOAT_EQ(source->Time(), where);
    }
    RunFor(song.clip->Length());
    EXPECT_FALSE(song.Playing());
}

}  // namespace
