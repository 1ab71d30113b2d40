// How bytes and texts travel in addresses and records.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace framework {

class Base64 {
public:
    static std::string Encode(std::string_view bytes);
    static std::optional<std::string> Decode(std::string_view text);  // none if it is no such text
};

class Url {
public:
    // As forms send it: a blank becomes "+", everything else that has a meaning in an address %XX.
    static std::string Escape(std::string_view text);
    // For ids, numbers and times, which stand in addresses as they are: only what they never hold is escaped.
    static std::string Plain(std::string_view text);
};

}  // namespace framework
