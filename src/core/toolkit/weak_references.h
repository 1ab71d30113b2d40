// References that keep nobody alive, for objects that are held by shared pointers. (Scene objects have `Ref`.)
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/logging/core_logger.h"
#include "engine/type.h"

namespace framework {

template <class T>
class WeakReference {
public:
    explicit WeakReference(const std::shared_ptr<T>& target = nullptr) : target_(target) {}
    bool IsAlive() const { return !target_.expired(); }
    std::shared_ptr<T> Target() const { return target_.lock(); }  // none when it is gone
    void SetTarget(const std::shared_ptr<T>& target) { target_ = target; }

private:
    std::weak_ptr<T> target_;
};

// Calls whoever still lives. The caller keeps the function, and with it the place in the list.
template <class Delegate>
class WeakDelegateEvent {
    static_assert(std::is_invocable_v<Delegate>, "not a delegate type");

public:
    void Add(const std::shared_ptr<Delegate>& callback) { callbacks_.emplace_back(callback); }
    void Remove(const std::shared_ptr<Delegate>& callback) {
        std::erase_if(callbacks_, [&](const auto& known) { return known.Target() == callback; });
    }
    void Invoke() {
        std::erase_if(callbacks_, [](const auto& known) { return !known.IsAlive(); });
        for (const auto& known : std::vector(callbacks_))
            if (const auto callback = known.Target()) {
                CoreLogger::LogInfo(0, "calling delegate {0}", engine::NameOf<Delegate>());
                (*callback)();
            }
    }

private:
    std::vector<WeakReference<Delegate>> callbacks_;
};

}  // namespace framework
