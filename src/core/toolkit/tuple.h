// One to eight values that belong together and never change: equal, ordered and hashed item by item. The eighth is a tuple
// itself, so that longer rows nest.
//
//     const auto permission = Tuple<>::Create(std::string("camera"), true);
//     if (permission.Item2()) ...
#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <tuple>
#include <utility>

#include "core/util/string_extensions.h"

namespace framework {

template <class... Items>
class Tuple;

namespace detail {

template <class T>
constexpr bool isTuple = false;
template <class... Items>
constexpr bool isTuple<Tuple<Items...>> = true;
template <class T>
constexpr bool isOptional = false;
template <class T>
constexpr bool isOptional<std::optional<T>> = true;

// An optional without a value hashes to 0 and has no text.
struct ItemHash {
    template <class T>
    int operator()(const T& item) const {
        if constexpr (isTuple<T>) return item.GetHashCode();
        else if constexpr (isOptional<T>) return item ? operator()(*item) : 0;
        else return static_cast<int>(std::hash<T>()(item));
    }
};
template <class T>
std::string ItemText(const T& item) {
    if constexpr (isOptional<T>) return item ? ItemText(*item) : "";
    else return TextOf(item);
}
int CombineHashes(std::span<const int> hashes);

}  // namespace detail

template <class... Items>
class Tuple {
    static constexpr size_t Size = sizeof...(Items);
    using Last = std::tuple_element_t<Size - 1, std::tuple<Items...>>;
    static_assert(Size <= 8 && (Size < 8 || detail::isTuple<Last>), "The last element of an eight element tuple must be a Tuple.");

public:
    explicit Tuple(Items... items) : items_(std::move(items)...) {}
    const auto& Item1() const { return std::get<0>(items_); }
    const auto& Item2() const { return std::get<1>(items_); }
    const auto& Item3() const { return std::get<2>(items_); }
    const auto& Item4() const { return std::get<3>(items_); }
    const auto& Item5() const { return std::get<4>(items_); }
    const auto& Item6() const { return std::get<5>(items_); }
    const auto& Item7() const { return std::get<6>(items_); }
    const auto& Rest() const { return std::get<7>(items_); }

    bool operator==(const Tuple&) const = default;
    auto operator<=>(const Tuple&) const = default;
    int GetHashCode() const { return GetHashCode(detail::ItemHash()); }
    std::string ToString() const { return "(" + ItemsText() + ")"; }

    // By other rules for the items: whether two are equal, which comes first (negative, 0, positive), what one hashes to.
    template <class Equal>
    bool Equals(const Tuple& other, Equal equal) const {
        return InTurn(other, [&](const auto& a, const auto& b) { return equal(a, b); });
    }
    template <class Order>
    int CompareTo(const Tuple& other, Order order) const {
        int result = 0;
        InTurn(other, [&](const auto& a, const auto& b) { return (result = order(a, b)) == 0; });
        return result;
    }
    template <class Hash>
    int GetHashCode(Hash hash) const {
        return std::apply([&](const auto&... items) { return detail::CombineHashes(std::array{hash(items)...}); }, items_);
    }

private:
    template <class... Others>
    friend class Tuple;
    template <class Test>
    bool InTurn(const Tuple& other, Test test) const {
        return [&]<size_t... I>(std::index_sequence<I...>) { return (test(std::get<I>(items_), std::get<I>(other.items_)) && ...); }
        (std::index_sequence_for<Items...>());
    }
    // What an eighth item holds goes on in the same list.
    std::string ItemsText() const {
        return [&]<size_t... I>(std::index_sequence<I...>) {
            std::string text;
            ((text += (I ? ", " : "") + TextAt<I>()), ...);
            return text;
        }
        (std::index_sequence_for<Items...>());
    }
    template <size_t I>
    std::string TextAt() const {
        if constexpr (I == 7) return Rest().ItemsText();
        else return detail::ItemText(std::get<I>(items_));
    }

    std::tuple<Items...> items_;
};

template <>
class Tuple<> {
public:
    template <class... Items>
    requires(sizeof...(Items) > 0 && sizeof...(Items) < 8) static Tuple<Items...> Create(Items... items) {
        return Tuple<Items...>(std::move(items)...);
    }
    template <class T1, class T2, class T3, class T4, class T5, class T6, class T7, class T8>
    static auto Create(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) {
        return Tuple<T1, T2, T3, T4, T5, T6, T7, Tuple<T8>>(a, b, c, d, e, f, g, Tuple<T8>(h));
    }
};

}  // namespace framework
