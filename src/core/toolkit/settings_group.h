// Settings in groups: a group is a resource that lists modules, each of which holds one object of settings in a file of its
// own. When a group has no resource, it is made empty and filled from a shipped file of the same name.
//
//     struct PluginSettings { bool addSnippet = false; static void Describe(auto& type) {...} };
//     class PluginData : public ModuleDebugData<PluginData, PluginSettings> {};
//     if (const PluginSettings* settings = PluginData::SettingsInstance()) ...
#pragma once

#include "core/containers/dictionaries.h"
#include "core/runtime/singletons.h"

namespace framework {

// One object of settings; its class says which. `{"class": "PluginData", "settings": {...}}`
class SettingsModule : public Tracked {
public:
    static void Describe(auto&) {}
    static std::shared_ptr<SettingsModule> Load(std::string_view path);
    const std::string& Path() const { return path_; }

private:
    std::string path_;
};
using SettingsModules = std::vector<std::shared_ptr<SettingsModule>>;

class DictionaryUtil {
public:
    // The first of two values with the same key stays; values without a key are left out.
    template <class Value, class KeyOf>
    static Dictionary<std::string, Value> Create(const std::vector<Value>& values, KeyOf keyOf) {
        Dictionary<std::string, Value> dictionary;
        for (const Value& value : values)
            if (const std::string key(keyOf(value)); !key.empty()) dictionary.AddIfMissing(key, value);
        return dictionary;
    }
    template <class K, class V>
    static V GetValue(const Dictionary<K, V>& dictionary, typename Dictionary<K, V>::Key key) {
        const V* const found = dictionary.TryGetValue(key);
        return found ? *found : V();
    }
};

class ISettingsGroup {
public:
    virtual ~ISettingsGroup() = default;
    virtual const SettingsModules& ModuleDatas() const = 0;
    // By the class's own name, without namespaces.
    virtual std::shared_ptr<SettingsModule> GetModule(std::string_view className) = 0;
    template <class T>
    std::shared_ptr<T> GetModule() {
        return std::dynamic_pointer_cast<T>(GetModule(NameOf<T>()));
    }
    virtual bool AddModule(const std::shared_ptr<SettingsModule>& module) = 0;  // false if there is one of this name
};

class SettingsUtil {
public:
    // {"framework::PluginData": "{\"settings\": {\"addSnippet\": true}}"}: modules that are missing are made, fields that the
    // text does not name keep their values. Throws if a key names no module.
    static void OverrideFromJson(ISettingsGroup& group, std::string_view json);
    static std::string ReadAllText(const std::string& path);  // "" if there is no such file
    static void Log(engine::Log::Kind kind, std::string_view key, std::string_view message);
    // What the shipped file of that path says; every failure is a warning.
    static void Fill(ISettingsGroup& group, const std::string& path);

    static Dictionary<std::string, std::shared_ptr<SettingsModule>> ByName(const SettingsModules& modules);
};

template <class T, class Provider>
class SettingsGroup : public ScriptableSingleton<T, Provider>, public ISettingsGroup {
public:
    SettingsModules moduleDatas;
    static void Describe(auto& type) { FIELDS(type, moduleDatas); }

    const SettingsModules& ModuleDatas() const override { return moduleDatas; }
    using ISettingsGroup::GetModule;
    std::shared_ptr<SettingsModule> GetModule(std::string_view className) override { return DictionaryUtil::GetValue(Known(), className); }
    bool AddModule(const std::shared_ptr<SettingsModule>& module) override {
        if (!Known().AddIfMissing(SimpleName(typeid(*module)), module)) return false;
        moduleDatas.push_back(module);
        return true;
    }

private:
    Dictionary<std::string, std::shared_ptr<SettingsModule>>& Known() {
        if (!known_) known_ = SettingsUtil::ByName(moduleDatas);
        return *known_;
    }
    std::optional<Dictionary<std::string, std::shared_ptr<SettingsModule>>> known_;
};

template <class Group>
class SettingsGroupProvider : public ScriptableSingletonProvider<Group> {
public:
    virtual std::string SingletonResourcePath() const = 0;
    Provided<Group> ProvideSingleton() override {
        const std::string path = SingletonResourcePath();
        if (auto found = DataResource::Load<Group>(path)) return found;
        SettingsUtil::Log(Log::Kind::Warning, "SettingsGroupProvider->ProvideSingleton",
                          "can NOT load from resource path: " + path + ", provide default");
        Provided<Group> made = ScriptableSingletonProvider<Group>::ProvideSingleton();
        SettingsUtil::Fill(*made.instance, path + ".json");
        return made;
    }
};

// A module that is found in its group.
template <class Data, class Provider, class Settings>
class SettingsModuleOf : public SettingsModule {
public:
    Settings settings;
    static void Describe(auto& type) {
        type.template Base<SettingsModule>();
        FIELDS(type, settings);
    }
    // None as long as the group has no such module.
    static Settings* SettingsInstance() {
        const Ref<Data> module = SingletonUtil::Create<Data, Provider>();
        return module ? &module->settings : nullptr;
    }
};

template <class Module>
class SettingsModuleProvider : public ISingletonProvider<Module> {
public:
    virtual ISettingsGroup* Group() const = 0;
    Provided<Module> ProvideSingleton() override {
        ISettingsGroup* const group = Group();
        return group ? Find(*group) : nullptr;
    }

protected:
    virtual std::shared_ptr<Module> Find(ISettingsGroup& group) { return group.GetModule<Module>(); }
};

}  // namespace framework
