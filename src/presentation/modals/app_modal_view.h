// What every pop-up carries on its root: it opens and closes it, at once or by an animation.
#pragma once

#include "core/event.h"
#include "presentation/views/back_key_view.h"

namespace framework {

class AppModalView : public Component {
public:
    enum class States { Closed, Opening, Open, Closing };
    Event<> CloseCompleteEvent, OpenCompleteEvent, OpenEvent;

    static void Describe(auto& type) { METHODS(type, Close, Open); }
    void Open();
    void Close();
    // One that goes takes its fingers and does nothing any more: a second tap on its button is none.
    static void TakeTaps(Object& popup, bool take);
    States State() const { return state_; }
    bool IsOpen() const { return state_ != States::Closed; }
    // Out of sight while another pop-up is in front. One that was closing is closed.
    virtual void MoveToBackground();
    virtual void RetunToForeground();

protected:
    virtual void OnOpen() { OnOpenComplete(); }
    virtual void OnOpenComplete();
    virtual void OnClose() { OnCloseComplete(); }
    virtual void OnCloseComplete();

    States state_ = States::Closed;

private:
    bool isInBackground_ = false;
};

// Opens and closes with the triggers of its animator, whose clips call `OnOpenAnimationComplete` and
// `OnCloseAnimationComplete` at their ends: see Controllers/Popup.
class AnimatorModalView : public AppModalView {
public:
    static void Describe(auto& type) {
        type.template Base<AppModalView>().Field("openTrigger", &AnimatorModalView::openTrigger_);
        type.Field("closeTrigger", &AnimatorModalView::closeTrigger_);
        METHODS(type, OnOpenAnimationComplete, OnCloseAnimationComplete);
    }
    using AppModalView::Close;
    using AppModalView::Open;
    void Open(const std::string& trigger);
    void Close(const std::string& trigger);
    void OnOpenAnimationComplete() { AppModalView::OnOpenComplete(); }
    void OnCloseAnimationComplete() { AppModalView::OnCloseComplete(); }
    void OnEnabled() override;

protected:
    void OnOpen() override { Play(openTrigger_); }
    void OnClose() override { Play(closeTrigger_); }

private:
    void Play(const std::string& trigger);
    std::string openTrigger_ = "open", closeTrigger_ = "close";
};

struct ModalOpenedSignal : Signal<const std::string&> {};
struct ModalClosedSignal : Signal<const std::string&> {};

// Beside it, for a pop-up that closes by the back key, too, and says when it opens and closes. Contents derive from it.
class BaseModalView : public BackKeyView {
public:
    static void Describe(auto& type) { METHODS(type, CloseModalView); }
    void OnCreated() override;
    bool HandleBackButtonPress() override;
    void CloseModalView();

protected:
    void AddListeners() override;
    void RemoveListeners() override;
    virtual void OnModalOpenComplete() { modalOpenedSignal->Dispatch(GetId()); }
    virtual void OnModalCloseComplete() { modalClosedSignal->Dispatch(GetId()); }
    virtual std::string GetId() const { return object->Name(); }

    Ref<AppModalView> appModalView_;

private:
    Inject<ModalClosedSignal> modalClosedSignal{this};
    Inject<ModalOpenedSignal> modalOpenedSignal{this};
    int openListener_ = 0, closeListener_ = 0;
};

}  // namespace framework
