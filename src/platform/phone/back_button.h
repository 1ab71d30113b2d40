// The back key: a stack of listeners, the newest asked first, until one handles the press.
#pragma once

#include "core/services/service.h"

namespace framework {

class IBackButtonListener {
public:
    virtual ~IBackButtonListener() = default;
    virtual void SubscribeToBackButtonEvent() = 0;
    virtual void UnSubscribeFromBackButtonEvent() = 0;
    virtual bool HandleBackButtonPress() = 0;  // true: handled, nobody else is asked
};

class IBackButtonService : public virtual IService {
public:
    virtual void AddListener(IBackButtonListener* listener) = 0;
    virtual void RemoveListener(IBackButtonListener* listener) = 0;
    virtual void DefaultBackButtonAction() = 0;  // leaves the game
};

class NullBackButtonService : public NullService, public IBackButtonService {
public:
    void AddListener(IBackButtonListener*) override {}
    void RemoveListener(IBackButtonListener*) override {}
    void DefaultBackButtonAction() override {}
};

class BackButtonService : public BehaviourService, public IBackButtonService {
public:
    // Who has gone without a word is forgotten.
    void AddListener(IBackButtonListener* listener) override;
    void RemoveListener(IBackButtonListener* listener) override;
    void DefaultBackButtonAction() override { Engine::Quit(); }
    void OnUpdate() override;
    // Who may take the press before all listeners: the publisher's layer, for a screen of its own.
    void OfferFirst(std::function<bool()> takesPress) { takesPress_ = std::move(takesPress); }

private:
    std::vector<Ref<IBackButtonListener>> listeners_;
    std::function<bool()> takesPress_;
};

}  // namespace framework
