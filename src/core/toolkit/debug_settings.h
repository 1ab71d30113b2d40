// The group of settings for development, in the resource "debug/debug_settings". Modules that only tools need lie apart.
#pragma once

#include "core/toolkit/settings_group.h"

namespace framework {

// Declared ahead because the two classes need each other: the provider's base takes the settings
// as its argument, and the settings' base takes the provider.
class DebugSettings;
class DebugSettingsSingletonProvider : public SettingsGroupProvider<DebugSettings> {
public:
    std::string SingletonResourcePath() const override;
};

class DebugSettings : public SettingsGroup<DebugSettings, DebugSettingsSingletonProvider> {
public:
    static constexpr std::string_view RESOURCE_PATH = "debug/debug_settings";
    bool isEnabled = false;
    SettingsModules editorOnlyDatas;
    static void Describe(auto& type) {
        type.template Base<SettingsGroup>();
        FIELDS(type, isEnabled, editorOnlyDatas);
    }
    template <class T>
    std::shared_ptr<T> GetEditorData() {
        // The modules are put into a dictionary by name on the first request and looked up there
        // from then on. Modules added to `editorOnlyDatas` later are not found through it.
        if (!editorData_) editorData_ = SettingsUtil::ByName(editorOnlyDatas);
        // The cast gives null where the module under this name is of another type.
        return std::dynamic_pointer_cast<T>(DictionaryUtil::GetValue(*editorData_, NameOf<T>()));
    }

private:
    // Empty until the first `GetEditorData`. It is not among the described fields, as it can be
    // built from `editorOnlyDatas`.
    std::optional<Dictionary<std::string, std::shared_ptr<SettingsModule>>> editorData_;
};

template <class Data>
class ModuleDebugDataProvider : public SettingsModuleProvider<Data> {
public:
    ISettingsGroup* Group() const override { return DebugSettings::Instance().Get(); }
};
// Takes its group from the base but looks among the editor-only modules, not in the way
// `SettingsModuleProvider` would.
template <class Data>
class EditorOnlyDebugDataProvider : public ModuleDebugDataProvider<Data> {
protected:
    std::shared_ptr<Data> Find(ISettingsGroup& group) override {
        auto* const debug = dynamic_cast<DebugSettings*>(&group);
        // A group that is not the debug settings has no such modules, so the answer is null.
        return debug ? debug->GetEditorData<Data>() : nullptr;
    }
};

template <class Data, class Settings>
using ModuleDebugData = SettingsModuleOf<Data, ModuleDebugDataProvider<Data>, Settings>;
template <class Data, class Settings>
using EditorOnlyDebugData = SettingsModuleOf<Data, EditorOnlyDebugDataProvider<Data>, Settings>;

}  // namespace framework
