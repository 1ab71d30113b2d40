#include "engine/type.h"

#include <cxxabi.h>
#include <fmt/core.h>

#include <cstdlib>

#include "engine/object.h"

namespace engine {

namespace {

struct ReadableName {
    std::string full;
    std::string_view simple;
};

const ReadableName& Readable(const std::type_info& type) {
    static std::unordered_map<const std::type_info*, std::unique_ptr<ReadableName>> names;
    auto& name = names[&type];
    if (!name) {
        name = std::make_unique<ReadableName>();
        int status = 0;
        char* const text = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
        name->full = text ? text : type.name();
        std::free(text);
        const size_t end = std::min(name->full.find('<'), name->full.size());
        const size_t colon = name->full.rfind("::", end);
        name->simple = std::string_view(name->full).substr(colon == std::string::npos ? 0 : colon + 2);
    }
    return *name;
}

std::vector<const Type*>& Registry() {
    static std::vector<const Type*> all;
    return all;
}
std::unordered_map<std::string_view, const Type*>& ByName() {
    static std::unordered_map<std::string_view, const Type*> byName;
    return byName;
}

}  // namespace

std::string_view FullName(const std::type_info& type) { return Readable(type).full; }
std::string_view SimpleName(const std::type_info& type) { return Readable(type).simple; }

void RegisterType(const Type& type) {
    Registry().push_back(&type);
    ByName().emplace(type.name, &type);
    ByName()[type.fullName] = &type;
}

const Type* Type::Find(std::string_view name) {
    const auto found = ByName().find(name);
    return found == ByName().end() ? nullptr : found->second;
}

const std::vector<const Type*>& Type::All() { return Registry(); }

bool Type::Is(const Type& other) const {
    if (this == &other) return true;
    for (const Base& base : bases)
        if (base.type->Is(other)) return true;
    return false;
}

bool Type::ReadField(void* object, std::string_view name, Reading& from) const {
    for (const engine::Field& field : fields)
        if (field.name == name) {
            field.kind->read(field.At(object), from);
            return true;
        }
    for (const Base& base : bases)
        if (base.type->ReadField(base.up(object), name, from)) return true;
    return false;
}

void Type::Read(void* object, Reading& from) const {
    std::string_view key;
    size_t next = 0;  // records are mostly written in the order of their fields
    for (from.in.BeginObject(); from.in.NextKey(key);) {
        if (next < fields.size() && fields[next].name == key) {
            const engine::Field& field = fields[next++];
            field.kind->read(field.At(object), from);
            continue;
        }
        const size_t value = from.in.Position();
        const std::string name(key);
        bool known = false;
        for (size_t i = 0; i < fields.size() && !known; ++i)
            if (fields[i].name == name) {
                fields[i].kind->read(fields[i].At(object), from);
                next = i + 1;
                known = true;
            }
        for (size_t i = 0; i < bases.size() && !known; ++i) known = bases[i].type->ReadField(bases[i].up(object), name, from);
        if (known) continue;
        if (from.file) from.file->Problem(from.in.LineAt(value), fmt::format("{} has no field \"{}\"", this->name, name));
        from.in.Skip();
    }
}

void Type::WriteFields(const void* object, JsonWriter& to) const {
    for (const Base& base : bases) base.type->WriteFields(base.up(const_cast<void*>(object)), to);
    for (const engine::Field& field : fields) {
        to.Key(field.name);
        field.kind->write(field.At(object), to);
    }
}

void Type::Write(const void* object, JsonWriter& to) const {
    to.BeginObject();
    WriteFields(object, to);
    to.EndObject();
}

void Type::Copy(void* to, const void* from, Copying* copying) const {
    for (const Base& base : bases) base.type->Copy(base.up(to), base.up(const_cast<void*>(from)), copying);
    for (const engine::Field& field : fields) field.kind->copy(field.At(to), field.At(from), copying);
}

bool Type::Call(void* object, std::string_view method, std::string_view argument) const {
    for (const engine::Method& known : methods)
        if (known.name == method) {
            known.call(object, argument);
            return true;
        }
    for (const Base& base : bases)
        if (base.type->Call(base.up(object), method, argument)) return true;
    return false;
}

bool Type::Has(std::string_view method) const {
    for (const engine::Method& known : methods)
        if (known.name == method) return true;
    for (const Base& base : bases)
        if (base.type->Has(method)) return true;
    return false;
}

namespace detail {

// "Panel/Title" is an object; "Panel/Title:Label" says which of its components is meant. Paths start at the object
// that carries the field, or with "/" at the top of the file; "." is the object itself.
void ReadRef(Reading& from, void* ref, void (*setObject)(void*, Object*), bool (*setComponent)(void*, Object*, std::string_view)) {
    if (from.in.Null()) return;
    if (!from.file) from.in.Fail("a reference to an object outside of a scene");
    const int line = from.in.Line();
    const std::string text = from.in.Text();
    if (text.empty()) return;
    FileReading* const file = from.file;
    Object* const here = file->Here();
    file->Later(
        [=] {
            const size_t colon = text.find(':');
            Object* const object = file->ObjectAt(text.substr(0, colon), here);
            if (!object) file->Problem(line, fmt::format("no object \"{}\"", text.substr(0, colon)));
            else if (!setComponent) setObject(ref, object);
            else if (!setComponent(ref, object, colon == std::string::npos ? std::string_view() : std::string_view(text).substr(colon + 1)))
                file->Problem(line, fmt::format("\"{}\" has no component of the wanted class", text));
        },
        line);
}

void ValueRules<Color>::Read(Color& value, Reading& from) {
    if (from.in.Peek() == JsonReader::Kind::Text) {
        const std::string text = from.in.Text();
        if (!Color::Parse(text, value)) from.in.Fail("\"" + text + "\" is no color");
        return;
    }
    Vector4 numbers(0, 0, 0, 1);
    VectorRules<4, Vector4>::Read(numbers, from);
    value = {numbers.x, numbers.y, numbers.z, numbers.w};
}

void ValueRules<Color>::Write(const Color& value, JsonWriter& to) { VectorRules<4, Vector4>::Write({value.r, value.g, value.b, value.a}, to); }

}  // namespace detail

}  // namespace engine
