// Texts: for log lines, for counts on small badges, and small text records that are set in files.
#pragma once

#include <fmt/format.h>

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/type.h"

namespace framework {

// How a value reads in a log line: what it says of itself, else its plain value. Lists read [1,2,3].
template <class T>
std::string TextOf(const T& value) {
    if constexpr (requires { value.ToString(); }) return std::string(value.ToString());
    else if constexpr (requires { value->ToString(); }) return value ? std::string(value->ToString()) : std::string();
    else if constexpr (std::is_same_v<T, bool>) return value ? "True" : "False";
    else if constexpr (std::is_enum_v<T>) return std::string(engine::NameOf(value));
    else if constexpr (std::is_convertible_v<const T&, std::string_view> || !requires { std::begin(value); }) return fmt::format("{}", value);
    else {
        std::string text;
        for (const auto& item : value) text += (text.empty() ? "[" : ",") + TextOf(item);
        return (text.empty() ? "[" : text) + "]";
    }
}
template <class... Values>  // in a text of many values, each as `TextOf` reads it
std::string FormatText(fmt::format_string<std::conditional_t<true, std::string, Values>...> format, const Values&... values) {
    return fmt::format(format, TextOf(values)...);
}

class StringExtensions {
public:
    static bool IsNullOrEmpty(std::string_view text) { return text.empty(); }
    static std::string_view Trimmed(std::string_view text);  // without the spaces and line ends around it
    static std::string Lower(std::string_view text);         // small letters for the Latin capitals
    // At most so many characters, then "... TRUNCATED". They count 16 bits each, as in what servers send: rare signs are two.
    static std::string SSubstring(std::string_view text, int maxSize);
    // What the whole text says, with spaces around it or not, in whatever country the device stands.
    static std::optional<bool> ToBool(std::string_view text);  // true or false, in any case of letters
    static std::optional<int> ToInt(std::string_view text);
    static std::optional<int64_t> ToLong(std::string_view text);
    static std::optional<float> ToFloat(std::string_view text);  // also 1,000.5
    static std::optional<double> ToDouble(std::string_view text);
    // 999, 1.500K, 12.3K, 2.500M
    static std::string KiloFormat(int number);
    static std::string KiloFormat(float number);
    // the best dance -> The Best Dance
    static std::string ToTitle(std::string_view text);
    // In ASCII every other character becomes "?".
    enum class Encoding { ASCII, UTF8 };
    static constexpr Encoding DefaultEncoding = Encoding::ASCII;
    static std::string ToByteArray(std::string_view text, Encoding encoding = DefaultEncoding);
};

enum class Colors {
    aqua,
    black,
    blue,
    brown,
    cyan,
    darkblue,
    fuchsia,
    green,
    grey,
    lightblue,
    lime,
    magenta,
    maroon,
    navy,
    olive,
    purple,
    red,
    silver,
    teal,
    white,
    yellow
};

// Marks for lines that are read in a viewer with colours.
class StringLoggingExtensions {
public:
    static std::string Colored(std::string_view message, Colors color);
    static std::string Colored(std::string_view message, std::string_view code) { return fmt::format("<color={0}>{1}</color>", code, message); }
    static std::string Sized(std::string_view message, int size) { return fmt::format("<size={0}>{1}</size>", size, message); }
    static std::string Bold(std::string_view message) { return fmt::format("<b>{0}</b>", message); }
    static std::string Italics(std::string_view message) { return fmt::format("<i>{0}</i>", message); }
};

struct StringPair {
    std::string First, Second;
    static void Describe(auto& type) { FIELDS(type, First, Second); }
};

// A list of names in a file of its own, NAME.data.json.
class StringListAsset {
public:
    std::vector<std::string> strings;
    static void Describe(auto& type) { FIELDS(type, strings); }
    static std::shared_ptr<StringListAsset> Load(std::string_view path);
    const std::string& Path() const { return path_; }

private:
    std::string path_;
};

}  // namespace framework
