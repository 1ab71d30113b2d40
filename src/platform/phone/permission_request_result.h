// What the player allowed when the device asked.
#pragma once

#include <algorithm>
#include <vector>

#include "core/util/collection_extensions.h"
#include "core/util/tuple.h"

namespace framework {

struct PermissionRequestResult {
    std::vector<Tuple<std::string, bool>> permissions;  // each with whether it was granted, in the order of the answers

    static PermissionRequestResult Create(const std::vector<std::string>& names, const std::vector<bool>& granted) {
        PermissionRequestResult result;
        for (size_t i = 0; i < names.size(); ++i) result.permissions.emplace_back(names[i], granted.at(i));
        return result;
    }
    bool IsGranted(std::string_view name) const {
        const auto found = std::ranges::find_if(permissions, [&](const auto& permission) { return permission.Item1() == name; });
        return found != permissions.end() && found->Item2();
    }
    std::string ToString() const { return ICollectionExtensions::ArrayString(permissions); }
};

}  // namespace framework
