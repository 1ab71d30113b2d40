// Small things with one purpose each: a spinner, a counter of frames, a logo in the player's language, a button to share the game.
#pragma once

#include "data/models/general_parameters.h"
#include "engine/image.h"
#include "engine/text.h"
#include "platform/services/device_services.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"
#include "server/connection/network_check.h"

namespace framework {

// A round that fills and empties, as if it chased itself.
class CircularProgressBar : public Component {
public:
    Ref<Image> progressBarFront;  // filled as a round
    int fillDirection = 1;
    float resolution = 0.01f, speed = 1.2f;
    static void Describe(auto& type) {
        type.Field("progressBarFront", &CircularProgressBar::progressBarFront).Field("fillDirection", &CircularProgressBar::fillDirection);
        type.Field("resolution", &CircularProgressBar::resolution).Field("speed", &CircularProgressBar::speed);
    }
    void OnStart() override { StartRoutine(Spin()); }

private:
    Routine Spin();
};

class FpsCounterTxt : public Component {
public:
    float fpsUpdateInterval = 0.5f;
    static void Describe(auto& type) { type.Field("fpsUpdateInterval", &FpsCounterTxt::fpsUpdateInterval); }
    void OnUpdate() override;

private:
    float passed_ = 0;
    int frames_ = 0;
};

// Of two logos at one place only the one in the player's language is seen.
class GameInitLogoView : public GameView {
public:
    bool IsChinese = false;
    static void Describe(auto& type) { type.Field("IsChinese", &GameInitLogoView::IsChinese); }
    void OnStart() override;
};

class ShareButtonView : public MainView {
public:
    static void Describe(auto& type) { type.template Method<&ShareButtonView::OnClick>("OnClick"); }
    void OnClick();

private:
    Inject<IShareService> shareService{this};
    Inject<GeneralParameterConfigModel> generalParameterConfigModel{this};
    Inject<NetworkCheck> networkCheck{this};
};

// Ends after some time, with its sound.
class AutoDestroySelfTool : public GameView {
public:
    float lifeTime = 1;
    static void Describe(auto& type) { type.Field("lifeTime", &AutoDestroySelfTool::lifeTime); }
    void OnUpdate() override;

protected:
    void OnRegister() override;

private:
    Inject<SoundManager> soundManager{this};
    float end_ = 0;
};

// Walks along a curve, looking ahead.
class GamePlayerControl : public GameView {
public:
    static void Describe(auto&) {}
    void walk(const std::vector<Vector3>& path, float time);
};

// Calls one function for each kind of event on its object.
class EventTriggerListener : public Component {
public:
    using VoidDelegate = std::function<void(Object&)>;
    VoidDelegate onClick, onDown, onEnter, onExit, onUp, onSelect, onUpdateSelect;
    static void Describe(auto&) {}
    static Ref<EventTriggerListener> Get(Object& target) { return target.GetOrAdd<EventTriggerListener>(); }

    void OnPointerClick(PointerEvent&) override { Call(onClick); }
    void OnPointerDown(PointerEvent&) override { Call(onDown); }
    void OnPointerEnter(PointerEvent&) override { Call(onEnter); }
    void OnPointerExit(PointerEvent&) override { Call(onExit); }
    void OnPointerUp(PointerEvent&) override { Call(onUp); }
    void OnSelected(PointerEvent&) override { Call(onSelect); }
    void OnSelectedUpdate(PointerEvent&) override { Call(onUpdateSelect); }

private:
    void Call(VoidDelegate call) {
        if (call) call(*object);
    }
};

// A colour as records keep it.
struct SimpleColor {
    float r = 0, g = 0, b = 0, a = 0;
    static void Describe(auto& type) {
        type.Field("r", &SimpleColor::r).Field("g", &SimpleColor::g).Field("b", &SimpleColor::b).Field("a", &SimpleColor::a);
    }
    Color ToEngineColor() const { return {r, g, b, a}; }
    static Color GetEngineColor(const SimpleColor& color) { return color.ToEngineColor(); }
    static SimpleColor GetSimpleColor(Color color) { return {color.r, color.g, color.b, color.a}; }
};

}  // namespace framework
