#include "game/dance/rings/show_tap_game.h"

#include "engine/template.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "game/dance/rings/beat.h"
#include "game/dance/show_state.h"

namespace game {

static const Registered<ShowTapGame> showTapGame;

void ShowTapGame::AddListeners() {
    gameData->mShowSceneMiniGameClickSignal.Add<&ShowTapGame::OnButtonClick>(this);
    gameData->mShowMissSignal.Add<&ShowTapGame::OnButtonMiss>(this);
    gameData->mClickPerfectSignal.Add<&ShowTapGame::OnClickPerfect>(this);
    pointsSignal->Add<&ShowTapGame::OnPoints>(this);
    barFullSignal->Add<&ShowTapGame::OnBarFull>(this);
}

void ShowTapGame::ResetCounters() {
    showState->CombooNum = showState->PerfectNum = points_ = 0;
    for (const Ref<Object>& panel : {CombooPanel, PerfectPanel})
        if (const Ref<Text> text = panel->GetBelow<Text>(true)) text->text = "0";
    scoreChangeSignal->Dispatch(0);
    barResetSignal->Dispatch();
}

void ShowTapGame::ShowCounters(bool show) {
    CombooPanel->SetActive(show);
    PerfectPanel->SetActive(show);
}

void ShowTapGame::Begin(int curShowTimes) {
    curShowTimes_ = curShowTimes;
    rings_.Stop();
    rings_ = StartRoutine(ShowTrainButton());
}

void ShowTapGame::End() {
    rings_.Stop();
    for (Object* ring : CombooButPanel->Children()) ring->Destroy();
}

// Rings

Routine ShowTapGame::ShowTrainButton() {
    co_await NextFrame{};
    allClickNum_ = haveClickNum_ = 0;
    const float interval = ShowState::TapGameLevel(recordStateModel->Data().showTimes).apperaInterval;
    const float seconds = ShowState::TapGameLevel(curShowTimes_).animTime;
    const Ref<GameMusicControl> music = GameMusicControl::Instance();
    Beat beat;
    float passed = interval + 0.01f;  // the first one comes at once
    while (true) {
        const bool inTime = beat.Comes(music ? music->Source() : nullptr, seconds);
        if (interval < passed && inTime && Time::Scale() > 0) {
            passed -= interval;
            RandomButton();
        } else passed += Time::Delta();
        co_await NextFrame{};
    }
}

void ShowTapGame::RandomButton() {
    const TapGameData& level = ShowState::TapGameLevel(curShowTimes_);
    const bool twice = Random::Int(1, 101) <= level.doubleBtnRate;
    GenerButton(twice ? ButtonType::Double : ButtonType::One, 1 / level.animTime);
}

void ShowTapGame::GenerButton(ButtonType type, float speed) {
    if (type == ButtonType::None) return;
    const std::string effect = nextIsEffectButton_ ? showState->GetRandomEffectCurPack() : "";
    const bool twice = type == ButtonType::Double;
    const std::shared_ptr<Template> form = Template::Load(twice ? "UITemplates/show_effect_button_double" : "UITemplates/show_effect_button_one");
    if (!form) return;
    const Ref<Object> made = form->Make(CombooButPanel.Get());
    made->SetScale(1);
    made->SetPosition({0, 0, 0});
    const Vector3 score = combooIcon->WorldPosition();
    if (const auto two = made->Get<DanceSceneDoubleButton>()) two->setButtonPosition(showState->getDanceTwoButtonData(), true, score);
    if (const auto one = made->Get<DanceSceneButton>()) {
        one->SetButtonPosition(showState->getDanceOneButtonData(), true, score);
        made->Child("Hand")->SetActive(haveClickNum_ == 0 && curShowTimes_ < 3);  // a newcomer sees what to do until she has done it
    }
    made->Get<TapRing>()->SetAnimSpeed(speed);
    const Ref<ShowEffectButtonView> view = made->Get<ShowEffectButtonView>();
    if (effect.empty() || !view) return;
    view->SetButtonName(twice ? effect : effect + "_b");
    view->effectName = effect;
}

// Hits and misses

void ShowTapGame::OnButtonClick(const std::string& effectName) {
    ++showState->CombooNum;
    comboo_.Stop();
    comboo_ = StartRoutine(Count(combooIcon, CombooPanel->GetBelow<Text>(true), &ShowState::CombooNum));
    const int before = clickNum_;
    if (before >= 3) StartRoutine(showEffect(effectName));
    clickNum_ = before >= 3 ? 0 : before + 1;
    nextIsEffectButton_ = before == 2;
    ++allClickNum_;
    ++haveClickNum_;
}

Routine ShowTapGame::showEffect(std::string effectName) {
    co_await Seconds{0.2f};
    if (!effectName.empty()) gameData->curDanceItemSelectSignal.Dispatch(DanceStep::PlayDance, effectName);
}

void ShowTapGame::OnClickPerfect() {
    ++showState->PerfectNum;
    perfect_.Stop();
    perfect_ = StartRoutine(Count(perfectIcon, PerfectPanel->GetBelow<Text>(true), &ShowState::PerfectNum));
}

void ShowTapGame::OnButtonMiss() {
    showState->CombooNum = 0;
    comboo_.Stop();
    combooIcon->SetScale(1);
    CombooPanel->GetBelow<Text>(true)->text = "0";
    ++allClickNum_;
    if (++missNum_ <= 2) return;
    missNum_ = 0;
    soundManager->PlaySound(CustomSoundMapping::Map().Boo);
}

void ShowTapGame::OnPoints(int points) {
    points_ += points;
    scoreChangeSignal->Dispatch(points_);
}

// It shines for a moment and begins anew.
void ShowTapGame::OnBarFull() {
    CallLater(0.7f, [self = Ref<ShowTapGame>(this)] { self->barResetSignal->Dispatch(); });
}

Routine ShowTapGame::Count(Ref<Object> icon, Ref<Text> text, int ShowState::*number) {
    co_await NextFrame{};
    Tween::Scale(icon, 1.2f, 0.3f).With(Ease::InOutElastic);
    co_await Seconds{0.3f};
    Tween::Scale(icon, 1, 0.2f).With(Ease::InOutElastic);
    co_await Seconds{0.2f};
    text->text = std::to_string((*showState).*number);
}

}  // namespace game
