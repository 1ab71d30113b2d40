// On the final score: the same show once more.
#include "engine/calls.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

class ShowReplayButtonView : public GameView {
public:
    Vector3 toScale{1.1f}, recordScale{1};  // pressed, and as it was placed
    Ref<Object> mLockekObj, mGetFreeObj;    // marks from when performances had a price
    Calls targetEvent;
    static void Describe(auto& type) { FIELDS(type, toScale, mLockekObj, mGetFreeObj, targetEvent); }
    void OnPointerDown(PointerEvent&) override { object->SetScale(toScale); }
    void OnPointerUp(PointerEvent&) override { object->SetScale(recordScale); }
    void OnPointerClick(PointerEvent&) override;

protected:
    void OnRegister() override;
    void AddListeners() override { KiwaSignals::refreshButtonRvSignal.Add<&ShowReplayButtonView::InitLoackStatus>(this); }

private:
    void InitLoackStatus();

    Inject<SoundManager> soundManager{this};
};

static const Registered<ShowReplayButtonView> showReplayButtonView;

void ShowReplayButtonView::OnRegister() {
    recordScale = object->Scale();
    InitLoackStatus();
    GameView::OnRegister();
}

void ShowReplayButtonView::InitLoackStatus() {
    for (const Ref<Object>& mark : {mLockekObj, mGetFreeObj})
        if (mark) mark->SetActive(false);
}

void ShowReplayButtonView::OnPointerClick(PointerEvent&) {
    soundManager->PlaySound({"1.01"});
    KiwaSignals::kiwaUIButtonNameSignal.Dispatch("ShowFinalScoreReplay");
    targetEvent.Run();
}

}  // namespace game
