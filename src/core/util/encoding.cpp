#include "core/util/encoding.h"

#include <fmt/format.h>

#include <cstdint>

namespace framework {

static constexpr std::string_view Signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string Base64::Encode(std::string_view bytes) {
    std::string text;
    for (size_t at = 0; at < bytes.size(); at += 3) {
        const std::string_view group = bytes.substr(at, 3);
        uint32_t bits = 0;
        for (size_t i = 0; i < 3; ++i) bits = bits << 8 | (i < group.size() ? static_cast<uint8_t>(group[i]) : 0);
        for (size_t i = 0; i < 4; ++i) text += i <= group.size() ? Signs[bits >> (18 - 6 * i) & 63] : '=';
    }
    return text;
}

std::optional<std::string> Base64::Decode(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    while (text.ends_with('=')) text.remove_suffix(1);
    std::string bytes;
    uint32_t bits = 0;
    int count = 0;
    for (const char sign : text) {
        const size_t value = Signs.find(sign);
        if (value == std::string_view::npos) return std::nullopt;
        bits = bits << 6 | static_cast<uint32_t>(value);
        count += 6;
        if (count >= 8) bytes += static_cast<char>(bits >> (count -= 8));
    }
    return bytes;
}

static std::string Escaped(std::string_view text, std::string_view kept) {
    std::string escaped;
    for (const char c : text) {
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || kept.find(c) != std::string_view::npos;
        if (plain) escaped += c;
        else escaped += fmt::format("%{:02X}", static_cast<uint8_t>(c));
    }
    return escaped;
}

std::string Url::Escape(std::string_view text) {
    std::string escaped = Escaped(text, "-_. ");
    for (char& c : escaped)
        if (c == ' ') c = '+';
    return escaped;
}

std::string Url::Plain(std::string_view text) { return Escaped(text, "-_.~:,"); }

}  // namespace framework
