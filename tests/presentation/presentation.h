// A context with what views want, without the rest of the application.
#pragma once

#include <optional>

#include "core/context/base_context.h"
#include "data/models/game_state_model.h"
#include "harness.h"
#include "platform/phone/back_button.h"
#include "presentation/kit/button_signals.h"
#include "presentation/sounds/sound_manager.h"

using namespace framework;

class PresentationTest : public GameTest {
protected:
    // Presses of the back key reach the newest listener that is still there.
    struct BackKey : NullBackButtonService {
        void AddListener(IBackButtonListener* listener) override { listeners.emplace_back(listener, dynamic_cast<Tracked&>(*listener)); }
        void RemoveListener(IBackButtonListener* listener) override {
            std::erase_if(listeners, [&](const auto& known) { return known.IsOf(dynamic_cast<Tracked&>(*listener)); });
        }
        bool Press() {
            std::erase_if(listeners, [](const auto& listener) { return !listener; });
            return !listeners.empty() && listeners.back()->HandleBackButtonPress();
        }
        std::vector<Ref<IBackButtonListener>> listeners;
    };
    struct Listening : Component {
        std::vector<std::string> heard;
    };

    PresentationTest() { Begin(); }
    void Begin() {
        ear = Object::Create("Ear")->Add<Listening>();
        context.emplace(*ear);
        context->Singleton<SoundManager>();
        context->Singleton<SoundManagerReadySignal>();
        context->Singleton<StartSceneSignal>();
        context->Singleton<GameStateModel>();
        context->Singleton<GameCommonIdButtonSignal>();
        context->Singleton<GameCommonNameButtonSignal>();
        context->Singleton<HandleCommonNameButtonSignal>();
        context->Singleton<ChangeSwitchButtonStatusSignal>();
        context->Value<IBackButtonService>(&back);
    }
    // As if the game had been closed and opened again.
    void StartAgain() {
        context.reset();
        back.listeners.clear();
        Start();
        Begin();
    }
    ~PresentationTest() override { engine::Engine::Stop(); }

    // Objects on a canvas with its camera.
    void Screen(const std::string& objects) {
        Load(R"({"objects": [
            {"name": "Camera_UI", "position": [0, 500, 0], "Camera": {"orthographic": true, "layers": [5], "nearest": -100, "depth": 10}},
            {"name": "Screen", "layer": "UI", "Canvas": {}, "children": [)" +
             objects + "]}]}");
        Frames(2);
    }
    std::vector<std::string> Heard() { return std::exchange(ear->heard, {}); }

    BackKey back;
    Ref<Listening> ear;
    std::optional<BaseContext> context;
};
