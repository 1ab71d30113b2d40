// Congratulates her on a better league. The game-wide controller opens it, once for each league.
#include "engine/tween.h"
#include "game/ranking/my_status.h"
#include "game/ranking/rival_ladder.h"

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
    Inject<CloseRankAndVideoSignal> closeSignal{this};
};

static const Registered<GameRankUpUnlockPopupView> gameRankUpUnlockPopupView;

void GameRankUpUnlockPopupView::OnRegister() {
    GameView::OnRegister();
    gameData->popupIsShow = true;
    bgScaleParentFull->SetScale(0);
}

void GameRankUpUnlockPopupView::OnUnRegister() {
    gameData->popupIsShow = false;
    GameView::OnUnRegister();
}

void GameRankUpUnlockPopupView::OnStart() {
    GameView::OnStart();
    const int league = RivalLadder::Instance()->curRankLevel();
    cupImageFull->sprite = Sprite::Load(fmt::format("ranking_trophy_0{}", 6 - league));
    leagueImageFull->sprite = Sprite::Load(fmt::format("league_{}", league));
    for (const Ref<Image>& image : {cupImageFull, leagueImageFull}) image->SetNativeSize();
    Tween::Scale(bgScaleParentFull, 1, 0.4f).With(Ease::OutBack);
}

void GameRankUpUnlockPopupView::DiaAppearView() {
    Tween::Scale(bgScaleParentFull, 0, 0.4f).With(Ease::InBack).Then([self = Ref<GameRankUpUnlockPopupView>(this)] {
        CloseRankAndVideoSignal& closed = *self->closeSignal;
        self->object->Root()->Destroy();
        closed.Dispatch();
    });
}

}  // namespace game
