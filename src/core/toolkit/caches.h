// Values that are made on demand and kept as long as there is room: when a cache is full, the one that is asked for least
// often goes, unless somebody has retained it.
//
//     MapCache<std::string, std::shared_ptr<Portrait>> portraits(PaintPortrait);
//     auto portrait = portraits.Get("Luna");
#pragma once

#include <algorithm>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "core/containers/dictionaries.h"
#include "core/framework.h"

namespace framework {

template <class K, class V>
class ICache {
public:
    virtual ~ICache() = default;
    virtual void Add(const K& key) = 0;
    virtual void Add(const K& key, V value) = 0;
    virtual V Get(const K& key, bool retain = false) = 0;
    virtual void Release(const K& key) = 0;
    virtual void ReleaseValue(const V& value) = 0;  // under all its keys
    virtual bool ContainsKey(const K& key) const = 0;
    virtual const V* TryGetValue(const K& key) const = 0;  // none if it is not here
};

template <class K, class V, template <class, class> class Data>
class Cache : public ICache<K, V> {
public:
    static constexpr int DefaultMaxSize = 20;
    explicit Cache(
        std::function<V(const K&)> factory, std::function<void(V&)> destroyer = [](V&) {}, int maxSize = DefaultMaxSize)
        : factory_(std::move(factory)), destroyer_(std::move(destroyer)), maxSize_(maxSize) {}

    void Add(const K& key) override {
        if (!ContainsKey(key)) Put(key, factory_);
    }
    void Add(const K& key, V value) override {
        if (!ContainsKey(key)) Put(key, [&](const K&) { return std::move(value); });
    }
    V Get(const K& key, bool retain = false) override {
        Entry* entry = data_.TryGetValue(key);
        if (entry) ++entry->requestCount;
        else entry = &Put(key, factory_);
        entry->refCount += retain;
        return entry->value;
    }
    void Release(const K& key) override {
        if (Entry* const entry = data_.TryGetValue(key)) --entry->refCount;
    }
    void ReleaseValue(const V& value) override {
        for (auto& [key, entry] : data_) entry.refCount -= entry.value == value;
    }
    bool ContainsKey(const K& key) const override { return TryGetValue(key) != nullptr; }
    const V* TryGetValue(const K& key) const override {
        const Entry* const entry = data_.TryGetValue(key);
        return entry ? &entry->value : nullptr;
    }
    int Count() const { return data_.Count(); }
    int MaxSize() const { return maxSize_; }
    void SetMaxSize(int size) { maxSize_ = size; }

private:
    struct Entry {
        V value;
        int refCount = 0, requestCount = 1;
        float creationTime = Time::Now();
        float RequestFrequency() const { return static_cast<float>(requestCount) / (Time::Now() - creationTime); }
    };
    template <class Make>
    Entry& Put(const K& key, Make make) {
        if (data_.Count() >= maxSize_) CollectGarbage();
        data_.Set(key, Entry{make(key)});
        return *data_.TryGetValue(key);
    }
    // One at most. What was made just now, or is retained, stays: then the cache grows.
    void CollectGarbage() {
        float lowest = std::numeric_limits<float>::max();
        std::optional<K> victim;
        for (const auto& [key, entry] : data_)
            if (entry.refCount == 0 && entry.RequestFrequency() < lowest) lowest = entry.RequestFrequency(), victim = key;
        if (!victim) return;
        if (V& value = data_.TryGetValue(*victim)->value; !IsNone(value)) destroyer_(value);
        data_.Remove(*victim);
    }

    static bool IsNone(const V& value) {
        if constexpr (requires { value == nullptr; }) return value == nullptr;
        else return false;
    }

    Data<K, Entry> data_;
    std::function<V(const K&)> factory_;
    std::function<void(V&)> destroyer_;
    int maxSize_;
};

template <class K, class V>
class SortedDictionary : public std::map<K, V> {
public:
    V* TryGetValue(const K& key) {
        const auto found = this->find(key);
        return found == this->end() ? nullptr : &found->second;
    }
    const V* TryGetValue(const K& key) const { return const_cast<SortedDictionary*>(this)->TryGetValue(key); }
    void Set(const K& key, V value) { this->insert_or_assign(key, std::move(value)); }
    bool Remove(const K& key) { return this->erase(key) > 0; }
    int Count() const { return static_cast<int>(this->size()); }
};

// They differ in who goes of two that are asked for equally often: the one that came first, or the one with the smaller key.
template <class K, class V>
using MapCache = Cache<K, V, Dictionary>;
template <class K, class V>
using SortedCache = Cache<K, V, SortedDictionary>;

// Asks for each key once and keeps the answer for good.
template <class K, class V>
class CachedMapper : public AutoDictionary<K, V> {
public:
    using Mapper = std::function<V(const K&)>;
    explicit CachedMapper(Mapper mapper = {}) : AutoDictionary<K, V>(mapper ? std::move(mapper) : [](const K&) { return V(); }) {}
};

// Keeps objects alive for as long as it lives itself.
template <class T = void>
class Retainer {
public:
    void Retain(std::shared_ptr<T> object) {
        if (std::ranges::find(objects_, object) == objects_.end()) objects_.push_back(std::move(object));
    }

private:
    std::vector<std::shared_ptr<T>> objects_;
};

}  // namespace framework
