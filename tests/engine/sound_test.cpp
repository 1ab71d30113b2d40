// Sources keep time, heard or not.
#include "engine/sound.h"

#include <al.h>

#include <chrono>
#include <thread>

#include "harness.h"

using namespace engine;

namespace {

class SoundTest : public GameTest {};

TEST_F(SoundTest, PlaysPausesAndEndsInTime) {
    const auto clip = SoundClip::Load("Sounds/1.01");
    ASSERT_TRUE(clip);
    // A sound that does not exist gives an empty pointer, not an exception.
    EXPECT_FALSE(SoundClip::Load("Sounds/nothing"));
    const auto object = Object::Create("Speaker");
    SoundSource& source = *object->Add<SoundSource>();
    // Playing without a clip does nothing, and the source can still play once it gets one.
    source.Play();
    EXPECT_FALSE(source.Playing());
    source.clip = clip;
    source.Play();
    EXPECT_TRUE(source.Playing());
    Frames(2);
    source.Pause();
    const float where = source.Time();
    // A second passes while paused, yet the time must stay exactly where it was.
    RunFor(1);
    EXPECT_FALSE(source.Playing());
    EXPECT_FLOAT_EQ(source.Time(), where);
    source.Resume();
    EXPECT_TRUE(source.Playing());
    // Longer than the whole clip, so it ends wherever the pause happened. With loop set, three
    // lengths are not enough to end it.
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
    // The minute of pause must not count: neither may the song end nor may the looping shower move
    // on.
    RunFor(60);
    Engine::SetPaused(false);
    for (const SoundSource* const source : {&song, &shower}) {
        EXPECT_TRUE(source->Playing());
        EXPECT_FLOAT_EQ(source->Time(), where);
    }
    // The song had already played for two frames, so one full length is more than it has left.
    // That it ends shows that it really went on after the pause.
    RunFor(song.clip->Length());
    EXPECT_FALSE(song.Playing());
}

// Pauses its music when the phone falls asleep or wakes, after it has done other things.
class Stage : public Component {
public:
    Ref<SoundSource> song;
    bool whenItWakes = false;
    static void Describe(auto&) {}
    void OnPaused(bool paused) override {
        Wait();
        // With whenItWakes false this pauses on falling asleep, with true on waking, as the two
        // values differ only then.
        if (paused != whenItWakes) song->Pause();
    }
    // Real time, not game time: the sound device runs on meanwhile and would play whatever had
    // been left running.
    static void Wait() { std::this_thread::sleep_for(std::chrono::milliseconds(50)); }
};
const Registered<Stage> stage;

// On a device that nobody hears, which keeps its own time.
class HeardSounds : public GameTest {
protected:
    // Options and environment must be set before Start, which reads them. The 0 keeps a driver
    // that is already chosen in the environment.
    HeardSounds() {
        setenv("ALSOFT_DRIVERS", "null", 0);
        options.sound = true;
        options.clock.reset();
        Start();
    }
    // OpenAL has no list of its sources, so the low names are simply tried. A name that is no
    // source keeps state 0 and is not counted.
    static int Voices() {
        int heard = 0;
        for (ALuint source = 1; source < 1000; ++source) {
            ALint state = 0;
            if (alIsSource(source)) alGetSourcei(source, AL_SOURCE_STATE, &state);
            heard += state == AL_PLAYING;
        }
        return heard;
    }
};

// Who comes back to a game that waits would be greeted by a scrap of its music.
TEST_F(HeardSounds, LeaveNothingForAfterTheSleep) {
    ASSERT_TRUE(Sounds::Audible());
    Stage& scene = *Object::Create("Stage")->Add<Stage>();
    scene.song = scene.object->Add<SoundSource>();
    scene.song->clip = SoundClip::Load("Sounds/Starvane_map_music");
    scene.song->loop = true;
    // The song is paused at three moments: before the engine pauses, inside OnPaused(true), and
    // inside OnPaused(false). After each of them it must be paused and silent.
    for (const char* when : {"before it sleeps", "when it sleeps", "when it wakes"}) {
        SCOPED_TRACE(when);
        // Comparing with a std::string compares the letters; two const char* would compare
        // addresses.
        scene.whenItWakes = when == std::string("when it wakes");
        scene.song->Play();
        Stage::Wait();
        Frames();
        EXPECT_EQ(Voices(), 1);
        if (when == std::string("before it sleeps")) scene.song->Pause();
        Engine::SetPaused(true);
        // No frame runs between waking and the checks, so the voices must already be silent when
        // SetPaused returns.
        Engine::SetPaused(false);
        EXPECT_TRUE(scene.song->Paused());
        EXPECT_EQ(Voices(), 0);
    }
}

}  // namespace
