// The one place that knows which pop-ups are open. They all stand on one canvas of the application, so they outlive a change of
// scene unless somebody closes them; behind them a mask covers the screen.
//
// A pop-up may be gone before the call that opened or hid it returns.
#pragma once

#include <deque>

#include "kernel/services/modality.h"

namespace framework {

class IModalsCanvas {
public:
    virtual ~IModalsCanvas() = default;
    Event<> MaskClickEvent;
    virtual void ShowMask() = 0;
    virtual void HideMask() = 0;
};

class ModalsCanvas : public Component, public IModalsCanvas {
public:
    Ref<Object> mask;
    static void Describe(auto& type) { FIELDS(type, mask); }
    void OnCreated() override;
    void ShowMask() override { SetMask(true); }
    void HideMask() override { SetMask(false); }

private:
    void SetMask(bool shown) {
        if (mask) mask->SetActive(shown);
    }
};

class ModalityManager : public BehaviourService, public IModalityManager {
public:
    static void Describe(auto&) {}
    ModalHandle Add(ModalHandle handle, bool isOverriding, bool isStacking) override;
    bool IsModalPresent() const override { return current_ != nullptr; }
    std::string ModalName() const override { return current_ ? current_->Name() : ""; }
    void CloseAllModals() override;  // those on the stack and those that wait, too

protected:
    Routine InitService(ServiceResolver& resolver) override;

private:
    void Open(ModalHandle modal);
    void OnCloseComplete(IModalHandle& closed);
    void OnMaskClickEvent();
    void ShowNext();

    std::deque<ModalHandle> queueModals_;       // not opened yet
    std::vector<ModalHandle> sustainedModals_;  // pushed aside, the last one on top
    ModalHandle current_;
    std::map<IModalHandle*, int> listening_;
    Ref<IModalsCanvas> modalsCanvas_;
    Ref<Object> modalsParent_;
};

}  // namespace framework
