#include "game/core/guide_steps.h"

#include <algorithm>

#include "game/core/scene_ids.h"

namespace game {

static constexpr GuideInfo steps[GuideSteps::GuideNum] = {
    {{-123, 0, 0}, true, true, 1, "You’re going to need some threads to look great on the street!"},
    {{280.7f, -75.5f, 0}, true, false, 1, ""},
    {{-406, 288, 0}, true, false, -1, "Your have green light for the show! Go back to stage"},
    {{-387, 31, 0}, true, true, 1, "Time to get on stage, the crowd is on fire and they’re waiting for you!"},
    {{326, -7, 0}, true, true, 1, "Word on the street is out, and some new dancers want to join your team!"},
    {{213, -7, 0}, false, false, -1, ""},
    {{213, -7, 0}, false, false, -1, ""},
    {{-123, 0, 0}, true, true, 1, "The next competition is coming up, and I think you’re ready to face the music!"}};

const GuideInfo* GuideSteps::GetGuideInfoByIndex(int index) { return index < 0 || index >= GuideNum ? nullptr : &steps[index]; }

bool GuideSteps::MayEnter(int step, GameSceneID place) {
    static constexpr GameSceneID led[] = {GameSceneID::Dress, GameSceneID::Dance, GameSceneID::Show};
    return step > GuideStep::Show || place == led[std::max(step, 0)];
}

void GuideSteps::AddCompleteScene(GameSceneID scene) {
    if (std::ranges::find(CompleteSceneData, scene) == CompleteSceneData.end()) CompleteSceneData.push_back(scene);
}

}  // namespace game
