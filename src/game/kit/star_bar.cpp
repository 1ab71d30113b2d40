#include "game/kit/star_bar.h"

#include "engine/clipplayer.h"
#include "engine/tween.h"
#include "game/core/game_context.h"

namespace game {

static const Registered<ProgressBarControl> progressBarControl;

static const GameBindings stars{[](GameContext& context) { context.Share<ProgressBarSignal, MainSceneAddStarSignal>(); }};

void ProgressBarControl::OnRegister() {
    GameView::OnRegister();
    ShowFullAnim(false);
    if (AutoUpdate) UpdateProgeress();
}

void ProgressBarControl::UpdateProgeress() {
    shown_ = recordData->Data().maxStar;  // one star brings all that the next show needs
    recordData->SetCurrentStar(shown_);
    recordData->SetData("LastStarNumber", shown_);
    Show(shown_, shown_, 0);
}

void ProgressBarControl::updateStatus(int pCurNum, int pMaxNum) { Show(pCurNum, pMaxNum, 0.5f); }

Routine ProgressBarControl::progressBarAnimByNum(int pCurNum, int pMaxNum) {
    Show(pCurNum, pMaxNum, 0.5f);
    co_await Seconds{0.5f};
    mProgressBarSignal->Dispatch(pMaxNum > 0 ? pCurNum * 100 / pMaxNum : 0);
}

void ProgressBarControl::MainSceneFlyStarEvent() {
    const int most = recordData->Data().maxStar;
    shown_ = std::min(shown_ + 1, most);
    Show(shown_, most, 0.2f);
    if (const auto jump = object->GetBelow<ClipPlayer>()) jump->Play();  // seen also where the bar is full already
}

void ProgressBarControl::Show(int stars, int most, float seconds) {
    progressNum->text = fmt::format("{}/{}", stars, most);
    const float fill = most > 0 ? static_cast<float>(stars) / most : 0;
    if (seconds > 0) Tween::Fill(Ref<Tinted>(ProgressMainImage), fill, seconds);
    else ProgressMainImage->amount = fill;
}

void ProgressBarControl::ShowFullAnim(bool show) {
    if (fullEffect && (!show || progressPrecent() >= 100)) fullEffect->SetActive(show);
}

}  // namespace game
