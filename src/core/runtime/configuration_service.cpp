/*
 * Answers lookups from the "connection" document that FrameworkResources merges and caches;
 * without such a document it gets the Null element, so no pointer is checked here.
 */
#include "core/runtime/configuration_service.h"

#include "core/context/main_context.h"
#include "core/runtime/framework_resources.h"

namespace framework {

namespace {
const BindingGroup binding{[](MainContext& context) { context.Share<ConfigurationService>(); }};
}

std::string ConfigurationService::GetConfigParam(std::string_view key) const {
    const DataElement::Pointer document = FrameworkResources::GetConfiguration("connection");
    return document->ContainsKey(key) ? TextOf(document->At(key)) : std::string(Missing);
}

}  // namespace framework
