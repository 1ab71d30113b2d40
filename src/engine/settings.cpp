#include <map>
#include <variant>

#include "engine/engine.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"

namespace engine {

namespace {
using Value = std::variant<int, float, std::string>;
std::map<std::string, Value, std::less<>> values;
bool changed = false;

std::string File() { return Files::DataFolder() + "/settings.json"; }

template <class T>
T Get(std::string_view key, T otherwise) {
    const auto found = values.find(key);
    const T* const value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}
template <class T>
void Put(std::string_view key, T value) {
    const auto found = values.find(key);
    if (found != values.end() && found->second == Value(value)) return;
    values.insert_or_assign(std::string(key), Value(std::move(value)));
    changed = true;
}
}  // namespace

// Whole numbers stand as numbers, others as {"float": 0.5}, so that each key keeps its kind.
void Settings::Open() {
    values.clear();
    changed = false;
    const auto text = Files::Read(File());
    if (!text) return;
    try {
        JsonReader in(*text);
        std::string_view key;
        for (in.BeginObject(); in.NextKey(key);) {
            const std::string name(key);
            switch (in.Peek()) {
                case JsonReader::Kind::Number: values[name] = static_cast<int>(in.Int()); break;
                case JsonReader::Kind::Text: values[name] = in.Text(); break;
                case JsonReader::Kind::Object:
                    for (in.BeginObject(); in.NextKey(key);) values[name] = in.Float();
                    break;
                default: in.Skip();
            }
        }
    } catch (const JsonError& error) {
        Log::Warning("the stored settings are broken at line {}: {}; what could be read is kept", error.line, error.what());
    }
}

bool Settings::Save() {
    if (!changed) return true;
    JsonWriter out;
    out.BeginObject();
    for (const auto& [key, value] : values) {
        out.Key(key);
        if (const int* whole = std::get_if<int>(&value)) out.Value(static_cast<int64_t>(*whole));
        else if (const std::string* text = std::get_if<std::string>(&value)) out.Value(std::string_view(*text));
        else {
            out.BeginObject();
            out.Key("float");
            out.Value(std::get<float>(value));
            out.EndObject();
        }
    }
    out.EndObject();
    if (!Files::Write(File(), out.Text())) return false;
    changed = false;
    return true;
}

int Settings::Int(std::string_view key, int otherwise) { return Get<int>(key, otherwise); }
float Settings::Float(std::string_view key, float otherwise) { return Get<float>(key, otherwise); }
std::string Settings::Text(std::string_view key, std::string_view otherwise) { return Get<std::string>(key, std::string(otherwise)); }
void Settings::Set(std::string_view key, int value) { Put(key, value); }
void Settings::Set(std::string_view key, float value) { Put(key, value); }
void Settings::Set(std::string_view key, std::string_view value) { Put(key, std::string(value)); }
bool Settings::Has(std::string_view key) { return values.contains(key); }

void Settings::Delete(std::string_view key) {
    const auto found = values.find(key);
    if (found == values.end()) return;
    values.erase(found);
    changed = true;
}

void Settings::DeleteAll() {
    changed = changed || !values.empty();
    values.clear();
}

}  // namespace engine
