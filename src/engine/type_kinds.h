// How the common kinds of values are read, written and copied. Part of type.h.
#pragma once

namespace engine {

// Copies described fields. References into the copied tree come to point into the copy.
class Copying {
public:
    template <class T>
    void Remember(Ref<T>* ref) {
        references_.push_back({ref, [](void* found, Copying& copying) { copying.Turn(*static_cast<Ref<T>*>(found)); }});
    }
    void TurnReferences() {
        for (const Reference& reference : references_) reference.turn(reference.ref, *this);
    }

private:
    struct Reference {
        void* ref;
        void (*turn)(void* ref, Copying& copying);
    };
    template <class T>
    void Turn(Ref<T>& ref);

    std::vector<Reference> references_;
};

template <class T>
struct Describer {
    using Self = T;
    Type& type;

    template <class B>
    Describer& Base() {
        type.bases.push_back({&TypeOf<B>(), [](void* object) -> void* { return static_cast<B*>(static_cast<T*>(object)); }});
        return *this;
    }
    template <class Owner, class Member>
    Describer& Field(std::string_view name, Member Owner::*member) {
        constexpr uintptr_t somewhere = 1 << 20;
        const auto* const object = reinterpret_cast<T*>(somewhere);
        const auto place = reinterpret_cast<uintptr_t>(&(object->*member));
        type.fields.push_back({name, place - somewhere, &KindOf<Member>()});
        return *this;
    }
    template <auto Called>
    Describer& Method(std::string_view name) {
        type.methods.push_back({name, &CallByName<Called>});
        return *this;
    }

private:
    template <auto Called>
    static void CallByName(void* object, std::string_view argument) {
        Run(static_cast<T*>(object), Called, argument);
    }
    template <class Result, class Owner>
    static void Run(T* object, Result (Owner::*method)(), std::string_view) {
        (object->*method)();
    }
    template <class Result, class Owner, class Value>
    static void Run(T* object, Result (Owner::*method)(Value), std::string_view argument) {
        std::decay_t<Value> value{};
        if constexpr (std::is_same_v<std::decay_t<Value>, std::string>) value = std::string(argument);
        else if constexpr (std::is_same_v<std::decay_t<Value>, std::string_view>) value = argument;
        else if (!argument.empty()) {
            JsonReader in(argument);
            Reading reading{in};
            KindOf<std::decay_t<Value>>().read(&value, reading);
        }
        (object->*method)(value);
    }
};

namespace detail {

template <class T>
concept Described = requires(Describer<T>& type) {
    T::Describe(type);
};
template <class T>
concept Named = requires {
    Names<T>::list;
};
// Resources are held by shared pointers to classes that know how to find themselves by path.
template <class T>
concept Resource = requires(std::string_view path) {
    { T::Load(path) } -> std::convertible_to<std::shared_ptr<T>>;
    { std::declval<const T&>().Path() } -> std::convertible_to<std::string_view>;
};

void SkipAndReport(Reading& from, const std::string& text);
void ReadRef(Reading& from, void* ref, void (*setObject)(void* ref, Object*), bool (*setComponent)(void* ref, Object*, std::string_view));

template <class T>
struct ValueRules;  // the built-in kinds

template <class T>
requires std::is_arithmetic_v<T>
struct ValueRules<T> {
    static void Read(T& value, Reading& from) {
        if constexpr (std::is_same_v<T, bool>) {
            if (from.in.Peek() == JsonReader::Kind::Number) value = from.in.Int() != 0;
            else value = from.in.Bool();
        } else if constexpr (std::is_floating_point_v<T>) value = static_cast<T>(from.in.Number());
        else if constexpr (std::is_same_v<T, uint64_t>) value = from.in.Unsigned();
        else value = static_cast<T>(from.in.Int());
    }
    static void Write(const T& value, JsonWriter& to) {
        if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>) to.Value(value);
        else if constexpr (std::is_unsigned_v<T>) to.Value(static_cast<uint64_t>(value));
        else to.Value(static_cast<int64_t>(value));
    }
};

template <class T>
requires std::is_enum_v<T>
struct ValueRules<T> {
    static void Read(T& value, Reading& from) {
        if (from.in.Peek() == JsonReader::Kind::Text) {
            if constexpr (Named<T>) {
                const std::string name = from.in.Text();
                if (const auto known = ValueOf<T>(name)) value = *known;
                else from.in.Fail("\"" + name + "\" is no " + std::string(NameOf<T>()));
            } else from.in.Fail(std::string(NameOf<T>()) + " is written as a number");
        } else value = static_cast<T>(from.in.Int());
    }
    static void Write(const T& value, JsonWriter& to) { to.Value(static_cast<int64_t>(value)); }
};

template <>
struct ValueRules<std::string> {
    static void Read(std::string& value, Reading& from) {
        if (from.in.Null()) value.clear();
        else from.in.Text(value);
    }
    static void Write(const std::string& value, JsonWriter& to) { to.Value(std::string_view(value)); }
};

template <class T>
struct ValueRules<std::optional<T>> {
    static void Read(std::optional<T>& value, Reading& from) {
        if (from.in.Null()) value.reset();
        else KindOf<T>().read(&value.emplace(), from);
    }
    static void Write(const std::optional<T>& value, JsonWriter& to) {
        if (value) KindOf<T>().write(&*value, to);
        else to.Null();
    }
};

template <class T>
struct ValueRules<std::vector<T>> {
    static void Read(std::vector<T>& value, Reading& from) {
        value.clear();
        if (from.in.Null()) return;
        const size_t awaited = from.file ? from.file->Awaited() : 0;
        std::deque<T> items;
        for (from.in.BeginArray(); from.in.NextItem();) KindOf<T>().read(&items.emplace_back(), from);
        if (!from.file || from.file->Awaited() == awaited) return Take(value, items);
        // References are looked for when the whole file is read: until then the items must not move.
        from.file->Later([&value, kept = std::make_shared<std::deque<T>>(std::move(items))] { Take(value, *kept); }, from.in.Line());
    }
    static void Take(std::vector<T>& value, std::deque<T>& items) {
        value.assign(std::make_move_iterator(items.begin()), std::make_move_iterator(items.end()));
    }
    static void Write(const std::vector<T>& value, JsonWriter& to) {
        to.BeginArray();
        for (const T& item : value) KindOf<T>().write(&item, to);
        to.EndArray();
    }
    static void Copy(std::vector<T>& to, const std::vector<T>& from, Copying* copying) {
        to.resize(from.size());
        for (size_t i = 0; i < from.size(); ++i) {
            if constexpr (std::is_same_v<T, bool>) to[i] = from[i];
            else KindOf<T>().copy(&to[i], &from[i], copying);
        }
    }
};

template <class Map>
struct MapRules {
    static void Read(Map& value, Reading& from) {
        value.clear();
        if (from.in.Null()) return;
        std::string_view key;
        for (from.in.BeginObject(); from.in.NextKey(key);) {
            const std::string name(key);
            KindOf<typename Map::mapped_type>().read(&value[name], from);
        }
    }
    static void Write(const Map& value, JsonWriter& to) {
        to.BeginObject();
        for (const auto& [key, item] : value) {
            to.Key(key);
            KindOf<typename Map::mapped_type>().write(&item, to);
        }
        to.EndObject();
    }
};
template <class T>
struct ValueRules<std::map<std::string, T>> : MapRules<std::map<std::string, T>> {};
template <class T>
struct ValueRules<std::unordered_map<std::string, T>> : MapRules<std::unordered_map<std::string, T>> {};

template <int Size, class V>
struct VectorRules {
    static void Read(V& value, Reading& from) {
        if (from.in.Peek() == JsonReader::Kind::Number) {  // one number for all axes
            value = V(from.in.Float());
            return;
        }
        int i = 0;
        for (from.in.BeginArray(); from.in.NextItem(); ++i) {
            const float number = from.in.Float();
            if (i >= Size) from.in.Fail("too many numbers");
            value[i] = number;
        }
    }
    static void Write(const V& value, JsonWriter& to) {
        to.BeginArray();
        for (int i = 0; i < Size; ++i) to.Value(value[i]);
        to.EndArray();
    }
};
template <>
struct ValueRules<Vector2> : VectorRules<2, Vector2> {};
template <>
struct ValueRules<Vector3> : VectorRules<3, Vector3> {};
template <>
struct ValueRules<Vector4> : VectorRules<4, Vector4> {};

template <>
struct ValueRules<Rect> {  // left, bottom, width, height
    static void Read(Rect& value, Reading& from) {
        Vector4 numbers(value.position, value.size);
        VectorRules<4, Vector4>::Read(numbers, from);
        value = {{numbers.x, numbers.y}, {numbers.z, numbers.w}};
    }
    static void Write(const Rect& value, JsonWriter& to) { VectorRules<4, Vector4>::Write(Vector4(value.position, value.size), to); }
};

template <>
struct ValueRules<Color> {  // "#rrggbbaa", a name, or three or four numbers
    static void Read(Color& value, Reading& from);
    static void Write(const Color& value, JsonWriter& to);
};

template <class T>
struct ValueRules<Ref<T>> {
    static void Read(Ref<T>& value, Reading& from) {
        ReadRef(
            from, &value,
            [](void* ref, Object* object) {
                if constexpr (std::is_same_v<T, Object>) *static_cast<Ref<T>*>(ref) = object;
                else static_cast<void>(ref), static_cast<void>(object);
            },
            std::is_same_v<T, Object> ? nullptr : &SetComponent);
    }
    static bool SetComponent(void* ref, Object* object, std::string_view label);
    static void Write(const Ref<T>&, JsonWriter& to) { to.Null(); }
    static void Copy(Ref<T>& to, const Ref<T>& from, Copying* copying) {
        to = from;
        if (copying && from) copying->Remember(&to);
    }
};

template <Resource T>
struct ValueRules<std::shared_ptr<T>> {
    static void Read(std::shared_ptr<T>& value, Reading& from) {
        value.reset();
        if (from.in.Null()) return;
        const std::string path = from.in.Text();
        if (path.empty()) return;
        value = T::Load(path);
        if (!value) from.in.Fail("no " + std::string(NameOf<T>()) + " \"" + path + "\"");
    }
    static void Write(const std::shared_ptr<T>& value, JsonWriter& to) {
        if (value) to.Value(std::string_view(value->Path()));
        else to.Null();
    }
};

template <Described T>
struct ValueRules<T> {
    static void Read(T& value, Reading& from) {
        if (!from.in.Null()) TypeOf<T>().Read(&value, from);
    }
    static void Write(const T& value, JsonWriter& to) { TypeOf<T>().Write(&value, to); }
    static void Copy(T& to, const T& from, Copying* copying) {
        if constexpr (std::is_copy_assignable_v<T>) to = from;  // also what is not described
        TypeOf<T>().Copy(&to, &from, copying);
    }
};

template <class T, class Rules = ValueRules<T>>
constexpr ValueKind MakeKind() {
    ValueKind kind{};
    kind.read = [](void* value, Reading& from) { Rules::Read(*static_cast<T*>(value), from); };
    kind.write = [](const void* value, JsonWriter& to) { Rules::Write(*static_cast<const T*>(value), to); };
    kind.copy = [](void* to, const void* from, [[maybe_unused]] Copying* copying) {
        if constexpr (requires(T & a, const T& b) { Rules::Copy(a, b, copying); })
            Rules::Copy(*static_cast<T*>(to), *static_cast<const T*>(from), copying);
        else *static_cast<T*>(to) = *static_cast<const T*>(from);
    };
    return kind;
}

}  // namespace detail

template <class T>
const ValueKind& KindOf() {
    static constexpr ValueKind kind = detail::MakeKind<T>();
    return kind;
}

template <class T>
struct ComponentParts;  // defined with Component

template <class T>
const Type& TypeOf() {
    static const Type type = [] {
        Type described;
        described.info = &typeid(T);
        described.name = SimpleName(typeid(T));
        described.fullName = FullName(typeid(T));
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) described.make = []() -> void* { return new T(); };
        if constexpr (std::is_destructible_v<T>) described.destroy = [](void* object) { delete static_cast<T*>(object); };
        if constexpr (std::is_base_of_v<Injectable, T>) described.injectable = [](void* object) -> Injectable* { return static_cast<T*>(object); };
        if constexpr (std::is_base_of_v<Component, T>) ComponentParts<T>::Fill(described);
        if constexpr (detail::Described<T>) {
            Describer<T> describer{described};
            T::Describe(describer);
        }
        return described;
    }();
    return type;
}

}  // namespace engine
