// Which object serves for a class, for the whole run. Components that are destroyed count as absent; settings, which nobody
// else may hold, are kept here.
#pragma once

#include <memory>
#include <typeindex>

#include "core/framework.h"

namespace framework {

class InstanceContainer {
public:
    // Under its own class.
    static void Bind(Tracked& instance, std::shared_ptr<void> keep = {}) { Bind(typeid(instance), instance, false, std::move(keep)); }
    // A type that another instance has stays with it, unless forced.
    template <class... Types>
    static void Bind(Tracked& instance, bool force, std::shared_ptr<void> keep = {}) {
        (Bind(typeid(Types), instance, force, keep), ...);
    }
    template <class... Types>
    static void Unbind(const Tracked& instance) {
        (Unbind(typeid(Types), instance), ...);
    }
    static void UnbindAll(const Tracked& instance);

    static Ref<Tracked> Get(std::type_index type);
    template <class T>
    static Ref<T> Get() {
        const Ref<Tracked> found = Get(typeid(T));
        T* const fitting = dynamic_cast<T*>(found.Get());
        return fitting ? Ref<T>(fitting, *found) : nullptr;
    }

private:
    static void Bind(const std::type_info& type, Tracked& instance, bool force, std::shared_ptr<void> keep);
    static void Unbind(std::type_index type, const Tracked& instance);
};

}  // namespace framework
