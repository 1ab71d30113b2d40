#include "engine/world.h"

#include <unordered_map>

#include "engine/log.h"

namespace engine {

namespace {

struct State {
    std::vector<Object*> roots;
    std::vector<Component*> frame[2];  // who wants each frame: updates, late updates
    std::vector<Ref<Component>> starting;
    std::vector<Object*> dying;
    std::vector<Component*> dyingComponents;
};
State state;

// Nodes stay where they are, so objects may point to them.
std::unordered_map<std::string_view, std::unique_ptr<SharedName>>& NameTable() {
    static std::unordered_map<std::string_view, std::unique_ptr<SharedName>> names;
    return names;
}

template <class Call>
void Guarded(Component& component, const char* hook, Call&& call) {
    try {
        call(component);
    } catch (...) {
        Log::Exception(fmt::format("{} of {} on \"{}\"", hook, component.GetType().name, component.object ? component.object->Name() : "nothing"));
    }
}

void Collect(Object& tree, std::vector<Component*>& into, bool activeOnly) {
    if (activeOnly && !tree.Active()) return;
    into.insert(into.end(), tree.Components().begin(), tree.Components().end());
    for (Object* child : tree.Children()) Collect(*child, into, activeOnly);
}

}  // namespace

std::span<Object* const> RootObjects() { return state.roots; }

SharedName& World::Name(std::string_view text) {
    auto& names = NameTable();
    if (const auto found = names.find(text); found != names.end()) return *found->second;
    auto made = std::make_unique<SharedName>();
    made->text = text;
    SharedName& name = *made;
    names.emplace(name.text, std::move(made));
    return name;
}

SharedName& World::CloneName(SharedName& name) {
    if (!name.clone) name.clone = &Name(name.text + "(Clone)");
    return const_cast<SharedName&>(*name.clone);
}

void World::Mourn(Object& object) { state.dying.push_back(&object); }
void World::Mourn(Component& component) { state.dyingComponents.push_back(&component); }

void Object::Leave() {
    TellWatchers();
    auto& siblings = parent_ ? parent_->children_ : state.roots;
    // The newest go first most often.
    for (size_t i = siblings.size(); i-- > 0;)
        if (siblings[i] == this) {
            siblings.erase(siblings.begin() + static_cast<ptrdiff_t>(i));
            break;
        }
    parent_ = nullptr;
}

void Object::Join(Object* parent) {
    parent_ = parent;
    (parent ? parent->children_ : state.roots).push_back(this);
    TellWatchers();
}

// Who wants each frame stands in a list; a gap is left when somebody goes and closed by the next pass.
static void AddTo(int list, Component& component, int32_t& place) {
    if (place >= 0) return;
    place = static_cast<int32_t>(state.frame[list].size());
    state.frame[list].push_back(&component);
}
static void RemoveFrom(int list, int32_t& place) {
    if (place < 0) return;
    state.frame[list][place] = nullptr;
    place = -1;
}

void World::SwitchOn(Component& component) {
    if (component.on_ || !component.enabled_ || !component.created_ || component.Expired() || !component.object->active_) return;
    component.on_ = true;
    if (component.hooks_ & HookUpdate) AddTo(0, component, component.places_[0]);
    if (component.hooks_ & HookLateUpdate) AddTo(1, component, component.places_[1]);
    if (!component.started_ && component.hooks_ & HookStart) state.starting.push_back(&component);
    Guarded(component, "OnEnabled", [](Component& c) { c.OnEnabled(); });
}

void World::SwitchOff(Component& component) {
    if (!component.on_) return;
    component.on_ = false;
    RemoveFrom(0, component.places_[0]);
    RemoveFrom(1, component.places_[1]);
    Guarded(component, "OnDisabled", [](Component& c) { c.OnDisabled(); });
}

static void MarkActive(Object& object, bool active, void (*set)(Object&, bool)) {
    set(object, active);
    for (Object* child : object.Children())
        if (child->ActiveSelf()) MarkActive(*child, active, set);
}

void World::SetActive(Object& object, bool active) {
    if (object.active_ == active) return;
    MarkActive(object, active, [](Object& one, bool on) { one.active_ = on; });
    object.TellWatchers();
    if (active) {
        Wake(object);
        return;
    }
    std::vector<Component*> components;
    Collect(object, components, false);
    for (Component* component : components) {
        const bool wasOn = component->on_;
        SwitchOff(*component);
        if (wasOn) Routines::StopAll(component);
    }
}

void World::Wake(Object& top) {
    if (!top.active_) return;
    if (top.children_.empty() && top.components_.empty()) return;
    std::vector<Component*> components;
    components.reserve(32);
    Collect(top, components, true);
    Wake(components);
}

void World::Wake(const std::vector<Component*>& components) {
    // A hook may switch parts off again: these then wait for their next activation.
    for (Component* component : components) {
        if (component->created_ || component->Expired() || !component->object->active_) continue;
        component->created_ = true;
        Guarded(*component, "OnCreated", [](Component& c) { c.OnCreated(); });
    }
    for (Component* component : components) SwitchOn(*component);
}

void World::Begin(Object& object) {
    object.dormant_ = false;
    SharedName& name = *object.name_;
    object.previousNamesake_ = name.last;
    (name.last ? name.last->nextNamesake_ : name.first) = &object;
    name.last = &object;
    for (Object* child : object.children_) Begin(*child);
}

void World::Join(Object& tree, Object* parent) {
    Begin(tree);
    tree.Join(parent);
    if (tree.rect_) tree.PlaceRect();
    if (tree.activeSelf_ && (!parent || parent->active_)) SetActive(tree, true);
}

void World::JoinAll(const std::vector<Object*>& trees) {
    std::vector<Component*> components;
    for (Object* tree : trees) {
        Begin(*tree);
        tree->Join(nullptr);
        if (tree->rect_) tree->PlaceRect();
        if (!tree->activeSelf_) continue;
        MarkActive(*tree, true, [](Object& one, bool on) { one.active_ = on; });
        Collect(*tree, components, true);
    }
    Wake(components);
}

void World::StartHooks() {
    for (size_t i = 0; i < state.starting.size(); ++i) {
        const Ref<Component> next = state.starting[i];
        if (!next || next->started_ || !next->on_) continue;
        next->started_ = true;
        Guarded(*next, "OnStart", [](Component& c) { c.OnStart(); });
    }
    state.starting.clear();
}

template <class Call>
void World::Each(int list, const char* hook, Call call) {
    auto& all = state.frame[list];
    const size_t count = all.size();  // who comes during the frame waits for the next one
    size_t gaps = 0;
    for (size_t i = 0; i < count; ++i)
        if (!all[i]) ++gaps;
        else if (!all[i]->Expired()) Guarded(*all[i], hook, call);
    if (!gaps || (gaps < count && gaps <= count / 4 + 16)) return;
    std::erase(all, nullptr);
    for (size_t i = 0; i < all.size(); ++i) all[i]->places_[list] = static_cast<int32_t>(i);
}

void World::UpdateHooks() {
    Each(0, "OnUpdate", [](Component& c) { c.OnUpdate(); });
}
void World::LateUpdateHooks() {
    Each(1, "OnLateUpdate", [](Component& c) { c.OnLateUpdate(); });
}

void World::End(Object& tree) {
    std::vector<Component*> components;
    Collect(tree, components, false);
    for (Component* component : components) SwitchOff(*component);
    for (Component* component : components) {
        if (!component->created_) continue;
        component->created_ = false;
        Guarded(*component, "OnDestroyed", [](Component& c) { c.OnDestroyed(); });
        component->deaf = true;
    }
}

void World::Delete(Object& tree) {
    tree.ExpireAll();
    tree.Leave();
    struct Deleting {
        static void All(Object& object) {
            if (object.listed_) std::erase(state.dying, &object);
            for (Object* child : object.children_) All(*child);
            object.children_.clear();
            for (Component* component : object.components_) {
                RemoveFrom(0, component->places_[0]);
                RemoveFrom(1, component->places_[1]);
                if (component->Expired() && !state.dyingComponents.empty()) std::erase(state.dyingComponents, component);
                delete component;
            }
            object.components_.clear();
            delete &object;
        }
    };
    Deleting::All(tree);
}

void World::BuryComponent(Component& component) {
    SwitchOff(component);
    if (component.created_) Guarded(component, "OnDestroyed", [](Component& c) { c.OnDestroyed(); });
    std::erase(component.object->components_, &component);
    component.object->TellWatchers();
    delete &component;
}

void World::Bury() {
    while (!state.dyingComponents.empty() || !state.dying.empty()) {
        while (!state.dyingComponents.empty()) {
            Component* const component = state.dyingComponents.front();
            state.dyingComponents.erase(state.dyingComponents.begin());
            BuryComponent(*component);
        }
        if (state.dying.empty()) break;
        // Most die alone or in the order of their marking: all ends are told before anybody's memory goes.
        const std::vector<Object*> dying = std::move(state.dying);
        state.dying.clear();
        for (Object* object : dying) End(*object);
        // One of them may hang below another by now. Whoever was sent after them by a last word has not ended yet.
        std::vector<Object*> tops;
        for (Object* object : dying) {
            bool below = false;
            for (const Object* above = object->parent_; above && !below; above = above->parent_) below = above->listed_;
            if (!below) tops.push_back(object);
        }
        for (Object* object : tops) {
            object->listed_ = false;
            Delete(*object);
        }
    }
}

void World::Unload() {
    Bury();
    struct Keeping {
        static void Find(Object& object, std::vector<Object*>& kept) {
            if (object.kept_) {
                kept.push_back(&object);
                return;
            }
            for (Object* child : object.children_) Find(*child, kept);
        }
    };
    for (int round = 0; round < 8; ++round) {  // hooks of the end may make new objects
        std::vector<Object*> kept;
        for (Object* root : state.roots)
            if (!root->kept_) Keeping::Find(*root, kept);
        for (Object* object : kept) object->SetParent(nullptr, Keep::World);
        std::vector<Object*> going;
        for (Object* root : state.roots)
            if (!root->kept_) going.push_back(root);
        if (going.empty()) return;
        for (Object* root : going) End(*root);
        for (Object* root : going) root->ExpireAll();
        Routines::StopAll(nullptr);  // whose component is gone: what they hold has to be free before the next level begins
        for (Object* root : going)
            if (std::find(state.roots.begin(), state.roots.end(), root) != state.roots.end() && !root->kept_) Delete(*root);
        Bury();
    }
}

template <class Call>
static void Tell(const char* hook, Call call) {
    std::vector<Component*> components;
    for (Object* root : state.roots) Collect(*root, components, true);
    for (Component* component : components)
        if (!component->Expired()) Guarded(*component, hook, call);
}

void World::TellLevelLoaded(int index) {
    Tell("OnLevelLoaded", [index](Component& c) { c.OnLevelLoaded(index); });
}
void World::TellPaused(bool paused) {
    Tell("OnPaused", [paused](Component& c) { c.OnPaused(paused); });
}
void World::TellFocused(bool focused) {
    Tell("OnFocused", [focused](Component& c) { c.OnFocused(focused); });
}
void World::TellQuit() {
    Tell("OnQuit", [](Component& c) { c.OnQuit(); });
}

void World::Clear() {
    struct Loosening {
        static void All(Object& object) {
            object.kept_ = false;
            for (Object* child : object.children_) All(*child);
        }
    };
    for (Object* root : state.roots) Loosening::All(*root);
    Unload();
    state = State();
}

}  // namespace engine
