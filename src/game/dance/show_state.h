// The show's tables, and what the show, its recorder and the replays share while the game runs: the record that is being
// written, the clock of the performance, the music of the stage. Ask for it by `Inject<ShowState>`.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/core/room_state.h"
#include "game/dance/show_record.h"

namespace game {

class ShowState : public RoomState<ShowState> {
public:
    // Packs of stage effects: sparks, lights, those around her, and all together.
    static constexpr int EffectPacks = 4;
    static const std::vector<std::string>& EffectPack(int pack);  // empty for an unknown one
    int selectEffectPackIndex = 0;
    std::string lastShowEffect;
    // By chance, but never the one that came last; "" for an unknown pack.
    std::string GetRandomEffect(int pack);
    std::string GetRandomEffectCurPack() { return GetRandomEffect(selectEffectPackIndex); }

    int CombooNum = 0, PerfectNum = 0;  // hits in a row, and perfect ones in all

    bool havePickedSong = false;  // a song of the player's own, instead of the stage's
    std::optional<MusicSongInfo> pickedSongInfo;
    std::shared_ptr<RecordVideoData> curRecordVideoData;
    int curTimeIndex = 0;                                 // ten ticks a second
    std::shared_ptr<RecordVideoData> curRandomVideoData;  // a rival's show, made up to be voted on
    int curRandomVideoIndex = 0;
    bool videoPopupIsShow = false, delayPlayVideo = false, videoIsReady = false;
    std::vector<std::string> listModelInFading;  // kinds of scenery whose old piece is still going
    std::vector<std::string> listUsedRvItems;    // unlocked by a video during this show
};

}  // namespace game
