// Dictionaries that keep the order in which entries were added. They differ in what they answer for a key that they do
// not hold:
//
// | class | answers |
// |---|---|
// | DefaultingDictionary | one fixed value |
// | AutoDictionary | a value made for this key, which it keeps |
// | Index | a new empty list, which it keeps |
// | DictionaryMapper | what a function makes of the key, anew each time |
#pragma once

#include <functional>
#include <list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_set>
#include <utility>
#include <vector>

namespace framework {

// What they have in common. Values stay where they are until their entry is removed.
template <class K, class V>
class Dictionary {
public:
    using Entry = std::pair<const K, V>;
    using Key = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, const K&>;

    Dictionary() = default;
    Dictionary(const Dictionary& other) {
        for (const auto& [key, value] : other) Set(key, value);
    }
    Dictionary(Dictionary&& other) noexcept { Swap(other); }
    Dictionary& operator=(Dictionary other) noexcept {
        Swap(other);
        return *this;
    }

    // Throws if the key is there; `Set` replaces its value.
    void Add(Key key, V value) {
        if (!AddIfMissing(key, std::move(value))) throw std::invalid_argument("the dictionary has this key already");
    }
    bool AddIfMissing(Key key, V value) {
        if (ContainsKey(key)) return false;
        places_.insert(entries_.emplace(entries_.end(), K(key), std::move(value)));
        return true;
    }
    void Set(Key key, V value) {
        if (V* const found = TryGetValue(key)) *found = std::move(value);
        else AddIfMissing(key, std::move(value));
    }
    bool Remove(Key key) {
        const auto found = places_.find(key);
        if (found == places_.end()) return false;
        const Place place = *found;
        places_.erase(found);
        entries_.erase(place);
        return true;
    }
    void Clear() {
        places_.clear();
        entries_.clear();
    }

    bool ContainsKey(Key key) const { return places_.find(key) != places_.end(); }
    // None if the key is not there.
    const V* TryGetValue(Key key) const {
        const auto found = places_.find(key);
        return found == places_.end() ? nullptr : &(*found)->second;
    }
    V* TryGetValue(Key key) { return const_cast<V*>(std::as_const(*this).TryGetValue(key)); }
    int Count() const { return static_cast<int>(entries_.size()); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    using Place = typename std::list<Entry>::iterator;
    struct Hash {
        using is_transparent = void;
        size_t operator()(Key key) const { return std::hash<std::remove_cvref_t<Key>>()(key); }
        size_t operator()(Place place) const { return operator()(Key(place->first)); }
    };
    struct Same {
        using is_transparent = void;
        bool operator()(Place a, Place b) const { return a == b; }
        bool operator()(Place place, Key key) const { return place->first == key; }
        bool operator()(Key key, Place place) const { return place->first == key; }
    };
    void Swap(Dictionary& other) noexcept {
        entries_.swap(other.entries_);
        places_.swap(other.places_);
    }

    std::list<Entry> entries_;
    std::unordered_set<Place, Hash, Same> places_;
};

template <class K, class V>
class DefaultingDictionary : public Dictionary<K, V> {
public:
    explicit DefaultingDictionary(V defaultValue = {}) : default_(std::move(defaultValue)) {}
    const V& operator[](typename Dictionary<K, V>::Key key) const {
        const V* const found = this->TryGetValue(key);
        return found ? *found : default_;
    }
    const V& Default() const { return default_; }

private:
    V default_;
};

template <class K, class V>
class AutoDictionary : public Dictionary<K, V> {
public:
    using Factory = std::function<V(const K&)>;
    AutoDictionary() : factory_([](const K&) { return V{}; }) {}
    explicit AutoDictionary(Factory factory) : factory_(std::move(factory)) {}
    V& operator[](const K& key) {
        if (V* const found = this->TryGetValue(key)) return *found;
        this->Set(key, factory_(key));
        return *this->TryGetValue(key);
    }

private:
    Factory factory_;
};

template <class K, class V>
using Index = AutoDictionary<K, std::vector<V>>;

template <class K, class V>
class DictionaryMapper : public Dictionary<K, V> {
public:
    using Mapper = std::function<V(const K&)>;
    explicit DictionaryMapper(Mapper mapper = {}) : mapper_(std::move(mapper)) {}
    V operator[](const K& key) const {
        if (const V* const found = this->TryGetValue(key)) return *found;
        return mapper_ ? mapper_(key) : V{};
    }

private:
    Mapper mapper_;
};

}  // namespace framework
