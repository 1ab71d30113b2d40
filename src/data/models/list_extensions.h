// How amounts and attributes are found and changed in the lists that records carry.
#pragma once

#include "data/models/records.h"

namespace framework {

class GameElementListExtensions {
public:
    // To the entry of the same type and key, or as a new one.
    static void Increase(GameElements& list, const GameElementData& amount);
    static void Set(GameElements& list, const GameElementData& amount);
    // Of any type; -1 if there is none.
    static int GetIndex(const GameElements& list, std::string_view key);
    static int GetIndex(const GameElements& list, const GameElementData& element) { return GetIndex(list, element.key); }
};

// An attribute that is asked for and missing is added with its default.
class GenericPropertyListExtensions {
public:
    static bool GetBoolProperty(GenericProperties& properties, std::string_view id);
    static float GetIntProperty(GenericProperties& properties, std::string_view id);  // a fraction is kept
    static float GetFloatProperty(GenericProperties& properties, std::string_view id);
    static std::string GetStringProperty(GenericProperties& properties, std::string_view id);
    static std::string GetImageProperty(GenericProperties& properties, std::string_view id) { return GetStringProperty(properties, id); }
    static void SetProperty(GenericProperties& properties, std::string_view id, bool value);
    // One that is there keeps its type.
    static void SetProperty(GenericProperties& properties, std::string_view id, PropertyType type, std::string_view value);
};

}  // namespace framework
