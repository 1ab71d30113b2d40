// Where framework and game get their templates, pictures and sounds: from what ships with the game, and from bundles that
// an asset server has, if the application's template carries an `AssetManager`.
#pragma once

#include "core/containers/dictionaries.h"
#include "core/logging/core_logger.h"
#include "kernel/app/framework_resources.h"
#include "kernel/services/service.h"

namespace framework {

template <class T>
class ResourceLoader;

class IAssetManager : public virtual IService {
public:
    // The resource of that kind, or none. Cascading: first in the framework's folders, the most specific one first.
    template <class T>
    std::shared_ptr<T> GetResource(const std::string& path, bool isCascading = false) {
        const double begin = Time::Real();
        const std::string place = PlaceInBundle(path);
        std::shared_ptr<T> found = place.empty() ? nullptr : T::Load(place);
        const bool fromBundle = found != nullptr;
        if (!found && isCascading) found = FrameworkResources::Load<T>(path);
        if (!found) found = T::Load(path);
        Report(path, found != nullptr, fromBundle, Time::Real() - begin);
        return found;
    }
    // The same after its bundle was fetched, as a task. Its result may be none.
    template <class T>
    std::shared_ptr<ResourceLoader<T>> LoadResource(const std::string& path) {
        auto loader = std::make_shared<ResourceLoader<T>>(*this, path);
        OnLoader(loader);
        return loader;
    }
    // Calls once, when all have come or are known not to.
    template <class T>
    void LoadResources(const std::vector<std::string>& names, std::function<void(const DefaultingDictionary<std::string, std::shared_ptr<T>>&)> handler);
    // Routines that fetch bundles before they are needed.
    virtual RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) = 0;
    virtual RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) = 0;

protected:
    template <class T>
    friend class ResourceLoader;
    virtual std::string PlaceInBundle(const std::string&) { return ""; }  // empty if no bundle that is here has it
    virtual Routine Fetch(std::string) { co_return; }                     // the bundle with that resource
    virtual void Report(const std::string& path, bool found, bool fromBundle, double seconds) = 0;
    virtual void OnLoader(const std::shared_ptr<ITask>&) {}
};

template <class T>
class ResourceLoader : public CoroutineTaskOf<std::shared_ptr<T>> {
public:
    ResourceLoader(IAssetManager& manager, const std::string& path) : CoroutineTaskOf<std::shared_ptr<T>>(*CoroutineFactory::Instance(), nullptr) {
        this->Init(EnumerableAction::Create([this, &manager, path] { return Load(manager, path); }, 1, "ResourceLoader:" + path));
    }

private:
    Routine Load(IAssetManager& manager, std::string path) {
        co_await manager.Fetch(path);
        this->result_ = manager.template GetResource<T>(path);
        if (this->result_) this->InvokeResultSet();
    }
};

template <class T>
void IAssetManager::LoadResources(const std::vector<std::string>& names,
                                  std::function<void(const DefaultingDictionary<std::string, std::shared_ptr<T>>&)> handler) {
    const auto loaded = std::make_shared<DefaultingDictionary<std::string, std::shared_ptr<T>>>();
    if (names.empty()) return handler(*loaded);
    const auto waiting = std::make_shared<size_t>(names.size());
    for (const std::string& name : names) {
        const auto loader = LoadResource<T>(name);
        loader->Start(
            [=, raw = loader.get()](TaskEnding ending) {
                if (ending == TaskEnding::Done) loaded->Set(name, raw->Result());
                if (--*waiting == 0) handler(*loaded);
            },
            -1);
    }
}

// Only what ships with the game.
class EngineAssetManager : public NullService, public IAssetManager {
public:
    RoutineFactory GetBundleCacher(const std::vector<std::string>&) override { return EnumerableAction::NullAction; }
    RoutineFactory GetResourceCacher(const std::vector<std::string>&) override { return EnumerableAction::NullAction; }

protected:
    void Report(const std::string& path, bool found, bool, double) override {
        if (!found) CoreLogger::LogWarning("EngineResourceManager", "resource {0} not found in framework paths!", path);
    }
    // One that nobody starts loads in the next frame.
    void OnLoader(const std::shared_ptr<ITask>& loader) override { CoroutineFactory::Instance()->StartCoroutine([loader] { return StartLater(loader); }); }

private:
    static Routine StartLater(std::shared_ptr<ITask> loader) {
        co_await NextFrame{};
        if (loader->State() == TaskState::Ready) loader->Start(-1);
    }
};

}  // namespace framework
