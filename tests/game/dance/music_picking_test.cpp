// Songs of the player's own: what a device without music answers, and what a picked song does.
#include "game/dance/music/music_picking.h"

#include "game/dance/show_state.h"
#include "game/venues/venue.h"
#include "presentation/kit/kiwa_signals.h"

using namespace game;

namespace {

class OwnMusic : public VenueTest {
protected:
    OwnMusic() { Load(R"({"objects": [{"name": "Stage", "GameMusicPicker": {}, "GameMusicControl": {}}]})"); }
    // The pop-up that a button opens, until it is closed again.
    std::string Opens(const char* button) {
        KiwaSignals::kiwaUIButtonNameSignal.Dispatch(button);
        RunFor(0.5f);
        return GameApplication::Instance()->GetModalityManager().ModalName();
    }
};

TEST_F(OwnMusic, IsAskedForAndAnswered) {
    EXPECT_EQ(Opens("PickMusicButton"), "SelectMusicByPluginPopup");
    const Ref<Object> popup = Object::Find("SelectMusicByPluginPopup(Clone)");
    EXPECT_FALSE(popup->FindBelow("Online")->Get<KiwaUIButtonView>()->enableButton);
    EXPECT_FALSE(popup->FindBelow("Songs")->ActiveSelf());
    EXPECT_EQ(Opens("PickMusicByDevice"), "SelectMusicPermission");
    Object::FindAny<GameRoot>()->GetContext()->Get<SoundManager>()->MuteSoundLayer(SoundLayer::Music);
    EXPECT_EQ(Opens("PickMusicButton"), "SelectMusicMute");

    Object::Find("iOSMusic")->Send("OnPickedSongFromLocalMusic", "7");
    EXPECT_TRUE(ShowState::Instance().havePickedSong);
    EXPECT_EQ(ShowState::Instance().pickedSongInfo->SongId, "7");
    Object::Find("iOSMusic")->Send("OnAppleMusicPlayingSuccess", "false");
    EXPECT_FALSE(ShowState::Instance().havePickedSong);
}

TEST_F(OwnMusic, EachCountryKnowsASongByItsOwnNumber) {
    const auto song = FromJson<GameMusicSongData>(R"({"trackName": "Waltz", "artist": "Vine", "trackIds": {"us": 12, "FR": 0}})");
    EXPECT_EQ(song.GetSongIdInCountry("US") + song.GetSongIdInCountry("us"), 24);
    EXPECT_TRUE(song.isAvaliableInCountry("US") && !song.isAvaliableInCountry("fr") && !song.isAvaliableInCountry("de"));
    EXPECT_EQ(song.ToSongInfo("fr")->Title, "Waltz");
    EXPECT_FALSE(song.ToSongInfo("de"));
}

}  // namespace
