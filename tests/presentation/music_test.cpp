// A device without songs says so at once; one that had them would be heard by name.
#include "engine/levels.h"
#include "harness.h"
#include "kernel/context/context_root.h"
#include "presentation/music/music_manager.h"

using namespace framework;

TEST_F(GameTest, SongsOfThePlayersOwn) {
    Levels::Load("Start");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    Context& context = *Object::FindAny<GameRoot>()->GetContext();
    MusicManager& music = *context.Get<MusicManager>();
    const Ref<Object> device = Object::Find("iOSMusic");
    std::string heard;
    context.Get<MusicUserDidCancelPickingSignal>()->Add(device.Get(), [&](bool streamed) { heard += streamed ? "no stream " : "no song "; });
    context.Get<MusicSongIsPreparedToPlaySignal>()->Add(device.Get(), [&](bool ready) { heard += ready ? "ready " : "not ready "; });
    context.Get<MusicPickedSongSignal>()->Add(device.Get(), [&](const MusicSongInfo& song) { heard += song.SongId + " "; });
    music.MusicShowLocalMusicPicker();
    music.MusicShowAppleMusicSearch("EN");
    music.MusicPlayBySongInfo(MusicSongInfo::Create("7", false));
    music.MusicPlayBySongInfo(MusicSongInfo::Create("7", true));
    EXPECT_EQ(std::exchange(heard, ""), "no song no stream not ready ");
    EXPECT_EQ(music.MusicGetTheCountryCode().Value(), "EN");
    device->Send("OnPickedSongFromAppleMusic", "42");
    device->Send("OnAppleMusicPlayingSuccess", "TRUE");
    EXPECT_EQ(heard, "42 ready ");
}
