/*
 * Collects groups of bindings by name and runs them when the application's context is built. Each
 * BindingGroup object stores its function in one shared multimap, and the constructor of
 * MainContext calls the functions in the order of a fixed list of names. A group therefore has to
 * be registered before the context is made.
 */
#include "kernel/context/main_context.h"

#include <algorithm>
#include <map>

#include "kernel/app/game_application.h"

namespace framework {

// A static inside the function, so the map exists whichever file registers first.
static std::multimap<std::string_view, BindingGroup::Bind>& Groups() {
    static std::multimap<std::string_view, BindingGroup::Bind> groups;
    return groups;
}

BindingGroup::BindingGroup(std::string_view name, Bind bind) { Groups().emplace(name, bind); }

std::span<const std::string_view> MainContext::GroupOrder() {
    static constexpr std::string_view order[] = {
        "BindLifeCycle",     "BindSceneManager", "BindFramework",   "BindMatch",         "BindSocialService", "BindRewardService",
        "BindMysteryBox",    "BindSocialNetworkService", "BindServices", "BindPublishingInterface", "BindSettings", "BindStore",
        "BindModelEvents",   "BindModelSync",    "BindConfigsModels", "BindStateModels", "BindRestrictions",  "BindSounds",
        "BindAnalytics",     "BindExamples",     "BindEnergySystem", "BindTickerService", "BindEventSystem",  "BindTeams",
        "Closing"};
    return order;
}

MainContext::MainContext(Component& view) : BaseContext(view), application_(GameApplication::Instance()) {
    for (const std::string_view name : GroupOrder()) {
        // Groups that share a name run in the order of their registration; a name without groups
        // gives an empty range.
        const auto [from, to] = Groups().equal_range(name);
        for (auto group = from; group != to; ++group) group->second(*this);
    }
}

}  // namespace framework
