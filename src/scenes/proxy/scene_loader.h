// A light scene that loads the real one: it hides what would be in the way, fetches what the real scene needs, and shows
// everything again when the load has ended, well or not.
#pragma once

#include "core/util/string_extensions.h"
#include "engine/time.h"
#include "scenes/scenemanager/scene_transition.h"

namespace framework {

// Switches objects off at its start and, if wanted, on again at its end.
class ObjectHider : public Component {
public:
    std::vector<std::string> deactivateByName, deactivateByTag;
    bool deactivate = true, reactivate = false;
    static void Describe(auto& type) { FIELDS(type, deactivateByName, deactivateByTag, deactivate, reactivate); }
    void OnStart() override { Hide(); }
    void OnDestroyed() override { Show(); }

protected:
    void Hide();
    void Show();

private:
    void Hide(Ref<Object> hidden);
    std::vector<Ref<Object>> deactivations_;
};

// Work that a `SceneLoader` does first, if it stands on its object or below.
class ISceneLoadAction {
public:
    virtual ~ISceneLoadAction() = default;
    virtual RoutineFactory Action() = 0;
    virtual float Progress() const = 0;
    virtual std::string Name() const = 0;
};

// Fetches bundles and resources before they are needed.
class ResourcesLoader : public Component, public ISceneLoadAction {
public:
    std::vector<std::shared_ptr<StringListAsset>> resourceLists, bundleLists;
    static void Describe(auto& type) { FIELDS(type, resourceLists, bundleLists); }
    RoutineFactory Action() override;
    float Progress() const override { return progress_; }
    std::string Name() const override { return object->Name(); }

private:
    float progress_ = 0;
};

class SceneLoader : public ObjectHider {
public:
    std::string realScene;
    std::vector<Ref<Object>> removals;  // go when the real scene stands
    bool cleanup = true;                // off: they stay
    float minimumTime = 0, loadTimeout = 10;
    Ref<SceneTransition> sceneTransition;
    static void Describe(auto& type) {
        type.template Base<ObjectHider>();
        FIELDS(type, realScene, removals, cleanup, minimumTime, loadTimeout, sceneTransition);
    }
    void OnStart() override { StartRoutine(Load(), "load"); }
    float Progress() const { return progress_; }

private:
    Routine Load();
    void OnLoaded(TaskEnding ending);
    struct Clocks {
        double real = 0, game = 0;  // seconds
        int64_t frame = 0;
        static Clocks Now() { return {Time::Real(), Time::Exact(), Time::Frame()}; }
        Clocks operator-(const Clocks& earlier) const { return {real - earlier.real, game - earlier.game, frame - earlier.frame}; }
    };
    Clocks begin_;  // of the load itself
    float progress_ = 0;
    bool ended_ = false;
};

}  // namespace framework
