// Small containers whose parts are open to everybody.
#pragma once

#include <algorithm>
#include <vector>

namespace framework {

// A list that keeps its room when it is cleared, for rows that are read one after another. Only the first `size` items count;
// those behind them are what stood there before.
template <class T>
struct GameBetterList {
    int size = 0;
    std::vector<T> buffer;

    T& operator[](int index) { return buffer.at(static_cast<size_t>(index)); }
    const T& operator[](int index) const { return buffer.at(static_cast<size_t>(index)); }
    void Add(T item) {
        if (size == static_cast<int>(buffer.size())) buffer.resize(std::max<size_t>(32, buffer.size() * 2));
        buffer[static_cast<size_t>(size++)] = std::move(item);
    }
    void Clear() { size = 0; }
};

template <class First_, class Second_>
struct Pair {
    First_ First{};
    Second_ Second{};
};

// What belongs to a key, as it stands in a scene.
template <class K, class V>
class SerializableMapping {
public:
    const K& Key() const { return key_; }
    const V& Value() const { return value_; }
    static void Describe(auto& type) { type.Field("key", &SerializableMapping::key_).Field("value", &SerializableMapping::value_); }

private:
    K key_{};
    V value_{};
};

}  // namespace framework
