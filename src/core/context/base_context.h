// The base of both contexts: the application's and the game's.
#pragma once

#include "core/lifecycle_signals.h"
#include "engine/inject.h"

namespace framework {

class BaseContext : public Context {
public:
    explicit BaseContext(Component& view) : view_(&view) {}
    Ref<Component> View() const { return view_; }
    void SendStartSignal() { Get<StartSignal>()->Dispatch(); }
    void SendOnDestroySignal() { Get<OnDestroySignal>()->Dispatch(); }
    // The interface means objects of that class from now on, in all contexts.
    template <class Interface, class Class>
    void Wire() {
        Singleton<Class>();
        if (Has<Interface>()) UnbindShared<Interface>();
        PerWish<Class, Interface>().Shared();
    }

private:
    Ref<Component> view_;
};

}  // namespace framework
