/*
 * Binds a shared service that reads single values by key from the framework's "connection"
 * configuration.
 */
#include "platform/services/configuration_service.h"

#include "kernel/app/framework_resources.h"
#include "kernel/context/main_context.h"

namespace framework {

namespace {
const BindingGroup binding{"BindServices", [](MainContext& context) { context.Singleton<ConfigurationService>().Shared(); }};
}

std::string ConfigurationService::GetConfigParam(std::string_view key) const {
    const DataElement::Pointer document = FrameworkResources::GetConfiguration("connection");
    // An absent key gives the constant Missing and no error, so callers must compare with it.
    return document->ContainsKey(key) ? TextOf(document->At(key)) : std::string(Missing);
}

}  // namespace framework
