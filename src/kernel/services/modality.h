// Shows modal pop-ups: one in front, others queued behind it or stacked below it.
//
//     GameApplication::Instance()->GetModalityManager().Add(std::make_shared<AppModalHandle>("UITemplates/Pause"), true, false);
#pragma once

#include "core/event.h"
#include "core/framework.h"
#include "core/services/service.h"

namespace framework {

enum class IModalMaskType {
    Masked,             // nothing behind it can be touched
    CloseOnOutSideTap,  // and a tap beside it closes it
    NonMasked
};

// One request for a pop-up, from the moment it is made until its view is gone.
class IModalHandle : public std::enable_shared_from_this<IModalHandle> {
public:
    virtual ~IModalHandle() = default;
    Event<IModalHandle&> CloseCompleteEvent;  // it is gone
    Event<> OpenHandlerEvent;                 // it is about to open
    Event<> CloseHandlerEvent;                // it has closed, just before it is gone
    IModalMaskType MaskType = IModalMaskType::Masked;
    Ref<Object> Parent;  // where it is put

    virtual std::string Name() const = 0;
    virtual void Open() = 0;
    virtual void Close() = 0;
    virtual void MoveToBackground() = 0;
    virtual void RetunToForeground() = 0;
    virtual void Destroy() = 0;
};
using ModalHandle = std::shared_ptr<IModalHandle>;

class IModalityManager : public virtual IService {
public:
    // While another one is in front: neither flag lets the new one wait until that has closed, overriding alone hides it
    // meanwhile, and both leave it visible beneath. Gives the handle back.
    virtual ModalHandle Add(ModalHandle handle, bool isOverriding, bool isStacking) = 0;
    virtual bool IsModalPresent() const = 0;
    virtual std::string ModalName() const = 0;  // of the one in front
    virtual void CloseAllModals() = 0;
};

// Stands in until the real one is found.
class NullModalityManager : public NullService, public IModalityManager {
public:
    ModalHandle Add(ModalHandle handle, bool, bool) override { return handle; }
    bool IsModalPresent() const override { return true; }
    std::string ModalName() const override { return "NullModal"; }
    void CloseAllModals() override {}
};

}  // namespace framework
