// Resources of the framework lie in four folders, the most specific one wins: "Android/LocalFramework",
// "LocalFramework", "Android/Framework", "Framework", with the name of the running platform in place of Android.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "core/elements/data_element.h"
#include "core/logging/core_logger.h"

namespace framework {

class FrameworkResources {
public:
    template <class T>
    static std::shared_ptr<T> Load(const std::string& name) {
        const auto folders = Folders();
        for (size_t i = 0; i < folders.size(); ++i) {
            if (auto found = T::Load(folders[i] + "/" + name)) return found;
            if (i + 1 < folders.size())
                CoreLogger::LogInfo(LoggerModules::GameApplication, "resource {0} not found in {1}, looking in {2}...", name, folders[i],
                                    folders[i + 1]);
        }
        CoreLogger::LogWarning(LoggerModules::GameApplication, "resource {0} not found in framework paths!", name);
        return nullptr;
    }
    // Every one that there is, the most specific first.
    template <class T>
    static std::vector<std::shared_ptr<T>> LoadCascading(const std::string& name) {
        std::vector<std::shared_ptr<T>> all;
        for (const std::string& folder : Folders())
            if (auto found = T::Load(folder + "/" + name)) all.push_back(std::move(found));
        return all;
    }
    // The document "Config/ID", merged from all folders member by member; the Null element if there is none. Everybody
    // gets the same one.
    static DataElement::Pointer GetConfiguration(const std::string& id = "");

private:
    static std::array<std::string, 4> Folders();
};

}  // namespace framework
