// References that know whether their object still lives.
//
// Scenes come and go while signals, services and class-wide instances remember objects of them. A `Ref` reads as
// none as soon as its object is destroyed, and using it then throws `NullReference`: never a crash.
#pragma once

#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <vector>

namespace engine {

struct NullReference : std::runtime_error {
    NullReference() : std::runtime_error("use of an object that is missing or gone") {}
};

class Lives {
public:
    static uint32_t Begin() {
        if (free_.empty()) {
            generations_.push_back(1);
            return static_cast<uint32_t>(generations_.size() - 1);
        }
        const uint32_t slot = free_.back();
        free_.pop_back();
        return slot;
    }
    static void Expire(uint32_t slot) { ++generations_[slot]; }
    static void End(uint32_t slot) { free_.push_back(slot); }
    static uint32_t Generation(uint32_t slot) { return generations_[slot]; }

private:
    static inline std::vector<uint32_t> generations_{0};
    static inline std::vector<uint32_t> free_;
};

// Whoever may be remembered by others after its end: scene objects, components, listeners.
class Tracked {
public:
    Tracked() : slot_(Lives::Begin()), generation_(Lives::Generation(slot_)) {}
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() {
        Expire();
        Lives::End(slot_);
    }
    uint32_t Slot() const { return slot_; }
    uint32_t Generation() const { return generation_; }
    // True from the moment of its destruction, though its memory lives on until the end of the frame.
    bool Expired() const { return Lives::Generation(slot_) != generation_; }
    // Signals reach it no more, whatever it listens to; set when it has heard of its end, while others still hear of theirs.
    bool deaf = false;

protected:
    void Expire() {
        if (!Expired()) Lives::Expire(slot_);
    }

private:
    uint32_t slot_, generation_;
};

// A life that somebody depends on. That of nobody is never over.
struct Life {
    Life() = default;
    explicit Life(const Tracked& whose) : slot(whose.Slot()), generation(whose.Generation()) {}
    bool Over() const { return Lives::Generation(slot) != generation; }
    uint32_t slot = 0, generation = 0;
};

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(U* object) : object_(object) {
        if (!object) return;
        slot_ = object->Slot();
        generation_ = object->Generation();
    }
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<T, U>) Ref(const Ref<U>& other)
        : object_(other.object_), slot_(other.slot_), generation_(other.generation_) {}
    // For interfaces that know nothing of lives: `life` is the object that carries them.
    Ref(T* object, const Tracked& life) : object_(object), slot_(life.Slot()), generation_(life.Generation()) {}

    // Whether it was made of this one, be it gone or not.
    bool IsOf(const Tracked& life) const { return object_ && slot_ == life.Slot() && generation_ == life.Generation(); }
    explicit operator bool() const { return object_ && Lives::Generation(slot_) == generation_; }
    T* Get() const { return *this ? object_ : nullptr; }
    T* operator->() const {
        if (!*this) throw NullReference();
        return object_;
    }
    T& operator*() const { return *operator->(); }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    template <class U>
    requires std::is_convertible_v<U*, const T*>
    bool operator==(U* other) const { return Get() == other; }

private:
    template <class U>
    friend class Ref;
    friend class Copying;

    T* object_ = nullptr;
    uint32_t slot_ = 0, generation_ = 0;
};

}  // namespace engine
