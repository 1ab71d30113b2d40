// Finding one entry of a list by a text in it.
#pragma once

#include <algorithm>
#include <optional>
#include <string_view>

namespace framework {

// The first entry of which a field or a method says that text; none if there is none.
template <class List, class Member>
auto* FirstWith(List& list, Member member, std::string_view text) {
    const auto found = std::ranges::find(list, text, member);
    return found == list.end() ? nullptr : &*found;
}
template <class T>
std::optional<T> CopyOf(const T* found) {
    return found ? std::optional<T>(*found) : std::nullopt;
}

}  // namespace framework
