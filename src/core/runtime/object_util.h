// Copies of templates, put where they are wanted.
#pragma once

#include "core/framework.h"
#include "engine/template.h"

namespace framework {

class TransformUtil {
public:
    // What a copy keeps of its template: its place in the parent, its place in the world, or nothing of the two.
    enum class StayOption { Local, World, Reset };
    static void Reset(Object& object) {
        object.SetPosition(Vector3(0));
        object.SetRotation(Quaternion(1, 0, 0, 0));
        object.SetScale(1);
    }
};

class ObjectUtil {
public:
    using StayOption = TransformUtil::StayOption;
    // None for a template that is missing or has no such component.
    template <class T>
    static Ref<T> Instantiate(Ref<Object> pattern, Object* parent, StayOption stay) {
        return pattern && pattern->Get<T>() ? Place(Object::Copy(*pattern, pattern->Parent()), parent, stay)->template Get<T>() : nullptr;
    }
    template <class T>
    static Ref<T> Instantiate(Ref<T> pattern, Object* parent, StayOption stay) {
        return pattern ? Instantiate<T>(Ref<Object>(pattern->object), parent, stay) : nullptr;
    }
    template <class T>
    static Ref<T> Instantiate(std::string_view path, Object* parent, StayOption stay) {
        const auto pattern = Template::Load(path);
        return pattern && pattern->Tree().Get<T>() ? Place(pattern->Make(), parent, stay)->template Get<T>() : nullptr;
    }

private:
    static Ref<Object> Place(Ref<Object> made, Object* parent, StayOption stay) {
        if (made->Parent() != parent) made->SetParent(parent, stay == StayOption::World ? Keep::World : Keep::Local);
        if (stay == StayOption::Reset) TransformUtil::Reset(*made);
        return made;
    }
};

}  // namespace framework
