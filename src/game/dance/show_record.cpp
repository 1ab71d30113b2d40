#include "game/dance/show_record.h"

namespace game {

void RecordVideoData::Describe(Describer<RecordVideoData>& type) {
    type.Field("showTimesIndex", &RecordVideoData::showTimesIndex).Field("showName", &RecordVideoData::showName);
    type.Field("isMy", &RecordVideoData::isMy).Field("avatarImage", &RecordVideoData::avatarImage);
    type.Field("likesNum", &RecordVideoData::likesNum).Field("timeBaseFactor", &RecordVideoData::timeBaseFactor);
    type.Field("saveTime", &RecordVideoData::saveTime).Field("fansNum", &RecordVideoData::fansNum);
    type.Field("allCloths", &RecordVideoData::allCloths).Field("hairColor", &RecordVideoData::hairColor);
    type.Field("allMakeupTools", &RecordVideoData::allMakeupTools);
    type.Field("crewIndex", &RecordVideoData::crewIndex).Field("crewSkinIndex", &RecordVideoData::crewSkinIndex);
    type.Field("rolesPosIndex", &RecordVideoData::rolesPosIndex).Field("sceneModels", &RecordVideoData::sceneModels);
    type.Field("animOrderIndex", &RecordVideoData::animOrderIndex).Field("danceEffectData", &RecordVideoData::danceEffectData);
    type.Field("preViewTexturePath", &RecordVideoData::preViewTexturePath).Field("morphData", &RecordVideoData::morphData);
    type.Field("cheerAudioList", &RecordVideoData::cheerAudioList).Field("isNew", &RecordVideoData::isNew);
    type.Field("isPickedSong", &RecordVideoData::isPickedSong).Field("pickedSongInfo", &RecordVideoData::pickedSongInfo);
}

std::optional<RecordVideoData> ReadShow(const std::string& text) {
    if (text.empty()) return std::nullopt;
    try {
        return FromJson<RecordVideoData>(text);
    } catch (const JsonError&) {
        return std::nullopt;
    }
}

}  // namespace game
