// What lies over the whole screen for a moment: a flash, a shield against touches, the version for whoever asks for it.
#pragma once

#include "engine/image.h"
#include "engine/text.h"
#include "game/core/game_record.h"
#include "presentation/views/game_view.h"

namespace game {

struct ShowUISplashScreenSignal : Signal<Color, float> {};  // to this colour, in so many seconds
struct HideUISplashScreenSignal : Signal<float> {};

class GameUISplashScreen : public GameView {
protected:
    void AddListeners() override {
        showUISplashScreenSignal->Add<&GameUISplashScreen::Show>(this);
        hideUISplashScreenSignal->Add<&GameUISplashScreen::Hide>(this);
    }

private:
    void Show(Color color, float seconds);
    void Hide(float seconds) { Show({1, 1, 1, 0}, seconds); }

    Inject<ShowUISplashScreenSignal> showUISplashScreenSignal{this};
    Inject<HideUISplashScreenSignal> hideUISplashScreenSignal{this};
};

class ScreenMaskControl : public Component {
public:
    Ref<Object> m_ScreenMask;
    static void Describe(auto& type) { FIELDS(type, m_ScreenMask); }
    void SetTouchEnable(bool enable) { m_ScreenMask->SetActive(!enable); }
    bool IsMaskPresent() const { return m_ScreenMask->ActiveSelf(); }
};

// Shows itself for a while when its place is tapped, then fades.
class ShowAppVersionButtonView : public GameView {
public:
    Ref<Text> versionText;
    float stayTime = 5, colorChangeSpeed = 2;
    static void Describe(auto& type) { FIELDS(type, versionText, stayTime, colorChangeSpeed); }
    void OnPointerClick(PointerEvent&) override;
    void OnUpdate() override;

protected:
    void OnRegister() override;

private:
    Inject<GameRecordStateModel> recordStateModel{this};
    float timeRecord_ = 0;
};

}  // namespace game
