// Congratulates her on a better league. The game-wide controller opens it, once for each league.
#pragma once

#include "game/kit/main_controller.h"
#include "game/ranking/my_status.h"

namespace game {

class GameRankUpUnlockPopupView : public GameView {
public:
    Ref<Image> cupImageFull, leagueImageFull;
    Ref<Object> bgScaleParentFull;  // what springs up

    static void Describe(auto& type) {
        FIELDS(type, cupImageFull, leagueImageFull, bgScaleParentFull);
        METHODS(type, DiaAppearView);
    }
    void DiaAppearView();  // closes it
    void OnStart() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    Inject<GameData> gameData{this};
    Inject<GameMainController> mainController{this};
    Inject<CloseRankAndVideoSignal> closeSignal{this};
};

}  // namespace game
