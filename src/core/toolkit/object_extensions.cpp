/*
 * Walks trees of objects to list, print, empty or align them. GetChildren is the base for most of
 * this: it hands out a copy of the child list without null entries, so callers may change the tree
 * while they loop. GetPath alone goes upwards, through the parents.
 */
#include "core/toolkit/object_extensions.h"

namespace framework {

std::vector<Ref<Object>> TransformExtensions::GetChildren(const Object& parent) {
    std::vector<Ref<Object>> children(parent.Children().begin(), parent.Children().end());
    std::erase(children, nullptr);  // those destroyed in this frame
    return children;
}

std::vector<Ref<Object>> TransformExtensions::SelectSubtree(Object& top) {
    // `open` is a stack, so the child pushed last is visited next. With children A and B, and C
    // below A, the order is top, B, A, C.
    std::vector<Ref<Object>> found, open{&top};
    while (!open.empty()) {
        const Ref<Object> next = open.back();
        open.pop_back();
        found.push_back(next);
        for (const Ref<Object>& child : GetChildren(*next)) open.push_back(child);
    }
    return found;
}

std::string TransformExtensions::GetPath(const Object& object) {
    std::vector<const Object*> line;
    // Each parent is put in front, so the root ends at depth 0 without a tab.
    for (const Object* above = &object; above; above = above->Parent()) line.insert(line.begin(), above);
    std::string path;
    for (size_t depth = 0; depth < line.size(); ++depth) path += fmt::format("{0}{1}\n", std::string(depth, '\t'), line[depth]->Name());
    return path;
}

Object& TransformExtensions::RemoveAllChildren(Object& parent) {
    for (const Ref<Object>& child : GetChildren(parent)) child->Destroy();
    return parent;
}

void TransformExtensions::AlignLocalTo(Object& tree, const Object& other) {
    tree.SetPosition(other.Position());
    tree.SetRotation(other.Rotation());
    tree.SetScale(other.Scale());
    const auto children = GetChildren(tree), others = GetChildren(other);
    // The sizes are compared in the loop's condition, so unequal numbers stop it before the first
    // child. Siblings are paired by index, not by name.
    for (size_t i = 0; i < children.size() && children.size() == others.size(); ++i) AlignLocalTo(*children[i], *others[i]);
}

}  // namespace framework
