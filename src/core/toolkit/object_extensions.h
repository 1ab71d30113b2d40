// Ways through the tree of objects, and questions to objects, that many parts of the game share.
#pragma once

#include "core/framework.h"
#include "engine/event_trigger.h"

namespace framework {

class TransformExtensions {
public:
    // The first of this name: itself, then, if asked, each child with all below it. Inactive ones count.
    static Ref<Object> FindNode(const Object& from, std::string_view name, bool recursive = false) {
        return recursive || from.Name() == name ? from.FindBelow(name) : nullptr;
    }
    static std::vector<Ref<Object>> GetChildren(const Object& parent);
    // Itself and all below it, parents first, later children before earlier ones.
    static std::vector<Ref<Object>> SelectSubtree(Object& top);
    static std::vector<Ref<Object>> DFS(Object& top) { return SelectSubtree(top); }
    template <class T>
    static std::vector<Ref<T>> GetComponentnsInSubtree(Object& top) {
        std::vector<Ref<T>> found;
        for (const Ref<Object>& object : SelectSubtree(top))
            for (const Ref<T>& component : object->All<T>()) found.push_back(component);
        return found;
    }
    static Object& GetRoot(Object& from) { return *from.Root(); }
    // A line for each object from the root down to this one, a tab further in each time.
    static std::string GetPath(const Object& object);
    static Object& RemoveAllChildren(Object& parent);
    // Takes over the places of another tree, object by object in their order. Where the numbers of children differ, these
    // and all below stay as they are.
    static void AlignLocalTo(Object& tree, const Object& other);
};

class SceneObjectExtensions {
public:
    template <class T>
    static Ref<T> AddMissingComponent(Object& object) {
        return object.GetOrAdd<T>();
    }
    template <class T>
    static Ref<T> GetComponentOrInterface(const Object& object) {
        return object.Get<T>();
    }
    // At most one of each child.
    template <class T>
    static std::vector<Ref<T>> GetComponentsInImmediateChildren(const Object& parent) {
        std::vector<Ref<T>> found;
        for (const Object* child : parent.Children())
            if (const Ref<T> component = child->Get<T>()) found.push_back(component);
        return found;
    }
    template <class T>
    static Ref<T> GetComponentInImmediateChildren(const Object& parent) {
        const auto found = GetComponentsInImmediateChildren<T>(parent);
        return found.empty() ? nullptr : found.front();
    }
    static void MoveToLayer(Object& top, int layer) { top.SetLayerBelow(layer); }
    static Object& DontDestroyOnLoad(Object& object) {
        object.KeepAcrossLevels();
        return object;
    }
};

class ComponentExtensions {
public:
    template <class T>
    static T& DontDestroyOnLoad(T& component) {
        component.object->KeepAcrossLevels();
        return component;
    }
    template <class T>
    static std::vector<Ref<T>> GetComponentsInSubtree(const Component& component) {
        return TransformExtensions::GetComponentnsInSubtree<T>(*component.object);
    }
};

class ComponentUtils {
public:
    // On a new object, named after the component unless told otherwise.
    template <class T>
    static Ref<T> CreateComponentObject(bool dontDestroy = true, std::string_view name = {}) {
        const Ref<Object> object = Object::Create(name.empty() ? NameOf<T>() : name);
        const Ref<T> component = object->Add<T>();
        if (dontDestroy) object->KeepAcrossLevels();
        return component;
    }
};

// Of interface elements. A new size grows them around their pivot.
class RectTransformExtensions {
public:
    static Vector2 GetSize(const Object& element) { return element.Size(); }
    static float GetWidth(const Object& element) { return element.Size().x; }
    static float GetHeight(const Object& element) { return element.Size().y; }
    static void SetSize(Object& element, Vector2 size) { element.SetSize(size); }
    static void SetWidth(Object& element, float width) { element.SetSize({width, GetHeight(element)}); }
    static void SetHeight(Object& element, float height) { element.SetSize({GetWidth(element), height}); }
    static void SetDefaultScale(Object& element) { element.SetScale(1); }
    static void SetPivotAndAnchors(Object& element, Vector2 point) {
        element.SetPivot(point);
        element.SetAnchors(point, point);
    }
    static void SetPivotX(Object& element, float x) { element.SetPivot({x, element.GetRect().pivot.y}); }
    static void SetLocalPosition(Object& element, Vector2 place) { element.SetPosition({place, element.Position().z}); }
    // Put that corner at a place in the parent.
    static void SetLeftBottomPosition(Object& element, Vector2 place) { PutCorner(element, {0, 0}, place); }
    static void SetLeftTopPosition(Object& element, Vector2 place) { PutCorner(element, {0, 1}, place); }
    static void SetRightBottomPosition(Object& element, Vector2 place) { PutCorner(element, {1, 0}, place); }
    static void SetRightTopPosition(Object& element, Vector2 place) { PutCorner(element, {1, 1}, place); }

private:
    static void PutCorner(Object& element, Vector2 corner, Vector2 place) {
        SetLocalPosition(element, place + (element.GetRect().pivot - corner) * element.Size());
    }
};

class EventTriggerExtensions {
public:
    static void AddTriggertListener(EventTrigger& trigger, Hook kind, EventTrigger::Listener callback) { trigger.Add(kind, std::move(callback)); }
};

}  // namespace framework
