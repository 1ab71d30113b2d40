#include "core/toolkit/settings_group.h"

#include "engine/files.h"

namespace framework {

std::shared_ptr<SettingsModule> SettingsModule::Load(std::string_view path) {
    auto found = DataResource::Load<SettingsModule>(path);
    if (found) found->path_ = path;
    return found;
}

Dictionary<std::string, std::shared_ptr<SettingsModule>> SettingsUtil::ByName(const SettingsModules& modules) {
    return DictionaryUtil::Create(modules, [](const auto& module) { return module ? SimpleName(typeid(*module)) : ""; });
}

void SettingsUtil::Log(engine::Log::Kind kind, std::string_view key, std::string_view message) {
    engine::Log::Write(kind, fmt::format("[NQ Settings] {}: {}", key, message));
}

std::string SettingsUtil::ReadAllText(const std::string& path) { return Files::Read(path).value_or(""); }

void SettingsUtil::Fill(ISettingsGroup& group, const std::string& path) {
    constexpr std::string_view key = "SettingsGroupProvider->ProvideSingleton";
    try {
        const std::string file = Files::ShippedPath(path);
        Log(engine::Log::Kind::Warning, key, "try to load from streaming path: " + file);
        const std::string text = ReadAllText(file);
        if (text.empty()) return;
        Log(engine::Log::Kind::Info, key, "override by json: " + text);
        OverrideFromJson(group, text);
    } catch (const std::exception& error) {
        Log(engine::Log::Kind::Warning, key, fmt::format("load failed from streaming path failed, exception: {0}", error.what()));
    }
}

void SettingsUtil::OverrideFromJson(ISettingsGroup& group, std::string_view json) {
    const auto say = [](engine::Log::Kind kind, const std::string& text) { Log(kind, "SettingsUtil->OverrideFromJson", text); };
    using enum engine::Log::Kind;
    if (json.empty()) return say(Warning, "NO override because empty json");
    JsonReader in(json);
    if (in.Peek() != JsonReader::Kind::Object) return say(Warning, "can NOT parse json: " + std::string(json));

    Dictionary<std::string, std::shared_ptr<SettingsModule>> modules;
    for (const auto& module : group.ModuleDatas())
        if (module) modules.Set(FullName(typeid(*module)), module);
    std::string_view key;
    for (in.BeginObject(); in.NextKey(key);) {
        const std::string name(key);
        const std::string data = in.Peek() == JsonReader::Kind::Text ? in.Text() : (in.Skip(), "");
        if (data.empty()) {
            say(Warning, "can NOT get module data json: " + name);
            continue;
        }
        const Type* const type = Type::Find(name);
        if (!type || !type->make || !type->Is(TypeOf<SettingsModule>())) throw std::invalid_argument("no settings module: " + name);
        if (!modules.ContainsKey(name)) {
            say(Info, "create module instance: " + name);
            modules.Set(name, DataResource::As<SettingsModule>(std::shared_ptr<void>(type->make(), type->destroy), *type));
            if (group.AddModule(*modules.TryGetValue(name))) say(Info, "module: " + name + ", added");
            else say(Warning, "module: " + name + ", exists");
        }
        JsonReader fields(data);
        Reading reading{fields};
        type->Read(dynamic_cast<void*>(modules.TryGetValue(name)->get()), reading);
    }
}

}  // namespace framework
