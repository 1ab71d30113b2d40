// All objects of all levels, and the calls that reach them each frame. Only the engine's own loop uses this.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {

class World {
public:
    static void StartHooks();
    static void UpdateHooks();
    static void LateUpdateHooks();
    static void Bury();  // what was destroyed during the frame

    // Takes down everything of the old level but what is kept across levels.
    static void Unload();
    static void TellLevelLoaded(int index);
    static void TellPaused(bool paused);
    static void TellFocused(bool focused);
    static void TellQuit();
    static void Clear();  // all of it, at the end of the run

    // Brings a finished tree to life: creation hooks in hierarchy order, then the enabled hooks.
    static void Wake(Object& top);
    static void Join(Object& tree, Object* parent);  // a dormant tree becomes part of the level and wakes

    static void JoinAll(const std::vector<Object*>& trees);  // a level: all stand before the first hook is called

    static SharedName& Name(std::string_view text);
    static SharedName& CloneName(SharedName& name);

private:
    friend class Object;
    friend class Component;
    friend std::span<Object* const> RootObjects();

    template <class Call>
    static void Each(int list, const char* hook, Call call);
    static void Begin(Object& object);
    static void Wake(const std::vector<Component*>& components);
    static void Mourn(Object& object);
    static void Mourn(Component& component);
    static void SwitchOn(Component& component);
    static void SwitchOff(Component& component);
    static void SetActive(Object& object, bool active);
    static void End(Object& tree);  // the hooks of its end
    static void Delete(Object& tree);
    static void BuryComponent(Component& component);
};

}  // namespace engine
