// Where framework and game get their templates, pictures and sounds: from what ships with the game, and from bundles that
// an asset server has, if the application's template carries an `AssetManager`.
#pragma once

#include <map>
#include <typeindex>

#include "core/containers/dictionaries.h"
#include "core/logging/core_logger.h"
#include "core/runtime/framework_resources.h"
#include "core/services/service.h"

namespace framework {

template <class T>
using ResourceTask = ITaskOf<std::shared_ptr<T>>;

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
    // The same as a task, which fetches the bundle first if there is one. Its result may be none.
    template <class T>
    std::shared_ptr<ResourceTask<T>> LoadResource(const std::string& path);
    // Calls once, when all have come or are known not to.
    template <class T>
    void LoadResources(const std::vector<std::string>& names, std::function<void(const DefaultingDictionary<std::string, std::shared_ptr<T>>&)> handler);
    // Routines that fetch bundles before they are needed.
    virtual RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) = 0;
    virtual RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) = 0;

protected:
    template <class T>
    friend class LoadFromBundleTask;
    virtual bool HasBundles() const { return false; }
    virtual std::string PlaceInBundle(const std::string&) { return ""; }  // empty if no bundle that is here has it
    virtual Routine Fetch(std::string) { co_return; }                     // the bundle with that resource
    virtual void Report(const std::string& path, bool found, bool fromBundle, double seconds) = 0;
    virtual void ReportLoaded(const std::string&, bool) {}  // out of a bundle, or not
};

// A resource of any kind as a task. One that was found already only tells of it; both tell at every start.
template <class T>
class ResourceLoader : public BaseTask, public ResourceTask<T> {
public:
    ResourceLoader(std::shared_ptr<T> resource, const std::string& name) : resource_(std::move(resource)) {
        startTime_ = Time::Now();
        name_ = "ResourceLoader:" + name;
    }
    explicit ResourceLoader(std::string path) : asset_(std::move(path)) {}

    using ITask::Cancel;
    using ITask::Start;
    std::shared_ptr<ITask> Start(float) override {
        const auto self = this->shared_from_this();
        state_ = TaskState::Started;
        if (!asset_.empty() && !(resource_ = T::Load(asset_))) CoreLogger::LogWarning("EngineResourceManager", "resource {0} not found in project!", asset_);
        startTime_ = Time::Now();
        this->Done.Raise(TaskEnding::Done);
        if (resource_) this->ResultSet.Raise(resource_);
        state_ = TaskState::Done;
        return self;
    }
    void Cancel() override { CoreLogger::LogWarning(LoggerModules::SceneManager, "resource loader {0} received Cancel, which is not supported!", name_); }
    TaskEnding Handle() override { return TaskEnding::Done; }
    float Progress() const override { return 1; }
    const std::shared_ptr<T>& Result() const override { return resource_; }

private:
    std::string asset_;
    std::shared_ptr<T> resource_;
};

// Fetches a bundle if the catalogue knows one, and takes the resource from there or else from what ships with the game.
template <class T>
class LoadFromBundleTask : public CoroutineTaskOf<std::shared_ptr<T>> {
public:
    LoadFromBundleTask(IAssetManager& manager, const std::string& path) : CoroutineTaskOf<std::shared_ptr<T>>(*CoroutineFactory::Instance(), nullptr) {
        this->Init(EnumerableAction::Create([this, &manager, path] { return Load(manager, path); }, 1, "LoadFromBundleTask:" + path));
    }

private:
    Routine Load(IAssetManager& manager, std::string path) {
        co_await manager.Fetch(path);
        const std::string place = manager.PlaceInBundle(path);
        if (!place.empty()) manager.ReportLoaded(path, (this->result_ = T::Load(place)) != nullptr);
        if (!this->result_) this->result_ = T::Load(path);
        if (this->result_) this->InvokeResultSet();
    }
};

// One that nobody starts loads in the next frame.
inline Routine StartNextFrame(TaskPointer loader) {
    co_await NextFrame{};
    loader->Start([](TaskEnding) {}, -1);
}

template <class T>
std::shared_ptr<ResourceTask<T>> IAssetManager::LoadResource(const std::string& path) {
    if (HasBundles()) return std::make_shared<LoadFromBundleTask<T>>(*this, path);
    const auto loader = std::make_shared<ResourceLoader<T>>(GetResource<T>(path), path);
    CoroutineFactory::Instance()->StartCoroutine([loader] { return StartNextFrame(loader); });
    return loader;
}

template <class T>
void IAssetManager::LoadResources(const std::vector<std::string>& names,
                                  std::function<void(const DefaultingDictionary<std::string, std::shared_ptr<T>>&)> handler) {
    const auto loaded = std::make_shared<DefaultingDictionary<std::string, std::shared_ptr<T>>>();
    if (names.empty()) return handler(*loaded);
    const auto waiting = std::make_shared<int>(static_cast<int>(names.size()));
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
};

// Whatever lies at a path: a template, a picture, a sound, a text, a material. For who fetches things before knowing what
// they will be used as.
class AnyResource {
public:
    static std::shared_ptr<AnyResource> Load(std::string_view path);
    std::shared_ptr<void> As(std::type_index kind) const;

private:
    std::map<std::type_index, std::shared_ptr<void>> kinds_;  // a picture is a sprite and a texture
};

}  // namespace framework
