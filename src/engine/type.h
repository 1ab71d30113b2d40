// One description per class, written once in the class, serves scene and template files, stored records, settings,
// copies of objects, calls by name and log lines.
//
//     static void Describe(auto& type) {
//         FIELDS(type, openY, speed);
//         METHODS(type, OnTapped);
//     }
//
// What files call by another name than the class does says so: `type.Field("speed", &DoorView::speed_)`.
// Classes that files may name register themselves in their own .cpp: `const Registered<DoorView, BellView> registered;`
// Values of an enumeration have names in files once these are listed, outside of all namespaces: `NAMES(game::Mood, Calm, Merry)`
#pragma once

#include <cstddef>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/fields.h"
#include "engine/json.h"
#include "engine/lives.h"
#include "engine/math.h"

namespace engine {

struct Type;
class Component;
class Object;
class Copying;
class Injectable;
class Paintable;
struct Touchable;

template <class T>
const Type& TypeOf();

// "framework::GameApplication" and, of that, "GameApplication".
std::string_view FullName(const std::type_info& type);
std::string_view SimpleName(const std::type_info& type);
template <class T>
std::string_view NameOf() {
    return SimpleName(typeid(T));
}

// What a file needs while it is read: references into the file's own objects, resources, places of errors.
class FileReading {
public:
    virtual ~FileReading() = default;
    // Remembers to set a reference when all objects of the file stand.
    virtual void Later(std::function<void()> set, int line) = 0;
    virtual size_t Awaited() const = 0;  // so many were remembered
    virtual Object* ObjectAt(std::string_view path, Object* from) = 0;
    virtual Object* Here() = 0;
    virtual void Problem(int line, const std::string& text) = 0;
};

struct Reading {
    JsonReader& in;
    FileReading* file = nullptr;  // none when a plain record is read
};

// How values of one type are read, written and copied; one for each type, not for each field.
struct ValueKind {
    void (*read)(void* value, Reading& from);
    void (*write)(const void* value, JsonWriter& to);
    void (*copy)(void* to, const void* from, Copying* copying);
};
template <class T>
const ValueKind& KindOf();

struct Field {
    std::string_view name;
    size_t offset;
    const ValueKind* kind;
    void* At(void* object) const { return static_cast<char*>(object) + offset; }
    const void* At(const void* object) const { return static_cast<const char*>(object) + offset; }
};

// A method that files and clips may call by name, with one plain value or none.
struct Method {
    std::string_view name;
    void (*call)(void* object, std::string_view argument);
};

struct Base {
    const Type* type;
    void* (*up)(void* object);  // from the class to this base
};

struct Type {
    std::string_view name;  // without namespaces
    std::string_view fullName;
    const std::type_info* info = nullptr;
    std::vector<Base> bases;
    std::vector<Field> fields;
    std::vector<Method> methods;
    void* (*make)() = nullptr;  // none for abstract classes
    void (*destroy)(void*) = nullptr;
    Component* (*makeComponent)() = nullptr;
    size_t component = 0;                           // where the Component lies in an object of this class
    Injectable* (*injectable)(void*) = nullptr;     // of classes with injected members
    uint32_t hooks = 0;                             // of components: which of the hooks that cost something the class has
    Paintable* (*paintable)(Component*) = nullptr;  // of components that a canvas draws
    Touchable* (*touchable)(Component*) = nullptr;  // of components that fingers can hit

    // Sets what the text names; every other field keeps its value. Unknown names are skipped in records and
    // reported in files.
    void Read(void* object, Reading& from) const;
    bool ReadField(void* object, std::string_view name, Reading& from) const;
    void Write(const void* object, JsonWriter& to) const;
    void WriteFields(const void* object, JsonWriter& to) const;
    void Copy(void* to, const void* from, Copying* copying) const;
    // False if the class has no such method.
    bool Call(void* object, std::string_view method, std::string_view argument = {}) const;
    bool Has(std::string_view method) const;
    bool Is(const Type& other) const;

    // Registered classes, by simple or full name; none if unknown.
    static const Type* Find(std::string_view name);
    static const std::vector<const Type*>& All();
};

template <class T>
struct Names;  // of an enumeration: static constexpr std::pair<std::string_view, T> list[]

template <class E>
std::string_view NameOf(E value) {
    for (const auto& [name, known] : Names<E>::list)
        if (known == value) return name;
    return "";
}
template <class E>
std::optional<E> ValueOf(std::string_view name) {
    for (const auto& [known, value] : Names<E>::list)
        if (known == name) return value;
    return std::nullopt;
}

// The whole record from text, defaults where the text is silent. Throws `JsonError` on broken text.
template <class T>
T FromJson(std::string_view text) {
    T value{};
    JsonReader in(text);
    Reading reading{in};
    KindOf<T>().read(&value, reading);
    return value;
}
template <class T>
void OverwriteFromJson(T& value, std::string_view text) {
    JsonReader in(text);
    Reading reading{in};
    KindOf<T>().read(&value, reading);
}
template <class T>
std::string ToJson(const T& value) {
    JsonWriter out;
    KindOf<T>().write(&value, out);
    return out.Take();
}

void RegisterType(const Type& type);

template <class... Classes>
struct Registered {
    Registered() { (RegisterType(TypeOf<Classes>()), ...); }
};

}  // namespace engine

#include "engine/type_kinds.h"
