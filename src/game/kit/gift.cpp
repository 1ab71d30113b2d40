#include "game/kit/gift.h"

#include "game/core/game_context.h"
#include "presentation/modals/app_modal_view.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameGiftView> gameGiftView;

static const Singletons<GiftGoldMoveFinishSignal> gifts;

void GameGiftView::OnRegister() {
    GameView::OnRegister();
    SubscribeToBackButtonEvent();
    gameData->endSceneSignal.Add<&GameGiftView::EndScene>(this);
    giftGoldMoveFinishSignal->Dispatch();
}

void GameGiftView::EndScene(GameSceneID) {
    if (const auto modal = object->GetAbove<AppModalView>()) modal->Close();
}

void GameGiftView::OnStart() {
    GameView::OnStart();
    lighting->SetActive(false);
    star->Get<GameGoldMoveView>()->SetEnabled(false);
    StartRoutine(Wait());
}

Routine GameGiftView::Wait() {
    co_await Seconds{0.7f};
    isFirstClick_ = true;
    lighting->SetActive(true);
    object->Get<ClipPlayer>()->Play("GiftLightingAnim");
    co_await Seconds{3};
    OnButtonClicked();
}

void GameGiftView::OnButtonClicked() {
    if (!std::exchange(isFirstClick_, false)) return;
    star->Get<GameGoldMoveView>()->SetEnabled(true);
    object->Get<ClipPlayer>()->Play("GiftOpenAnimation");
    soundManager->PlaySound(CustomSoundMapping::Map().OpenGift);
    CallLater(0.5f, [this] {
        if (starPar) starPar->SetActive(true);
    });
}

}  // namespace game
