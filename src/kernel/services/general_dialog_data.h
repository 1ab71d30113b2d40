// The ready-made message box: what it says, and the service that shows it.
#pragma once

#include "kernel/services/modality.h"

namespace framework {

// Describes a message box as data and defines the service that shows it. Buttons share one base,
// whose Dispatch does nothing; derived ones call a stored function or send a signal.
class BasicDialogButtonData {
public:
    explicit BasicDialogButtonData(std::string caption = "Caption") : caption(std::move(caption)) {}
    virtual ~BasicDialogButtonData() = default;
    virtual void Dispatch() {}
    std::string caption;
};

class DialogButtonData : public BasicDialogButtonData {
public:
    // Dispatch calls the function without a check, and an empty std::function would throw, so the
    // default is a lambda that does nothing.
    explicit DialogButtonData(
        std::string caption = "Caption", std::function<void()> action = [] {})
        : BasicDialogButtonData(std::move(caption)), dispatchAction(std::move(action)) {}
    void Dispatch() override { dispatchAction(); }
    std::function<void()> dispatchAction;
};

// Dispatches a signal of the application with the values given.
class SignalDialogButtonData : public DialogButtonData {
public:
    // The values are stored in the button, but the signal is held by reference and has to outlive
    // it.
    template <class Signal, class... Values>
    SignalDialogButtonData(std::string caption, Signal& signal, Values... args)
        : DialogButtonData(std::move(caption), [&signal, ... args = std::move(args)] { signal.Dispatch(args...); }) {}
};

struct GeneralDialogData {
    std::string title = "Title", message = "Message", imageTemplatePath;
    bool hasCloseButton = true;
    using Buttons = std::vector<std::shared_ptr<BasicDialogButtonData>>;
    // Pointers, so that derived buttons keep their own Dispatch; copies of the data share the same
    // buttons.
    Buttons buttons;
};

class IGeneralDialogService : public virtual IService {
public:
    virtual ModalHandle Show(const GeneralDialogData& data, bool isOverriding, bool isCloseOnOutSideTap, bool stacking) = 0;
    // Over everything else, with no way out but its buttons.
    void Insist(const std::string& title, const std::string& message, GeneralDialogData::Buttons buttons) {
        // The braces follow the field order of GeneralDialogData: no picture, and no close button.
        Show({title, message, "", false, std::move(buttons)}, true, false, false);
    }
};

class NullGeneralDialogService : public NullService, public IGeneralDialogService {
public:
    // Shows nothing and gives an empty handle.
    ModalHandle Show(const GeneralDialogData&, bool, bool, bool) override { return nullptr; }
};

}  // namespace framework
