// How a new player is led through the first dress-up, the first show and the first choice of a crew: a hand on the hub,
// and now and then a sentence. The step that she has reached is in her record.
#pragma once

#include <vector>

#include "engine/math.h"

namespace game {

enum class GameSceneID : int;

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
    static constexpr int GuideNum = 8;
    static const GuideInfo* GetGuideInfoByIndex(int index);  // none beyond the last one
    static bool isGuideOver(int index) { return index > GuideStep::Ladder; }
    // Until her first show is danced, only the next place is open to her.
    static bool MayEnter(int step, GameSceneID place);

    // Venues that gave a star since the last show, in this run.
    std::vector<GameSceneID> CompleteSceneData;
    void AddCompleteScene(GameSceneID scene);
    void ClearAllHaveCompleteScene() { CompleteSceneData.clear(); }
};

}  // namespace game
