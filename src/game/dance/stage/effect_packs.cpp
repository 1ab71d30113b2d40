#include "game/dance/stage/effect_packs.h"

#include "engine/canvas.h"
#include "engine/tween.h"
#include "game/core/scene_ids.h"
#include "game/kit/touch_shield.h"
#include "presentation/localization/game_localization.h"
#include "presentation/modals/app_modal_view.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<SelectEffectPopupView, EffectPackItemView> registered;

void SelectEffectPopupView::OnRegister() {
    GameView::OnRegister();
    if (!GameMainController::Instance()->isGuideOver()) backButton->SetScale(0);
}

void SelectEffectPopupView::OnStart() {
    GameView::OnStart();
    showState->selectEffectPackIndex = 0;
    StartRoutine(ShowApperaAnim());
}

Routine SelectEffectPopupView::ShowApperaAnim() {
    {
        const TouchShield shield(GameMainController::Instance());
        for (const Ref<Object>& panel : {grayPanel, mainPanel})
            if (panel) panel->SetActive(true);
        for (size_t i = 0; i < items.size(); ++i) {
            items[i]->SetPosition({items[i]->Position().x, 1000, items[i]->Position().z});
            Tween::MoveLocalY(items[i], 0, 0.6f).After(static_cast<float>(i) * 0.1f).With(Ease::OutBack);
        }
        co_await engine::Seconds{Seconds(0.1f)};
    }
    OnShow();
}

void SelectEffectPopupView::OnShow() {
    if (recordstateModel->FirstTime(PlayerKey::SelectEffect_Guide))
        GameMainController::Instance()->ShowTipDialogUI(GameLocalization::Get("txt_tutorial_19_1_Zur"), 1);
}

void SelectEffectPopupView::ClosePopup() {
    if (!std::exchange(isClose_, true)) StartRoutine(closeAnim());
}

Routine SelectEffectPopupView::closeAnim() {
    {
        const TouchShield shield(GameMainController::Instance());
        const Ref<Object> chosen = items[std::clamp(showState->selectEffectPackIndex, 0, static_cast<int>(items.size()) - 1)];
        for (size_t i = 0; i < items.size(); ++i)
            if (items[i] != chosen) Tween::MoveLocalY(items[i], 1000, 0.6f).After(static_cast<float>(i) * 0.1f).With(Ease::InBack);
        co_await engine::Seconds{Seconds(0.1f)};
        const float way = std::abs(chosen->Position().x) / 500;
        Tween::MoveLocalX(chosen, 0, way);
        if (getFreeEffect) getFreeEffect->Make(chosen.Get())->SetScale({160, 130, 1});
        co_await engine::Seconds{way + 0.5f};
        Tween::Scale(chosen, 1.3f, 1);
        chosen->GetOrAdd<CanvasGroup>();
        Tween::Alpha(Ref<Tinted>(chosen->Get<CanvasGroup>()), 0, 0.5f).After(0.5f);
        co_await engine::Seconds{1.1f};
    }
    co_await NextFrame{};
    Remove();
    gameData->OnCloseSelectEffectSignal.Dispatch();
}

void SelectEffectPopupView::Remove() {
    if (const Ref<AppModalView> modal = object->GetAbove<AppModalView>()) modal->Close();
    else object->Destroy();
}

void SelectEffectPopupView::LevelScene() {
    if (!GameMainController::Instance()->isGuideOver()) return;
    gameData->ClickEnteySceneType = EnteySceneClickType::From_Other;
    loadLevelSignal->Dispatch(GameSceneID::MainScene);
    Remove();
}

// A card

void EffectPackItemView::OnPointerDown(PointerEvent&) {
    if (enableClick) soundManager->PlaySound(CustomSoundMapping::Map().CategoryButtonClick);
}

void EffectPackItemView::OnPointerClick(PointerEvent&) {
    const std::string& name = object->Name();
    const std::string& used = recordStateModel->Data().haveUseEffectPack;
    if (useRankLock && used.find(name) == std::string::npos) recordStateModel->Set(&GameRecordData::haveUseEffectPack, used + "_" + name);
    showState->selectEffectPackIndex = packIndex;
    gameData->CloseSelectPackSignal.Dispatch();
    if (neverLocked) pluginManager->LogEvent("Main_Scene_Specil_Effect_Pack_Clicked", "Pack", name);
    pluginManager->LogEvent("Main_Scene_Specil_Effect_Pack_Selected", "Pack", name);
}

}  // namespace game
