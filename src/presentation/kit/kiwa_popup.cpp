/*
 * Grows a pop-up from nothing when it starts, shrinks it on DisappearPopupView and tears it down
 * in ClosePopup, sending signals at each stage. The shrinking tween calls ClosePopup at its end,
 * though that may also be called directly. Three flags keep the shared count, the leaving and the
 * closing from happening twice.
 */
#include "presentation/kit/kiwa_popup.h"

#include "engine/resources.h"
#include "engine/tween.h"
#include "presentation/modals/app_modal_view.h"

namespace framework {

static const Registered<KiwaUIPopupView> registered;

void KiwaUIPopupView::OnCreated() {
    if (!uiScaleParent) uiScaleParent = object;
    if (!popupRoot) popupRoot = object;
}

void KiwaUIPopupView::CountsAsOpen(bool open) {
    // The count changes only when the flag does, so DisappearPopupView and OnDestroyed may both
    // report false while open_ drops by just one.
    if (std::exchange(counted_, open) != open) open_ += open ? 1 : -1;
}

void KiwaUIPopupView::OnStart() {
    CountsAsOpen(true);
    for (const Ref<Object>& one : reparentUis)
        if (one) one->SetParent(uiScaleParent.Get(), Keep::World);
    KiwaSignals::kiwaPopupOpenByIdSignal.Dispatch(popupId, true);
    KiwaSignals::kiwaPopupOpenByNameSignal.Dispatch(popupName, true);
    AppearSelfView();
}

void KiwaUIPopupView::Spring(float to) {
    Tween spring = Tween::Scale(uiScaleParent, to, 0.3f).With(to > 0 ? Ease::OutBack : Ease::InBack);
    if (ignoreTimeScale) spring.InRealTime();
    if (to == 0)
        spring.Then([self = Ref<KiwaUIPopupView>(this)] {
            // The pop-up may be destroyed before the 0.3 seconds are over, so the reference is
            // tested first.
            if (self) self->ClosePopup();
        });
}

void KiwaUIPopupView::AppearSelfView() {
    if (grayBgObj) grayBgObj->SetActive(true);
    uiScaleParent->SetScale(0);
    Spring(1);
}

void KiwaUIPopupView::DisappearPopupView() {
    // handleDisappear is tested first, so a refused call leaves leaving_ false and a later one can
    // still work.
    if (!handleDisappear || std::exchange(leaving_, true)) return;
    CountsAsOpen(false);
    AppModalView::TakeTaps(*object, false);
    if (grayBgObj) grayBgObj->SetActive(false);
    if (!uiScaleParent) return;
    KiwaSignals::kiwaPopupHideByNameSignal.Dispatch(popupName);
    KiwaSignals::kiwaPopupHideByIdSignal.Dispatch(popupId);
    Spring(0);
}

void KiwaUIPopupView::ClosePopup() {
    if (std::exchange(closed_, true)) return;
    KiwaSignals::kiwaPopupOpenByIdSignal.Dispatch(popupId, false);
    KiwaSignals::kiwaPopupOpenByNameSignal.Dispatch(popupName, false);
    events.Run();
    const Ref<AppModalView> modal = object->Get<AppModalView>();
    if (popupRoot && !(popupRoot == object)) popupRoot->Destroy();
    if (modal) modal->Close();  // its manager takes it down
    else object->Destroy();
}

void KiwaUIPopupView::OnDestroyed() {
    CountsAsOpen(false);
    Resources::FreeUnused();
}

}  // namespace framework
