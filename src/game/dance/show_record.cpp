#include "game/dance/show_record.h"

namespace game {

void RecordVideoData::Describe(Describer<RecordVideoData>& type) {
    FIELDS(type, showTimesIndex, showName, isMy, avatarImage, likesNum, timeBaseFactor, saveTime, fansNum, allCloths, hairColor, allMakeupTools,
           crewIndex, crewSkinIndex, rolesPosIndex, sceneModels, animOrderIndex, danceEffectData, preViewTexturePath, morphData, cheerAudioList,
           isNew, isPickedSong, pickedSongInfo);
}

std::optional<RecordVideoData> ReadShow(const std::string& text) {
    if (text.empty()) return std::nullopt;
    try {
        return FromJson<RecordVideoData>(text);
    } catch (const JsonError&) { return std::nullopt; }
}

}  // namespace game
