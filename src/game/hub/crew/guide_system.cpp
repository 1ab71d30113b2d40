#include "game/hub/crew/guide_system.h"

#include "engine/camera.h"
#include "engine/tween.h"

namespace game {

static const Registered<GuideSystemControl, MainSceneGuideDialogControl> registered;
static constexpr float away = 1053;  // beyond the right edge

// The bubble

void MainSceneGuideDialogControl::OnRegister() {
    GameView::OnRegister();
    bubble_ = object->Child("dialoganchor");
    text_ = object->Child("dialoganchor/dialog_frame/dialog_text")->Get<Text>();
    object->SetPosition({away, object->Position().y, object->Position().z});
}

void MainSceneGuideDialogControl::ShowDialog(const std::string& text) {
    Tween::Cancel(bubble_);
    Tween::Cancel(object);
    bubble_->SetScale(0);
    text_->text = text;
    StartRoutine(Open());
}

Routine MainSceneGuideDialogControl::Open() {
    Tween::MoveLocalX(object, 0, 0.6f);
    co_await Seconds{0.6f};
    Tween::Scale(bubble_, 1, 0.8f).With(Ease::OutElastic);
    co_await Seconds{0.8f};
    if (const auto over = std::exchange(OnShowDialogOver, {})) over();
}

void MainSceneGuideDialogControl::HideDialog() {
    Tween::Cancel(bubble_);
    Tween::Scale(bubble_, 0, 0.3f).Then([self = Ref<Object>(object)] {
        Tween::Cancel(self);
        Tween::MoveLocalX(self, away, 0.3f);
    });
}

// The hand

void GuideSystemControl::OnRegister() {
    GameView::OnRegister();
    GuideHand->SetActive(false);
    hand_ = GuideHand->Child("hand");
    target_ = GuideHand->Child("clicktarget");
    handPlace_ = hand_->Position();
    handScale_ = hand_->Scale();
    const Ref<Object> halo = GuideHand->Child("halo");
    halo->SetScale(0.8f);
    Tween::Scale(halo, 1.1f, 0.5f).PingPong();
}

void GuideSystemControl::PlaceHand(int step, const GuideInfo& guide) {
    // Three of the steps point at buttons on the right edge of the screen: in its middle, or in the corner.
    const bool middle = step == GuideStep::Venues, corner = step == GuideStep::Show || step == GuideStep::Free;
    const Ref<Object> screen = middle || corner ? Object::Find("Camera_UI2") : nullptr;
    if (const Ref<Camera> camera = screen ? screen->Get<Camera>() : nullptr) {
        const Vector3 edge = camera->ToWorld({Screen::Width(), corner ? Screen::Height() : Screen::Height() / 2, 0});
        GuideHand->SetWorldPosition(edge + Vector3(-0.77f, corner ? -0.77f : 0, 0));
    } else GuideHand->SetPosition(guide.GuidePositon);
    const Vector3 side(static_cast<float>(guide.guideDir), 1, 1);
    hand_->SetPosition(handPlace_ * side);
    hand_->SetScale(handScale_ * side);
}

void GuideSystemControl::ShowGuide() {
    const int step = recordStateModel->Data().guideIndex;
    const GuideInfo* const guide = GameData::GetGuideInfoByIndex(step);
    if (step + 1 == GameData::GuideNum) gameData->mGuideFinishSignal.Dispatch();
    if (!guide) return;
    PlaceHand(step, *guide);
    if (guide->needShowDialog) {
        guideDialog->OnShowDialogOver = [self = Ref<GuideSystemControl>(this)] { self->SetGuideHandAble(true); };
        guideDialog->ShowDialog(guide->diaologTextKey);
    } else if (step != GuideStep::Venues) SetGuideHandAble(true);  // there it stays as it was
    mask->SetActive(guide->needShowMask);
    target_->SetActive(guide->needShowMask);
}

void GuideSystemControl::SetGuideHandAble(bool enable) { GuideHand->SetActive(enable && recordStateModel->Data().guideIndex != GuideStep::Show); }

void GuideSystemControl::HideGuideUi() {
    GuideHand->SetActive(false);
    guideDialog->HideDialog();
}

void GuideSystemControl::OnButtonClick(const std::string& name) {
    if (name != "guidebut") return;
    HideGuideUi();
    if (const auto touch = OnTargetBtnTouch) touch();
}

}  // namespace game
