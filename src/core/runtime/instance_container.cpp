/*
 * Maps a class to the object that serves for it. Entries hold a Ref, so a destroyed object reads
 * as absent and its place can be taken without force.
 */
#include "core/runtime/instance_container.h"

#include <map>

namespace framework {

namespace {

struct Bound {
    Ref<Tracked> instance;
    // Empty for components, which belong to their object; for settings this is what keeps them
    // alive.
    std::shared_ptr<void> keep;
};
PerRun<std::map<std::type_index, Bound>> bindings;

}  // namespace

void InstanceContainer::Bind(const std::type_info& type, Tracked& instance, bool force, std::shared_ptr<void> keep) {
    const Ref<Tracked> other = Get(type);
    if (other && other != &instance && !force)
        return Log::Warning("InstanceContainer->Bind: can NOT bind type [{0}] to instance [{1}], because type ALREADY bind to other instance [{2}]",
                            SimpleName(type), SimpleName(typeid(instance)), SimpleName(typeid(*other)));
    // Binding the same object again changes nothing: the former owner stays and the new one is
    // dropped.
    if (other != &instance) (*bindings)[type] = {&instance, std::move(keep)};
}

void InstanceContainer::Unbind(std::type_index type, const Tracked& instance) {
    const auto found = bindings->find(type);
    // Removes the entry only if it still points to this object, so one that was replaced cannot
    // unbind its successor.
    if (found != bindings->end() && found->second.instance.IsOf(instance)) bindings->erase(found);
}

void InstanceContainer::UnbindAll(const Tracked& instance) {
    std::erase_if(*bindings, [&](const auto& entry) { return entry.second.instance.IsOf(instance); });
}

Ref<Tracked> InstanceContainer::Get(std::type_index type) {
    const auto found = bindings->find(type);
    return found == bindings->end() ? nullptr : found->second.instance;
}

}  // namespace framework
