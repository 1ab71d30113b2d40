/*
 * Changes lists of amounts and of attributes in place. For amounts, an entry is found and raised
 * or replaced, or appended if missing. For attributes, getters and setters go through ValueOrNew,
 * which finds the entry or adds it, so that even reading can lengthen the list; values are kept as
 * text and converted on the way out.
 */
#include "data/models/list_extensions.h"

#include "core/logging/core_logger.h"
#include "core/util/collection_extensions.h"

namespace framework {

void GameElementListExtensions::Increase(GameElements& list, const GameElementData& amount) {
    const auto found = std::ranges::find(list, amount);
    // Noted before push_back, which may move the list and make found useless for a later
    // comparison.
    const bool first = found == list.end();
    if (first) list.push_back(amount);
    else found->value += amount.value;
    // The log shows the amount added, not the new total: 10 raised by 5 logs 5.
    const std::string_view what = first ? "GameElementListExtensions - first" : "GameElementListExtensions";
    Log::Info("{} {}", StringLoggingExtensions::Colored(what, Colors::yellow), amount.value);
}

void GameElementListExtensions::Set(GameElements& list, const GameElementData& amount) {
    const auto found = std::ranges::find(list, amount);
    if (found == list.end()) list.push_back(amount);
    else found->value = amount.value;
}

int GameElementListExtensions::GetIndex(const GameElements& list, std::string_view key) {
    return EnumerableExtensions::FirstIndex(list, [&](const GameElementData& element) { return element.key == key; });
}

// The reference leads into the list and holds until the list grows or the entry goes. The type and
// the default matter just for a new entry.
static std::string& ValueOrNew(GenericProperties& properties, std::string_view id, PropertyType type, std::string_view otherwise) {
    if (GenericPropertyData* const property = FirstWith(properties, &GenericPropertyData::id, id)) return property->value;
    return properties.emplace_back(GenericPropertyData{std::string(id), type, std::string(otherwise)}).value;
}

bool GenericPropertyListExtensions::GetBoolProperty(GenericProperties& properties, std::string_view id) {
    // Only the exact text "true" counts, so the default "False" reads as false.
    return ValueOrNew(properties, id, PropertyType::Bool, "False") == "true";
}
float GenericPropertyListExtensions::GetIntProperty(GenericProperties& properties, std::string_view id) {
    // Text that is no number reads as 0 and stays in the list as it is.
    return StringExtensions::ToFloat(ValueOrNew(properties, id, PropertyType::Int, "0")).value_or(0);
}
float GenericPropertyListExtensions::GetFloatProperty(GenericProperties& properties, std::string_view id) {
    return StringExtensions::ToFloat(ValueOrNew(properties, id, PropertyType::Float, "0")).value_or(0);
}
std::string GenericPropertyListExtensions::GetStringProperty(GenericProperties& properties, std::string_view id) {
    return ValueOrNew(properties, id, PropertyType::String, "");
}
void GenericPropertyListExtensions::SetProperty(GenericProperties& properties, std::string_view id, bool value) {
    SetProperty(properties, id, PropertyType::Bool, value ? "true" : "false");
}
void GenericPropertyListExtensions::SetProperty(GenericProperties& properties, std::string_view id, PropertyType type, std::string_view value) {
    // Setting "2.5" on an entry of type Int leaves the type Int with the value "2.5". A missing
    // entry is created with the value already, and the assignment repeats it.
    ValueOrNew(properties, id, type, value) = value;
}

}  // namespace framework
