// Trees of objects as they are at one moment: who is in them, who is the nearest common ancestor, and how they look as text.
#pragma once

#include "core/containers/dictionaries.h"
#include "core/framework.h"

namespace framework {

// Does not follow later changes. Of children with the same name only the last one is in it.
class TreeSnapshot {
public:
    explicit TreeSnapshot(Object& top);
    Ref<Object> Root() const { return root_; }
    const std::string& Name() const { return name_; }
    const DefaultingDictionary<std::string, std::shared_ptr<TreeSnapshot>>& Children() const { return children_; }
    std::shared_ptr<TreeSnapshot> operator[](std::string_view child) const { return children_[child]; }  // none if there is no such child
    bool Contains(const Object& object) const;
    bool Contains(std::string_view name) const;
    std::string ToString() const { return Print("", *this); }
    static std::string Print(const std::string& indent, const TreeSnapshot& node);

private:
    Ref<Object> root_;
    std::string name_;
    DefaultingDictionary<std::string, std::shared_ptr<TreeSnapshot>> children_;
};

class TreeUtils {
public:
    // The walk around a tree that passes an object before, between and after its children: R, A, C, A, R, B, R.
    static std::vector<Ref<Object>> GetEulerianPath(Object& root);
    static void EulerTour(std::vector<Ref<Object>>& path, Object& node);
};

class LCAFinder {
public:
    explicit LCAFinder(Object& root) : path_(TreeUtils::GetEulerianPath(root)) {}
    const std::vector<Ref<Object>>& EulerianPath() const { return path_; }
    // The lowest object that both are below of, or one of them; none if one is not in the tree.
    Ref<Object> FindLCA(Ref<Object> a, Ref<Object> b) const;
    Ref<Object> FindLCA(const std::vector<Ref<Object>>& objects) const;

private:
    std::vector<Ref<Object>> path_;
};

class TreeVisitor {
public:
    // Every object, parents first; what the visitor answers does not matter.
    static void Visit(Object& node, const std::function<bool(Object&)>& visitor);
};

class TreeOperations {
public:
    // At the top of the level.
    static Ref<Object> Clone(Ref<Object> tree, bool keepName);
};

class SkeletonUtils {
public:
    static std::string PrintSkeleton(const Object& root) { return PrintSkeleton("", root); }
    static std::string PrintSkeleton(const std::string& indent, const Object& node);
};

}  // namespace framework
