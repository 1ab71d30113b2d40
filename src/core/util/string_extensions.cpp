#include "core/util/string_extensions.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <locale>
#include <stdexcept>

#include "engine/resources.h"
#include "engine/text.h"

namespace framework {

using namespace engine;

namespace {
const Registered<StringListAsset> registered;

bool IsInside(char byte) { return (static_cast<uint8_t>(byte) & 0xC0) == 0x80; }  // not the first byte of a character

template <class Number>
std::optional<Number> NumberOf(std::string_view text) {
    std::string digits(StringExtensions::Trimmed(text));
    if constexpr (std::is_floating_point_v<Number>) std::erase(digits, ',');
    const char* const begin = digits.c_str() + digits.starts_with('+');
    const char* const end = digits.c_str() + digits.size();
    Number number{};
    const auto [rest, error] = std::from_chars(begin, end, number);
    return error == std::errc() && rest == end ? std::optional(number) : std::nullopt;
}
}  // namespace

std::string_view StringExtensions::Trimmed(std::string_view text) {
    constexpr std::string_view spaces = " \t\r\n\v\f";
    text.remove_prefix(std::min(text.find_first_not_of(spaces), text.size()));
    return text.substr(0, text.find_last_not_of(spaces) + 1);
}

std::string StringExtensions::Lower(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}

std::optional<bool> StringExtensions::ToBool(std::string_view text) {
    const std::string word = Lower(Trimmed(text));
    return word == "true" ? std::optional(true) : word == "false" ? std::optional(false) : std::nullopt;
}
std::optional<int> StringExtensions::ToInt(std::string_view text) { return NumberOf<int>(text); }
std::optional<int64_t> StringExtensions::ToLong(std::string_view text) { return NumberOf<int64_t>(text); }
std::optional<float> StringExtensions::ToFloat(std::string_view text) { return NumberOf<float>(text); }
std::optional<double> StringExtensions::ToDouble(std::string_view text) { return NumberOf<double>(text); }

std::string StringExtensions::SSubstring(std::string_view text, int maxSize) {
    if (maxSize < 0) throw std::out_of_range("maxSize");
    int size = 0;
    for (size_t at = 0; at < text.size(); ++at) {
        if (IsInside(text[at])) continue;
        size += static_cast<uint8_t>(text[at]) >= 0xF0 ? 2 : 1;
        if (size > maxSize) return fmt::format("{0}{1}", text.substr(0, at), "... TRUNCATED");
    }
    return std::string(text);
}

std::string StringExtensions::KiloFormat(int number) {
    const auto value = static_cast<float>(number);
    if (number < 1000) return fmt::format("{}", number);
    if (number <= 9999) return fmt::format("{:.3f}K", value / 1e3f);
    if (number <= 999999) return fmt::format("{:.1f}K", value / 1e3f);
    if (number <= 9999999) return fmt::format("{:.3f}M", value / 1e6f);
    if (number <= 999999999) return fmt::format("{:.1f}M", value / 1e6f);
    return fmt::format("{:.3f}G", value / 1e9f);
}

std::string StringExtensions::KiloFormat(float number) { return KiloFormat(static_cast<int>(std::floor(number))); }

std::string StringExtensions::ToTitle(std::string_view text) {
    static const std::locale locale("C.UTF-8");
    const auto& kinds = std::use_facet<std::ctype<wchar_t>>(locale);
    std::u32string letters = ToLetters(text);
    bool inWord = false;
    for (char32_t& letter : letters) {
        const auto sign = static_cast<wchar_t>(letter);
        letter = static_cast<char32_t>(inWord ? kinds.tolower(sign) : kinds.toupper(sign));
        inWord = sign == L'\'' || kinds.is(std::ctype_base::alpha, sign);
    }
    return ToUtf8(letters);
}

std::string StringExtensions::ToByteArray(std::string_view text, Encoding encoding) {
    if (encoding == Encoding::UTF8) return std::string(text);
    std::string bytes;
    for (const char byte : text)
        if (!IsInside(byte)) bytes += static_cast<uint8_t>(byte) < 0x80 ? byte : '?';
    return bytes;
}

std::string StringLoggingExtensions::Colored(std::string_view message, Colors color) {
    static constexpr std::array<std::string_view, 21> names = {"aqua",  "black",  "blue",      "brown",  "cyan",    "darkblue", "fuchsia",
                                                               "green", "grey",   "lightblue", "lime",   "magenta", "maroon",   "navy",
                                                               "olive", "purple", "red",       "silver", "teal",    "white",    "yellow"};
    return Colored(message, names.at(static_cast<size_t>(color)));
}

std::shared_ptr<StringListAsset> StringListAsset::Load(std::string_view path) {
    auto found = DataResource::Load<StringListAsset>(path);
    if (found) found->path_ = path;
    return found;
}

}  // namespace framework
