#include "presentation/settings/toggle_buttons.h"

#include "core/context/main_context.h"
#include "presentation/modals/app_modal_handle.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

namespace {
const Registered<MusicToggleButtonView, SoundToggleButtonView, VibrationToggleButtonView, OpenSettingsButtonView> registered;

class OpenSettingCommand : public Command {
public:
    void Execute() override {
        CoreLogger::LogDebug("OpenSettingCommand", "Execute");
        modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/SettingsModal"), true, false);
    }

private:
    Inject<IModalityManager> modalityManager{this};
};

const BindingGroup signals{[](MainContext& context) { context.Share<RequestOpenSettingsSignal>(); }};
const CommandGroup commands{[](MainContext& context) { context.On<RequestOpenSettingsSignal>().Run<OpenSettingCommand>(); }};

}  // namespace

void SettingsToggle::OnRegister() {
    MainView::OnRegister();
    UpdateLabel();
}

void SettingsToggle::UpdateLabel() {
    const bool on = IsOn();
    if (_label) _label->text = fmt::format("{} {}", Name(), on ? "ON" : "OFF");
    if (_OnIcon) _OnIcon->SetEnabled(on);
    if (_OffIcon) _OffIcon->SetEnabled(!on);
}

void SettingsToggle::OnClick() {
    Switch();
    UpdateLabel();
}

// Heard on the layer that was just brought back
void MusicToggleButtonView::SwitchLayer(SoundLayer layer) {
    if (!soundManager->IsLayerMuted(layer)) return soundManager->MuteSoundLayer(layer);
    soundManager->UnMuteSoundLayer(layer);
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick, layer);
}

void VibrationToggleButtonView::Switch() {
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick);
    settingsStateModel->ToogleVibration();
}

void OpenSettingsButtonView::OnClick() {
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick);
    openSettingsSignal->Dispatch();
}

}  // namespace framework
