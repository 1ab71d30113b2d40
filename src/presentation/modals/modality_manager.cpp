// The one place that knows which pop-ups are open. They all stand on one canvas of the application, so they outlive a change of
// scene unless somebody closes them; behind them a mask covers the screen.
//
// A pop-up may be gone before the call that opened or hid it returns.
#include <deque>

#include "engine/canvas.h"
#include "engine/event_trigger.h"
#include "kernel/app/game_application.h"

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
    void OnCreated() override {
        if (mask) mask->GetOrAdd<EventTrigger>()->Add(HookPointerClick, [this](PointerEvent&) { MaskClickEvent.Raise(); });
    }
    void ShowMask() override { SetMask(true); }
    void HideMask() override { SetMask(false); }

private:
    void SetMask(bool shown) {
        if (mask) mask->SetActive(shown);
    }
};

class ModalityManager : public BehaviourService, public IModalityManager {
public:
    ModalHandle Add(ModalHandle handle, bool isOverriding, bool isStacking) override {
        if (current_ && !isOverriding && !isStacking) {
            queueModals_.push_back(handle);
            return handle;
        }
        // One that was closing is gone as soon as it is moved, and the next one may come forward in its place.
        const bool staysVisible = isOverriding && isStacking;
        for (ModalHandle moved; !staysVisible && current_ && current_ != moved;) {
            moved = current_;
            moved->MoveToBackground();
        }
        if (current_) sustainedModals_.push_back(current_);
        else if (modalsCanvas_ && handle->MaskType != IModalMaskType::NonMasked) modalsCanvas_->ShowMask();
        Open(handle);
        return handle;
    }
    bool IsModalPresent() const override { return current_ != nullptr; }
    std::string ModalName() const override { return current_ ? current_->Name() : ""; }
    // Those on the stack and those that wait, too.
    void CloseAllModals() override {
        queueModals_.clear();
        for (const ModalHandle& stacked : std::vector(sustainedModals_.rbegin(), sustainedModals_.rend())) stacked->Close();
        if (const ModalHandle front = current_) front->Close();
    }

protected:
    Routine InitService(ServiceResolver&) override {
        if (const Ref<Canvas> canvas = GameApplication::Published()->object->GetBelow<Canvas>()) {
            modalsParent_ = canvas->object;
            modalsCanvas_ = modalsParent_->Get<IModalsCanvas>();
            if (modalsCanvas_)
                modalsCanvas_->MaskClickEvent.Add([self = Ref<ModalityManager>(this)] {
                    if (self) self->OnMaskClickEvent();
                });
        } else CoreLogger::LogError("ModalsService", "cannot find parent canvas in scene");
        co_return;
    }

private:
    void Open(ModalHandle modal) {
        current_ = modal;
        modal->Parent = modalsParent_;
        listening_[modal.get()] = modal->CloseCompleteEvent.Add([self = Ref<ModalityManager>(this)](IModalHandle& closed) {
            if (self) self->OnCloseComplete(closed);
        });
        modal->Open();
    }
    void OnCloseComplete(IModalHandle& closed) {
        const ModalHandle handle = closed.shared_from_this();
        if (const auto found = listening_.find(&closed); found != listening_.end()) {
            closed.CloseCompleteEvent.Remove(found->second);
            listening_.erase(found);
        }
        closed.Destroy();
        if (handle == current_) {
            current_ = nullptr;
            ShowNext();
            return;
        }
        std::erase(sustainedModals_, handle);
        std::erase(queueModals_, handle);
    }
    void OnMaskClickEvent() {
        if (const ModalHandle front = current_; front && front->MaskType == IModalMaskType::CloseOnOutSideTap) front->Close();
    }
    void ShowNext() {
        if (!sustainedModals_.empty()) {
            current_ = sustainedModals_.back();
            sustainedModals_.pop_back();
            ModalHandle(current_)->RetunToForeground();
        } else if (!queueModals_.empty()) {
            const ModalHandle next = queueModals_.front();
            queueModals_.pop_front();
            Open(next);
        } else if (modalsCanvas_) modalsCanvas_->HideMask();
    }

    std::deque<ModalHandle> queueModals_;       // not opened yet
    std::vector<ModalHandle> sustainedModals_;  // pushed aside, the last one on top
    ModalHandle current_;
    std::map<IModalHandle*, int> listening_;
    Ref<IModalsCanvas> modalsCanvas_;
    Ref<Object> modalsParent_;
};

static const Registered<ModalsCanvas, ModalityManager> registered;

}  // namespace framework
