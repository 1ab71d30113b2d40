#include "game/kit/overlays.h"

#include "engine/time.h"
#include "engine/tween.h"
#include "game/core/game_context.h"

namespace game {

static const Registered<GameUISplashScreen, ScreenMaskControl, ShowAppVersionButtonView> registered;

static const Singletons<ShowUISplashScreenSignal, HideUISplashScreenSignal> splash;

void GameUISplashScreen::Show(Color color, float seconds) { Tween::Color(object, color, seconds); }

void ShowAppVersionButtonView::OnRegister() {
    GameView::OnRegister();
    if (!versionText) versionText = object->GetBelow<Text>();
    if (!versionText) return;
    versionText->text = recordStateModel->Data().appVersion;
    versionText->color = {0, 0, 0, 0};
}

void ShowAppVersionButtonView::OnPointerClick(PointerEvent&) {
    if (!versionText) return;
    timeRecord_ = Time::Now() + stayTime;
    versionText->color = {0, 0, 0, 1};
}

void ShowAppVersionButtonView::OnUpdate() {
    if (versionText && Time::Now() > timeRecord_) versionText->color.a *= 1 - std::min(Time::Delta() * colorChangeSpeed, 1.0f);
}

}  // namespace game
