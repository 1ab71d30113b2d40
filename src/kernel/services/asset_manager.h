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
        if (isCascading)
            if (auto found = FrameworkResources::Load<T>(path)) return found;
        return std::static_pointer_cast<T>(Find(path, [](const std::string& place) -> std::shared_ptr<void> { return T::Load(place); }));
    }
    // The same as a task. Its result may be none.
    template <class T>
    std::shared_ptr<ResourceTask<T>> LoadResource(const std::string& path);
    // Calls once, when all have come or are known not to.
    template <class T>
    void LoadResources(const std::vector<std::string>& names,
                       std::function<void(const DefaultingDictionary<std::string, std::shared_ptr<T>>&)> handler);
    // Routines that fetch bundles before they are needed.
    virtual RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) = 0;
    virtual RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) = 0;

protected:
    using Kind = std::shared_ptr<void> (*)(const std::string& place);  // loads one from there
    virtual std::shared_ptr<void> Find(const std::string& path, Kind kind) = 0;
    virtual RoutineFactory Fetching(const std::string&) { return nullptr; }  // what a task has to do before it can be found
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
        if (!asset_.empty() && !(resource_ = T::Load(asset_)))
            CoreLogger::LogWarning("EngineResourceManager", "resource {0} not found in project!", asset_);
        startTime_ = Time::Now();
        this->Done.Raise(TaskEnding::Done);
        if (resource_) this->ResultSet.Raise(resource_);
        state_ = TaskState::Done;
        return self;
    }
    void Cancel() override {
        CoreLogger::LogWarning(LoggerModules::SceneManager, "resource loader {0} received Cancel, which is not supported!", name_);
    }
    TaskEnding Handle() override { return TaskEnding::Done; }
    float Progress() const override { return 1; }
    const std::shared_ptr<T>& Result() const override { return resource_; }

private:
    std::string asset_;
    std::shared_ptr<T> resource_;
};

// Fetches what is needed first, and then looks.
template <class T>
class LoadFromBundleTask : public CoroutineTaskOf<std::shared_ptr<T>> {
public:
    LoadFromBundleTask(IAssetManager& manager, const std::string& path, RoutineFactory fetch)
        : CoroutineTaskOf<std::shared_ptr<T>>(*CoroutineFactory::Instance(), nullptr) {
        this->Init(EnumerableAction::Create([this, &manager, path, fetch] { return Load(manager, path, fetch()); }, 1, "LoadFromBundleTask:" + path));
    }

private:
    Routine Load(IAssetManager& manager, std::string path, Routine fetch) {
        co_await std::move(fetch);
        this->result_ = manager.GetResource<T>(path);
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
    if (RoutineFactory fetch = Fetching(path)) return std::make_shared<LoadFromBundleTask<T>>(*this, path, std::move(fetch));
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
    std::shared_ptr<void> Find(const std::string& path, Kind kind) override {
        auto found = kind(path);
        if (!found) CoreLogger::LogWarning("EngineResourceManager", "resource {0} not found in framework paths!", path);
        return found;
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
