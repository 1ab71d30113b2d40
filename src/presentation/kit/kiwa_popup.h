// The body of a pop-up: it springs up when it appears, shrinks when it is told to go, and says both to everybody. Beside an
// `AppModalView` it closes that one at the end.
#pragma once

#include "engine/calls.h"
#include "presentation/kit/kiwa_signals.h"

namespace framework {

class KiwaUIPopupView : public Component {
public:
    KiwaUIPopupId popupId = KiwaUIPopupId::None;
    std::string popupName;
    bool handleDisappear = true;
    bool ignoreTimeScale = true;           // moves while the game is paused
    Ref<Object> uiScaleParent;             // what springs; its own object if none is named, as with the next one
    Ref<Object> popupRoot;                 // what is destroyed at the end
    Ref<Object> grayBgObj;                 // shown while it is open
    std::vector<Ref<Object>> reparentUis;  // spring with it
    Calls events;                          // when it has closed

    static void Describe(auto& type) {
        FIELDS(type, popupId, popupName, handleDisappear, ignoreTimeScale, uiScaleParent, popupRoot, grayBgObj, reparentUis, events);
        METHODS(type, DisappearPopupView, ClosePopup);
    }
    static bool IsAnyOpen() { return open_ > 0; }
    void DisappearPopupView();
    void ClosePopup();

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    void AppearSelfView();
    void Spring(float to);
    void CountsAsOpen(bool open);
    static inline int open_ = 0;  // how many
    bool counted_ = false, leaving_ = false, closed_ = false;
};

}  // namespace framework
