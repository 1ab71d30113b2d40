// Short ways to ask, copy and print lists, where the standard library takes more than a line.
#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <memory>
#include <numeric>
#include <random>
#include <vector>

#include "core/containers/dictionaries.h"
#include "core/util/string_extensions.h"
#include "engine/engine.h"

namespace framework {

class EnumerableExtensions {
public:
    template <class List>
    static int CalculateHash(const List& list) {
        uint32_t hash = 0;
        for (const auto& item : list) hash = hash * 31 + static_cast<uint32_t>(std::hash<std::remove_cvref_t<decltype(item)>>()(item));
        return static_cast<int>(hash);
    }
    // -1 if there is none.
    template <class List, class Predicate>
    static int FirstIndex(const List& list, Predicate predicate) {
        const auto found = std::ranges::find_if(list, predicate);
        return found == std::end(list) ? -1 : static_cast<int>(std::distance(std::begin(list), found));
    }
    // The first item of each group, in the order in which the groups begin.
    template <class List, class Selector>
    static auto SelectDistinct(const List& list, Selector group) {
        Dictionary<std::decay_t<decltype(group(*std::begin(list)))>, bool> seen;
        std::vector<typename List::value_type> firsts;
        for (const auto& item : list)
            if (seen.AddIfMissing(group(item), true)) firsts.push_back(item);
        return firsts;
    }
    // Of two items with the same key the later one stays.
    template <class List, class KeySelector, class ValueSelector = std::identity>
    static auto ToDefaultingDictionary(const List& list, KeySelector key, ValueSelector value = {},
                                       std::decay_t<std::invoke_result_t<ValueSelector, const typename List::value_type&>> otherwise = {}) {
        DefaultingDictionary<std::decay_t<decltype(key(*std::begin(list)))>, decltype(otherwise)> dictionary(std::move(otherwise));
        for (const auto& item : list) dictionary.Set(key(item), value(item));
        return dictionary;
    }
    // The lowest number of the kind for an empty list.
    template <class List, class Selector = std::identity>
    static auto Max(const List& list, Selector selector = {}) {
        auto greatest = std::numeric_limits<std::decay_t<decltype(selector(*std::begin(list)))>>::lowest();
        for (const auto& item : list) greatest = std::max(greatest, selector(item));
        return greatest;
    }
    template <class List, class Selector = std::identity>
    static int Sum(const List& list, Selector selector = {}) {
        uint32_t sum = 0;  // wraps
        for (const auto& item : list) sum += static_cast<uint32_t>(selector(item));
        return static_cast<int>(sum);
    }
    template <class List, class Result, class Function>
    static Result Aggregate(const List& list, Result seed, Function function) {
        return std::accumulate(std::begin(list), std::end(list), std::move(seed), function);
    }
    template <class List, class Action>
    static void ForEach(const List& list, Action action) {
        std::ranges::for_each(list, action);
    }
};

class ICollectionExtensions {
public:
    // Records are copied as they are, what is held by a pointer becomes a new object.
    template <class T>
    static std::vector<T> Clone(const std::vector<T>& list) {
        return list;
    }
    template <class T>
    static std::vector<std::shared_ptr<T>> Clone(const std::vector<std::shared_ptr<T>>& list) {
        return Select(list, [](const std::shared_ptr<T>& item) { return item ? std::make_shared<T>(*item) : nullptr; });
    }
    // [1,2,3]; "null" for a pointer to no list.
    template <class List>
    static std::string ArrayString(const List& list) {
        if constexpr (requires { *list; }) return list ? ArrayString(*list) : "null";
        else return TextOf(list);
    }
    template <class List, class Selector>
    static auto Select(const List& list, Selector selector) {
        std::vector<std::decay_t<decltype(selector(*std::begin(list)))>> selected;
        selected.reserve(std::size(list));
        for (const auto& item : list) selected.push_back(selector(item));
        return selected;
    }
    template <class S, class T>
    static std::vector<std::shared_ptr<S>> OfType(const std::vector<std::shared_ptr<T>>& list) {
        std::vector<std::shared_ptr<S>> fitting;
        for (const auto& item : list)
            if (auto cast = std::dynamic_pointer_cast<S>(item)) fitting.push_back(std::move(cast));
        return fitting;
    }
};

class ListUtils {
public:
    // Different in every run, whatever the game's own source of chance was seeded with.
    template <class T>
    static void Shuffle(std::vector<T>& list) {
        std::ranges::shuffle(list, std::mt19937(std::random_device()()));
    }
};

class IListExtensions {
public:
    template <class T, class Predicate>
    static void RemoveAll(std::vector<T>& list, Predicate predicate) {
        std::erase_if(list, predicate);
    }
    // Throws if the list is empty.
    template <class T>
    static T GetRandomItem(const std::vector<T>& list) {
        return list.at(static_cast<size_t>(engine::Random::Int(0, static_cast<int>(list.size()))));
    }
    template <class T>
    static std::vector<T> Shuffle(std::vector<T> list) {
        ListUtils::Shuffle(list);
        return list;
    }
};

class DictionaryExtensions {
public:
    // The entries whose keys the other one lacks.
    template <class K, class V, class Other>
    static Dictionary<K, V> Minus(const Dictionary<K, V>& from, const Other& subtrahend) {
        Dictionary<K, V> left;
        for (const auto& [key, value] : from)
            if (!subtrahend.ContainsKey(key)) left.Add(key, value);
        return left;
    }
};

// A list in an order that can be refined: OrderedEnumerable(dancers, byScore).ThenBy(name).ToList()
template <class T>
class OrderedEnumerable {
public:
    using Comparison = std::function<int(const T&, const T&)>;  // negative, 0 or positive
    OrderedEnumerable(std::vector<T> source, Comparison comparison) : source_(std::move(source)), comparison_(std::move(comparison)) {}

    template <class KeySelector>
    OrderedEnumerable ThenBy(KeySelector key, bool descending = false) const {
        return {source_, [first = comparison_, key, sign = descending ? -1 : 1](const T& a, const T& b) {
                    const int order = first(a, b);
                    return order != 0 ? order : key(a) < key(b) ? -sign : key(b) < key(a) ? sign : 0;
                }};
    }
    template <class KeySelector>
    OrderedEnumerable ThenByDescending(KeySelector key) const {
        return ThenBy(key, true);
    }
    std::vector<T> ToList() const {
        std::vector<T> list = source_;
        std::ranges::stable_sort(list, [this](const T& a, const T& b) { return comparison_(a, b) < 0; });
        return list;
    }

private:
    std::vector<T> source_;
    Comparison comparison_;
};

}  // namespace framework
