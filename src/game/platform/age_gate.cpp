#include "game/platform/age_gate.h"

#include <ctime>

#include "engine/time.h"
#include "engine/tween.h"
#include "game/platform/game_centre.h"
#include "platform/ravix/publisher_services.h"
#include "presentation/kit/kiwa_button.h"

namespace game {

// A button that is held turns the wheel on and on.
class HeldButton : public GameView {
public:
    void OnPointerDown(PointerEvent&) override { StartRoutine(Repeat(), "held"); }
    void OnPointerUp(PointerEvent&) override { StopRoutine("held"); }

private:
    Routine Repeat() {
        for (float pause = 0.4f;; pause = 0.07f) {
            co_await RealSeconds{pause};
            KiwaSignals::kiwaUIButtonNameSignal.Dispatch(object->Get<KiwaUIButtonView>()->selfButtonName);
        }
    }
};

static const Registered<GameAgeGateDragView, GameAgeGateManagerView, HeldButton> registered;
static constexpr const char* okButton = "AgeGateOK";

void GameAgeGateManagerView::OnRegister() {
    GameView::OnRegister();
    SubscribeToBackButtonEvent();
    KiwaSignals::kiwaUIButtonNameSignal.Add<&GameAgeGateManagerView::OnButton>(this);
    if (!scaleParent) scaleParent = object;
    BuildWheel();
    if (const auto ground = imageBgUI ? imageBgUI->Get<GameAgeGateDragView>() : nullptr) Listen(*ground);
    scaleParent->SetScale(0);
    Tween::Scale(scaleParent, 1, 0.4f).With(Ease::OutBack).InRealTime();
    if (party) Tween::Alpha(Ref<Tinted>(party), 1, 0.4f).InRealTime();
    pluginManager->LogEvent("Age_Gate_Impression");
}

void GameAgeGateManagerView::Disappear() {
    AppModalView::TakeTaps(*object, false);
    if (party) Tween::Alpha(Ref<Tinted>(party), 0, 0.4f).InRealTime();
    Tween::Scale(scaleParent, 0, 0.4f).With(Ease::InBack).InRealTime().Then([popup = object->GetAbove<AppModalView>()] {
        if (popup) popup->Close();
    });
}

void GameAgeGateManagerView::OnLevelLoaded(int) {
    if (const auto popup = object->GetAbove<AppModalView>()) popup->Close();
}

// The wheel

// Between the ages lies a row without one. Whoever has not turned the wheel stands there, so that nobody answers by chance.
void GameAgeGateManagerView::BuildWheel() {
    constexpr int Oldest = 81;  // "80+"
    const int start = std::exchange(curAge, -1);
    for (int age = minAge; age <= maxAge && age <= Oldest; ++age) {
        const auto next = [&] { return itemSizeY * static_cast<float>(start - 1 - static_cast<int>(rows_.size())); };
        if (age == start) AddRow(-1, next());
        AddRow(age, next());
    }
    Turn(0);
}

// One candle for each sign; several are smaller, for the cake is only so wide.
static void LightCandles(const Object& number, std::string_view signs) {
    constexpr float Foot = -100, Apart = 140;
    const float size = signs.size() == 1 ? 1 : signs.size() == 2 ? 0.8f : 0.6f;
    float x = -Apart * size * static_cast<float>(signs.size() - 1) / 2;
    for (size_t i = 0; const Ref<Object> candle : number.Children()) {
        candle->SetActive(i < signs.size());
        if (i >= signs.size()) continue;
        const char sign = signs[i++];
        const std::string name = sign == '?' ? "asks" : sign == '+' ? "more" : std::string(1, sign);
        candle->Get<Image>()->sprite = Sprite::Load("UI/birthday-" + name);
        candle->Child("Flame")->SetActive(sign != '+');
        candle->SetScale(size);
        candle->SetPosition({x, Foot, 0});
        x += Apart * size;
    }
}

void GameAgeGateManagerView::AddRow(int age, float y) {
    const Ref<Object> row = itemTemplate->Make(scrollRect.Get());
    row->Rename(fmt::format("Age_{}", age));
    Text& word = *row->GetBelow<Text>();
    word.text = age < 0 ? "--" : age > 80 ? "80+" : std::to_string(age);
    LightCandles(*word.object, age < 0 ? "?" : word.text);  // in place of the dashes something asks
    GameAgeGateDragView& view = *row->Get<GameAgeGateDragView>();
    view.targetAge = age;
    Listen(view);
    rows_.push_back({row, age, y});
}

void GameAgeGateManagerView::Listen(GameAgeGateDragView& view) {
    view.onClickSignal.Add<&GameAgeGateManagerView::OnRowClicked>(this);
    view.onBeginDragSignal.Add<&GameAgeGateManagerView::OnDragBegun>(this);
    view.onDragSignal.Add<&GameAgeGateManagerView::OnDragged>(this);
    view.onEndDragSignal.Add<&GameAgeGateManagerView::OnDragEnded>(this);
}

void GameAgeGateManagerView::Turn(float way) {
    if (rows_.empty()) return;
    const float round = itemSizeY * static_cast<float>(rows_.size());
    for (Row& row : rows_) {
        row.y = std::remainder(row.y + way, round);
        const float away = std::clamp(std::abs(row.y) / itemSizeY, 0.f, 1.f);
        row.object->SetPosition({0, row.y, 0});
        row.object->SetActive(std::abs(row.y) < itemSizeY * 4);
        Text& text = *row.object->GetBelow<Text>(true);
        // The numbers lie around a drum: those farther off are seen from the side.
        const float drum = itemSizeY * 2.3f, angle = std::clamp(row.y / drum, -1.57f, 1.57f), size = 1.2f - 0.2f * away;
        text.object->SetPosition({0, drum * std::sin(angle) - row.y, 0});
        text.object->SetScale({size, size * std::cos(angle), 1});
        text.color = Mix(toColor, fromColor, away);
        text.object->Get<CanvasGroup>()->alpha = text.color.a;
    }
    curAge = Nearest(0).age;
    disableOkButton->SetActive(curAge < 0);
    if (candlelight) candlelight->SetActive(curAge >= 0);
    if (!years) return;
    for (int year = 0; const Ref<Object> flame : years->Children()) flame->SetActive(curAge < 0 || year++ < curAge);  // all burn for the question
}

const GameAgeGateManagerView::Row& GameAgeGateManagerView::Nearest(float y) const {
    return *std::ranges::min_element(rows_, {}, [y](const Row& row) { return std::abs(row.y - y); });
}

void GameAgeGateManagerView::GlideTo(float way, float speed) {
    roller_ = way;
    speed_ = speed;
}

void GameAgeGateManagerView::OnUpdate() {
    // Until an age is chosen it nods: it can be turned, upwards by the plus at which the hand taps.
    const float nod = curAge < 0 && speed_ == 0 ? 20 * std::pow(std::sin(1.57f * static_cast<float>(Time::ExactUnscaled())), 4.f) : 0;
    scrollRect->SetPosition({0, std::lerp(scrollRect->Position().y, nod, std::min(1.f, Time::UnscaledDelta() * 15)), 0});
    if (speed_ == 0) return;
    float next = roller_ * (1 - std::clamp(Time::UnscaledDelta() * speed_, 0.f, 1.f));
    if (std::abs(next) < 0.05f) next = speed_ = 0;
    Turn(next - roller_);
    roller_ = next;
}

// Fingers and buttons

void GameAgeGateManagerView::OnRowClicked(Ref<Object> row) { GlideTo(row->Position().y, clickScrollSpeed); }

void GameAgeGateManagerView::OnDragged(PointerEvent& event) {
    lastMove_ = event.delta.y * Canvas::Height / static_cast<float>(Screen::Height());
    lastFrame_ = Time::Frame();
    Turn(lastMove_);
}

// It runs on as fast as the finger was, and stops on a row.
void GameAgeGateManagerView::OnDragEnded(PointerEvent&) {
    const float fling = Time::Frame() - lastFrame_ < 3 ? lastMove_ * dragFactor : 0;
    const float round = itemSizeY * static_cast<float>(rows_.size());
    GlideTo(Nearest(std::clamp(-fling, -round / 2, round / 2)).y, dragScrollSpeed);
}

void GameAgeGateManagerView::OnButton(const std::string& name) {
    if (name == okButton) Answer();
    else if (name == "AgeGateUp") GlideTo(roller_ - itemSizeY, clickScrollSpeed);
    else if (name == "AgeGateDown") GlideTo(roller_ + itemSizeY, clickScrollSpeed);
}

bool GameAgeGateManagerView::HandleBackButtonPress() {
    if (!CanvasGroup::AllowsInput(*object)) return true;  // it goes already
    if (curAge <= 12) return false;
    KiwaSignals::kiwaUIButtonNameSignal.Dispatch(okButton);
    Disappear();
    return true;
}

void GameAgeGateManagerView::Answer() {
    if (curAge < 0) return;
    const std::time_t now = std::time(nullptr);
    Settings::Set(QuilmAudienceProvider::PlayerAge, std::localtime(&now)->tm_year + 1900 - curAge);
    RavixPrivacySettings::SetAge(curAge);
    KiwaGcGpgsService::Instance()->SetAgeGateAge(curAge);
    pluginManager->LogEvent("Age", "Age", std::to_string(curAge));
    pluginManager->LogEvent(curAge < 14 ? "Age_less_than_or_equal_13" : "Age_more_than_13");
}

}  // namespace game
