// How a new player is led through the first dress-up, the first show and the first choice of a crew: a hand on the hub,
// and now and then a sentence. The step that she has reached is in her record.
#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/math.h"
#include "game/core/scene_ids.h"

namespace game {

struct GuideInfo {
    engine::Vector3 GuidePositon;  // of the hand
    bool needShowMask, needShowDialog;
    int guideDir;  // -1: mirrored
    const char* diaologTextKey;
};

// What she is led to next.
struct GuideStep {
    enum : int { Dress, Dance, Show, Ladder, LastWords, Venues, Free };
};

class GuideSteps {
public:
    static constexpr std::array<GuideInfo, 8> GameNeedGuideList{{
        {{-123, 0, 0}, true, true, 1, "You’re going to need some threads to look great on the street!"},
        {{280.7f, -75.5f, 0}, true, false, 1, ""},
        {{-406, 288, 0}, true, false, -1, "Your have green light for the show! Go back to stage"},
        {{-387, 31, 0}, true, true, 1, "Time to get on stage, the crowd is on fire and they’re waiting for you!"},
        {{326, -7, 0}, true, true, 1, "Word on the street is out, and some new dancers want to join your team!"},
        {{213, -7, 0}, false, false, -1, ""},
        {{213, -7, 0}, false, false, -1, ""},
        {{-123, 0, 0}, true, true, 1, "The next competition is coming up, and I think you’re ready to face the music!"},
    }};
    static constexpr int GuideNum = static_cast<int>(GameNeedGuideList.size());
    static const GuideInfo* GetGuideInfoByIndex(int index) {
        return index < 0 || index >= GuideNum ? nullptr : &GameNeedGuideList[index];
    }
    static bool isGuideOver(int index) { return index > GuideStep::Ladder; }
    // Until her first show is danced, only the next place is open to her.
    static bool MayEnter(int step, GameSceneID place) {
        static constexpr GameSceneID led[] = {GameSceneID::Dress, GameSceneID::Dance, GameSceneID::Show};
        return step > GuideStep::Show || place == led[std::max(step, 0)];
    }

    // Venues that gave a star since the last show, in this run.
    std::vector<GameSceneID> CompleteSceneData;
    void AddCompleteScene(GameSceneID scene) {
        if (std::ranges::find(CompleteSceneData, scene) == CompleteSceneData.end()) CompleteSceneData.push_back(scene);
    }
    void ClearAllHaveCompleteScene() { CompleteSceneData.clear(); }
};

}  // namespace game
