// The switches of the settings: music, all other sounds, and buzzing. The device remembers them.
#pragma once

#include "data/models/settings_state.h"
#include "engine/image.h"
#include "engine/text.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

// Shows one picture while it is on and another one while it is off, and says so where there is a label.
class SettingsToggle : public MainView {
public:
    Ref<Text> _label;
    Ref<Image> _OnIcon, _OffIcon;
    static void Describe(auto& type) {
        FIELDS(type, _label, _OnIcon, _OffIcon);
        METHODS(type, OnClick);
    }
    void UpdateLabel();
    void OnClick();

protected:
    void OnRegister() override;
    virtual bool IsOn() const = 0;
    virtual void Switch() = 0;
    virtual std::string_view Name() const = 0;  // on the label

    Inject<SoundManager> soundManager{this};
};

class MusicToggleButtonView : public SettingsToggle {
public:
    static void Describe(auto& type) { type.template Base<SettingsToggle>(); }

protected:
    bool IsOn() const override { return !soundManager->IsLayerMuted(SoundLayer::Music); }
    void Switch() override { SwitchLayer(SoundLayer::Music); }
    std::string_view Name() const override { return "MUSIC"; }
    void SwitchLayer(SoundLayer layer);
};

class SoundToggleButtonView : public MusicToggleButtonView {
public:
    static void Describe(auto& type) { type.template Base<SettingsToggle>(); }

protected:
    bool IsOn() const override { return !soundManager->IsLayerMuted(SoundLayer::Main); }
    void Switch() override { SwitchLayer(SoundLayer::Main); }
    std::string_view Name() const override { return "SOUND"; }
};

class VibrationToggleButtonView : public SettingsToggle {
public:
    static void Describe(auto& type) { type.template Base<SettingsToggle>(); }

protected:
    bool IsOn() const override { return settingsStateModel->VibrationOn(); }
    void Switch() override;
    std::string_view Name() const override { return "VIBRATE"; }

private:
    Inject<SettingsStateModel> settingsStateModel{this};
};

struct RequestOpenSettingsSignal : Signal<> {};

class OpenSettingsButtonView : public MainView {
public:
    static void Describe(auto& type) { METHODS(type, OnClick); }
    void OnClick();

private:
    Inject<RequestOpenSettingsSignal> openSettingsSignal{this};
    Inject<SoundManager> soundManager{this};
};

}  // namespace framework
