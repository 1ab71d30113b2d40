// What the document "connection" says of the servers. "N/A" for what it does not say.
#pragma once

#include "core/framework.h"
#include "engine/inject.h"

namespace framework {

class ConfigurationService : public Injectable {
public:
    static constexpr std::string_view Missing = "N/A";
    std::string GetConfigParam(std::string_view key) const;
    std::string GetServerUrl() const { return GetConfigParam("server"); }
};

}  // namespace framework
