// Categories, things to collect and texts that come with the database.
#pragma once

#include "data/models/settings_state.h"

namespace framework {

struct CategoryConfigData {
    std::string id, name;
    GameElements restrictions;
    Assets assets;
    GenericProperties properties;
    int index = 0;
    static void Describe(auto& type) { FIELDS(type, id, name, restrictions, assets, properties, index); }
    static std::string GetTableName() { return "category_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const {
        return FormatText("CategoryConfigData: Id: {0}, Name: {1}, \n\tIndex: {2}\n\tRestrictions: {3},\n\tAssets: {4},\n\tProperties: {5}", id, name,
                          index, restrictions, assets, properties);
    }
};

class CategoryConfigModel : public ConfigModel<CategoryConfigData> {
public:
    std::string GetName(std::string_view id) const { return Row(id).name; }
    int GetIndex(std::string_view id) const { return Row(id).index; }
    GameElements GetRestrictions(std::string_view id) const { return Row(id).restrictions; }
    Assets GetAssets(std::string_view id) const { return Row(id).assets; }
    std::vector<CategoryConfigData> GetAllCategories() const { return InOrder(); }
};

struct CollectibleConfigData {
    std::string id, name;
    Assets assets;
    GenericProperties properties;
    static void Describe(auto& type) { FIELDS(type, id, name, assets, properties); }
    static std::string GetTableName() { return "collectible_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const {
        return FormatText("CollectibleConfigData: Id:{0}, Name: {1}, Assets: {2}, Properties:{3}", id, name, assets, properties);
    }
};

class CollectibleConfigModel : public ConfigModel<CollectibleConfigData> {
public:
    std::string GetName(std::string_view id) const { return Row(id).name; }
    Assets GetAssets(std::string_view id) const { return Row(id).assets; }
    GenericProperties GetProperies(std::string_view id) const { return Row(id).properties; }
    std::vector<CollectibleConfigData> GetAllCollectible() const {
        std::vector<CollectibleConfigData> all = configs_;
        std::ranges::stable_sort(all, {}, &CollectibleConfigData::id);
        return all;
    }
};

struct TextConfigData {
    std::string id, key, value, lang;
    static void Describe(auto& type) { FIELDS(type, id, key, value, lang); }
    static std::string GetTableName() { return "text_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const { return fmt::format("TextConfigData: Id:{0}, Key: {1}, Value: {2}, Lang:{3}", id, key, value, lang); }
};

class TextConfigModel : public ConfigModel<TextConfigData> {
public:
    // In the player's language; empty if there is none.
    std::string GetText(std::string_view key) const {
        for (const TextConfigData& text : configs_)
            if (text.key == key && text.lang == settingsStateModel_->Language()) return text.value;
        return "";
    }

private:
    Inject<SettingsStateModel> settingsStateModel_{this};
};

}  // namespace framework
