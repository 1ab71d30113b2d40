// The skin and the make-up of dancers whom nobody makes up: the team, rivals, those in recorded shows.
#pragma once

#include "engine/renderer.h"
#include "game/core/game_data.h"
#include "game/dancers/role_data.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

class GameCrewRoleController : public GameView {
public:
    void Become(const CrewRoleData& role);  // skin, hair, make-up and shape; for one who is dressed
    void SetSkinColor(int index);
    void SetSkinColor(Color color);
    void SetHairColor(Color color);  // her natural one; neither dyes nor the player's own hair change with it
    // One more layer of the item's colour on her face.
    void SetMakeupData(const std::string& assetId);

private:
    Inject<GameData> gameData{this};
    void MatchBrows();  // a shade darker than her hair
    Ref<SkinnedRenderer> GetTargetRenderByName(std::string_view part) const;
};

}  // namespace game
