// Where a server listens, and which game speaks to it.
#pragma once

#include <fmt/format.h>

#include <string>

#include "engine/fields.h"

namespace framework {

struct ServerAddress {
    std::string ip;
    int port = 0;
    static void Describe(auto& type) { FIELDS(type, ip, port); }
    std::string ToString() const { return fmt::format("{0}:{1}", ip, port); }
};

struct GameIdentity {
    std::string title;
    static void Describe(auto& type) { FIELDS(type, title); }
};

}  // namespace framework
