/*
 * Builds a configuration from the texts found in the four folders and keeps the result for the
 * run, so later calls share one document and skip the parsing.
 */
#include "core/runtime/framework_resources.h"

#include <map>

#include "engine/device.h"
#include "engine/resources.h"

namespace framework {

static PerRun<std::map<std::string, DataElement::Pointer>> configurations;

std::array<std::string, 4> FrameworkResources::Folders() {
    const std::string framework = "Framework", platform = Device::Platform() + "/";
    return {platform + "Local" + framework, "Local" + framework, platform + framework, framework};
}

DataElement::Pointer FrameworkResources::GetConfiguration(const std::string& id) {
    // An empty id means "Config/gameConfig".
    const std::string key = "Config/" + (id.empty() ? "gameConfig" : id);
    if (const auto found = configurations->find(key); found != configurations->end()) return found->second;
    DataElement::Pointer document;
    for (const auto& text : LoadCascading<TextResource>(key)) {
        // A broken text is logged and passed over; the others still count. The first one that
        // parses, the most specific, becomes the base that the rest are merged into.
        try {
            const DataElement::Pointer read = DataElement::Parse(text->text);
            if (document) document->Merge(read);
            else document = read;
        } catch (const JsonError& error) {
            CoreLogger::LogError(LoggerModules::GameApplication, "the document {0} is broken at line {1}: {2}", text->Path(), error.line,
                                 error.what());
        }
    }
    // Not cached, so the next call searches the folders again.
    if (!document) return DataElement::Null();
    return (*configurations)[key] = document;
}

}  // namespace framework
