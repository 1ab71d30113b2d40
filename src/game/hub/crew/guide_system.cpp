#include "game/hub/crew/guide_system.h"

#include "engine/camera.h"
#include "engine/tween.h"

namespace game {

static const Registered<GuideSystemControl> guideSystemControl;
static const Registered<MainSceneGuideDialogControl> mainSceneGuideDialogControl;
static constexpr float away = 1053;  // beyond the right edge

// The bubble

void MainSceneGuideDialogControl::OnRegister() {
    GameView::OnRegister();
    npcImage_ = object->Child("npc");
    DialogFrame_ = object->Child("dialoganchor");
    dialogText_ = object->Child("dialoganchor/dialog_frame/dialog_text")->Get<Text>();
    object->SetPosition({away, object->Position().y, object->Position().z});
}

void MainSceneGuideDialogControl::ShowDialog(const std::string& text) {
    Tween::Cancel(DialogFrame_);
    Tween::Cancel(object);
    DialogFrame_->SetScale(0);
    dialogText_->text = text;
    StartRoutine(Open());
}

Routine MainSceneGuideDialogControl::Open() {
    Tween::MoveLocalX(object, 0, 0.6f);
    co_await Seconds{0.6f};
    Tween::Scale(DialogFrame_, 1, 0.8f).With(Ease::OutElastic);
    co_await Seconds{0.8f};
    if (const auto over = std::exchange(OnShowDialogOver, {})) over();
}

void MainSceneGuideDialogControl::HideDialog() {
    Tween::Cancel(DialogFrame_);
    Tween::Scale(DialogFrame_, 0, 0.3f).Then([self = Ref<Object>(object)] {
        Tween::Cancel(self);
        Tween::MoveLocalX(self, away, 0.3f);
    });
}

// The hand

void GuideSystemControl::OnRegister() {
    GameView::OnRegister();
    GuideHand->SetActive(false);
    GuideImage_ = GuideHand->Child("hand");
    clickTarget_ = GuideHand->Child("clicktarget");
    recordPos_ = GuideImage_->Position();
    recordScale_ = GuideImage_->Scale();
    const Ref<Object> halo = GuideHand->Child("halo");
    halo->SetScale(0.8f);
    Tween::Scale(halo, 1.1f, 0.5f).PingPong();
}

void GuideSystemControl::PlaceHand(int step, const GuideInfo& guide) {
    // Three of the steps point at buttons on the right edge of the screen.
    const Ref<Object> screen = step == 2 || step == 5 || step == 6 ? Object::Find("Camera_UI2") : nullptr;
    if (const Ref<Camera> camera = screen ? screen->Get<Camera>() : nullptr) {
        const int height = Screen::Height();
        const Vector3 edge = camera->ToWorld({Screen::Width(), step == 5 ? height / 2 : height, 0});
        GuideHand->SetWorldPosition(edge + Vector3(-0.77f, step == 5 ? 0 : -0.77f, 0));
    } else GuideHand->SetPosition(guide.GuidePositon);
    const Vector3 side(static_cast<float>(guide.guideDir), 1, 1);
    GuideImage_->SetPosition(recordPos_ * side);
    GuideImage_->SetScale(recordScale_ * side);
}

void GuideSystemControl::ShowGuide() {
    const int step = recordStateModel->Data().guideIndex;
    const GuideInfo* const guide = GameData::GetGuideInfoByIndex(step);
    if (step + 1 == GameData::GuideNum) gameData->mGuideFinishSignal.Dispatch();
    if (!guide) return;
    PlaceHand(step, *guide);
    if (step != 5 && guide->needShowDialog) {
        guideDialog->OnShowDialogOver = [self = Ref<GuideSystemControl>(this)] { self->SetGuideHandAble(true); };
        guideDialog->ShowDialog(guide->diaologTextKey);
    } else if (step != 5) SetGuideHandAble(true);
    mask->SetActive(guide->needShowMask);
    clickTarget_->SetActive(guide->needShowMask);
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
