#include "core/toolkit/tree_utils.h"

#include <algorithm>

#include "core/toolkit/object_extensions.h"
#include "core/util/collection_extensions.h"

namespace framework {

TreeSnapshot::TreeSnapshot(Object& top)
    : root_(&top),
      name_(top.Name()),
      children_(EnumerableExtensions::ToDefaultingDictionary(
          TransformExtensions::GetChildren(top), [](const Ref<Object>& child) { return child->Name(); },
          [](const Ref<Object>& child) { return std::make_shared<TreeSnapshot>(*child); })) {}

bool TreeSnapshot::Contains(const Object& object) const {
    return root_ == &object || std::ranges::any_of(children_, [&](const auto& child) { return child.second->Contains(object); });
}

bool TreeSnapshot::Contains(std::string_view name) const {
    return name_ == name || std::ranges::any_of(children_, [&](const auto& child) { return child.second->Contains(name); });
}

std::string TreeSnapshot::Print(const std::string& indent, const TreeSnapshot& node) {
    std::string text = fmt::format("{0} {1}\n", indent, node.name_);
    for (const auto& [name, child] : node.children_) text += Print(indent + "\t", *child);
    return text;
}

std::vector<Ref<Object>> TreeUtils::GetEulerianPath(Object& root) {
    std::vector<Ref<Object>> path;
    EulerTour(path, root);
    return path;
}

void TreeUtils::EulerTour(std::vector<Ref<Object>>& path, Object& node) {
    path.push_back(&node);
    for (const Ref<Object>& child : TransformExtensions::GetChildren(node)) {
        EulerTour(path, *child);
        path.push_back(&node);
    }
}

// Between the first visits of two objects the walk goes no higher than their common ancestor: that is the one that the whole
// walk met first.
Ref<Object> LCAFinder::FindLCA(Ref<Object> a, Ref<Object> b) const {
    const auto first = [this](const Ref<Object>& object) { return std::ranges::find(path_, object); };
    auto from = first(a), to = first(b);
    if (!a || !b || from == path_.end() || to == path_.end()) return nullptr;
    if (to < from) std::swap(from, to);
    return *std::min_element(from, to + 1, [&](const Ref<Object>& one, const Ref<Object>& other) { return first(one) < first(other); });
}

Ref<Object> LCAFinder::FindLCA(const std::vector<Ref<Object>>& objects) const {
    if (objects.empty()) return nullptr;
    Ref<Object> common = objects.front();
    for (size_t i = 1; i < objects.size() && common; ++i) common = FindLCA(common, objects[i]);
    return common;
}

void TreeVisitor::Visit(Object& node, const std::function<bool(Object&)>& visitor) {
    visitor(node);
    for (const Ref<Object>& child : TransformExtensions::GetChildren(node)) Visit(*child, visitor);
}

Ref<Object> TreeOperations::Clone(Ref<Object> tree, bool keepName) {
    if (!tree) return nullptr;
    const Ref<Object> copy = Object::Copy(*tree);
    if (keepName) copy->Rename(tree->Name());
    return copy;
}

std::string SkeletonUtils::PrintSkeleton(const std::string& indent, const Object& node) {
    std::string text = fmt::format("{0} {1}\n", indent, node.Name());
    for (const Ref<Object>& child : TransformExtensions::GetChildren(node)) text += PrintSkeleton(indent + "\t", *child);
    return text;
}

}  // namespace framework
