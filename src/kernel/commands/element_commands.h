// Boxes with a surprise, and shops.
#pragma once

#include "kernel/signals/element_signals.h"
#include "presentation/modals/modality.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

// For contexts that have a shop: no signal of the framework runs it.
class OpenShopCommand : public Command {
public:
    void Execute() override;

private:
    Inject<IModalityManager> modalityManager{this};
};

// On a button that opens the example shop.
class ExampleShopButtonView : public MainView {
public:
    static void Describe(auto& type) { type.template Method<&ExampleShopButtonView::OnClick>("OnClick"); }
    void OnClick();

private:
    Inject<ExampleRequestOpenShopSignal> openShopSignal{this};
    Inject<SoundManager> soundManager{this};
};

}  // namespace framework
