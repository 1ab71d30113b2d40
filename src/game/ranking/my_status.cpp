#include "game/ranking/my_status.h"

#include "engine/log.h"
#include "engine/template.h"
#include "game/core/game_context.h"
#include "presentation/modals/app_modal_handle.h"
#include "presentation/modals/app_modal_view.h"

namespace game {

static const Registered<GameLoadMyStatusView, StarNotEnoughPopupControl> registered;
static const Singletons<CloseRankAndVideoSignal, CanClickButtonSignal> signals;
static const GameBindings status{[](GameContext& context) { context.On<GameLoadMyStatusSignal>().Run<GameLoadMyStatusCommand>(); }};

// The ladder has a camera of its own and is no modal pop-up. One of both at a time; what is missing opens nothing.
void GameLoadMyStatusCommand::Execute() {
    if (*type == MyStatusType::StarNotEnough) return Open(PlayerKey::Show_EnterLimitUITemplate, IModalMaskType::Masked);
    const bool ranks = *type == MyStatusType::Rank;
    if (!ranks) Log::Error("MyStatusType.Video");
    const std::string path = ranks ? "UITemplates/RankBackground" : "UITemplates/VideoBackground";
    const std::shared_ptr<Template> popup = Template::Load(path);
    if (gameData->popupIsShow || !popup) return;
    gameData->popupIsShow = true;
    if (ranks) popup->Make();
    else Open(path, IModalMaskType::NonMasked);
}

void GameLoadMyStatusCommand::Open(const std::string& popup, IModalMaskType mask) {
    modalityManager->Add(std::make_shared<AppModalHandle>(popup, mask), true, false);
}

void GameLoadMyStatusView::OnClickEvent() {
    Log::Error("OnClickEvent");
    loadMyStatusSignal->Dispatch(myStatusType);
}

// Not as bars do by themselves: that would give her the stars that are missing.
void StarNotEnoughPopupControl::OnStart() {
    GameView::OnStart();
    if (progressbar) progressbar->updateStatus(recordStateModel->CurrentStar(), recordStateModel->Data().maxStar);
}

void StarNotEnoughPopupControl::OnButtonClick(const std::string& name) {
    if (name == "ClosePopup") DisappearPopupView();
}

void StarNotEnoughPopupControl::DisappearPopupView() {
    if (const auto modal = object->Get<AppModalView>()) modal->Close();
    else object->Destroy();
}

}  // namespace game
