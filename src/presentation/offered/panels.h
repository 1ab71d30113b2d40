// Panels that an animator opens and closes, by its triggers "openPanel" and "closePanel".
#pragma once

#include "engine/animator.h"
#include "presentation/modals/app_modal_view.h"

namespace framework {

struct InnerPopUpHideHudElementsSignal : Signal<bool> {};  // hide, or show again

// Beside an `AppModalView`: the pop-up is there at once, its panel comes and goes. The closing clip calls
// `OnCloseAnimationComplete` at its end.
class GameModalView : public MainView {
public:
    static void Describe(auto& type) { METHODS(type, Close, OnCloseAnimationComplete); }
    void OnCreated() override;
    void Close() { Play("closePanel"); }
    void OnCloseAnimationComplete();

protected:
    void AddListeners() override;

private:
    void Play(std::string_view trigger);
    Ref<AppModalView> modalView_;
    Ref<Animator> animator_;
};

// A panel within a screen. The rest of the screen may go while it is open.
class InnerPopUpOpenClose : public MainView {
public:
    Ref<Object> maskSceneObject;
    bool hideHudElements = false;
    static void Describe(auto& type) {
        FIELDS(type, maskSceneObject, hideHudElements);
        METHODS(type, OpenPanel, ClosePanel);
    }
    void OpenPanel() { Move(true); }
    void ClosePanel() { Move(false); }

private:
    void Move(bool open);
    Inject<InnerPopUpHideHudElementsSignal> hideHudElementsSignal{this};
};

}  // namespace framework
