// Flags and counters that stay on the device. A flag is the number 1 or 0; what holds another kind of value, or nothing,
// gives the caller's default.
#pragma once

#include <string>
#include <string_view>

#include "core/framework.h"
#include "engine/files.h"

namespace framework {

class RXPrefs {
public:
    static void SetValue(std::string_view key, int value) { Settings::Set(key, value); }
    static void SetValue(std::string_view key, bool value) { Settings::Set(key, value ? 1 : 0); }
    static void SetValue(std::string_view key, float value) { Settings::Set(key, value); }
    static void SetValue(std::string_view key, std::string_view value) { Settings::Set(key, value); }
    static void SetValue(std::string_view key, const char* value) { Settings::Set(key, value); }

    static int GetValue(std::string_view key, int otherwise) { return Settings::Int(key, otherwise); }
    static bool GetValue(std::string_view key, bool otherwise) { return Settings::Int(key, otherwise ? 1 : 0) == 1; }
    static float GetValue(std::string_view key, float otherwise) { return Settings::Float(key, otherwise); }
    static std::string GetValue(std::string_view key, std::string_view otherwise) { return Settings::Text(key, otherwise); }
    static std::string GetValue(std::string_view key, const char* otherwise) { return Settings::Text(key, otherwise); }

    static bool HasKey(std::string_view key) { return Settings::Has(key); }
    static void DeleteKey(std::string_view key) { Settings::Delete(key); }
    static void DeleteAll() { Settings::DeleteAll(); }
    // Changes are written by themselves at the end of the frame: only for who cannot wait so long.
    static void Save() {
        if (!Settings::Save()) Log::Info("the settings could not be written to {}", Files::DataFolder());
    }
};

}  // namespace framework
