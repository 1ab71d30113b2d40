// One performance, as it is kept: enough to stage it again, and what the lists say about it. Stored as JSON.
#pragma once

#include "presentation/music/music_manager.h"

namespace game {

using namespace framework;

struct RecordVideoData {
    int showTimesIndex = 0;  // its number among all
    std::string showName;
    bool isMy = false;
    std::string avatarImage = "50head/head_1";
    int likesNum = 0, timeBaseFactor = 60;
    std::string saveTime;  // "12/31/2026 18:05:00"
    int fansNum = 0;
    std::vector<std::string> allCloths;
    std::string hairColor = "1,1,1,0";
    std::vector<std::string> allMakeupTools;
    int crewIndex = 0;
    std::vector<int> crewSkinIndex = std::vector<int>(5);
    std::vector<int> rolesPosIndex;  // 0 in the middle, 1 left, 2 right
    std::vector<std::string> sceneModels;
    std::vector<int> animOrderIndex;           // its moves
    std::vector<std::string> danceEffectData;  // "tick,effect"; there are ten ticks a second
    std::string preViewTexturePath;
    std::vector<std::string> morphData;  // "Eye,4"
    std::vector<int> cheerAudioList;     // ticks
    bool isNew = true;
    bool isPickedSong = false;
    std::optional<MusicSongInfo> pickedSongInfo;
    bool IsStreamed() const { return isPickedSong && pickedSongInfo && pickedSongInfo->IsSongFromAppleMusic; }  // needs the network

    static void Describe(Describer<RecordVideoData>& type);
};

// What an earlier version or a damaged store left behind may be no show.
std::optional<RecordVideoData> ReadShow(const std::string& text);

}  // namespace game
