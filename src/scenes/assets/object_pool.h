// Keeps copies of templates for the next time, so that a pop-up need not be made anew. A copy is either free, switched off
// and below the pool, or in somebody's hands.
#pragma once

#include <deque>
#include <map>

#include "core/framework.h"
#include "engine/template.h"

namespace framework {

class ObjectPool : public Component {
public:
    using TemplatePointer = std::shared_ptr<Template>;

    void AddToPool(const TemplatePointer& pattern, int count);
    void AddToPool(const std::string& path, int count);
    // The one that was free for the longest time, or a new one.
    Ref<Object> Allocate(const TemplatePointer& pattern);
    Ref<Object> Allocate(const std::string& path);
    Ref<Object> Allocate(const TemplatePointer& pattern, Vector3 position, Quaternion rotation);
    // What does not come from here is destroyed.
    void Release(Ref<Object> instance);

    bool IsInPool(const TemplatePointer& pattern) const { return free_.contains(pattern); }
    bool IsInPool(const std::string& path) const;
    bool IsInstanceAllocated(const Ref<Object>& instance) const;

    // Those in somebody's hands stay there and are forgotten.
    void RemoveFromPool(const TemplatePointer& pattern);
    void RemoveFromPool(const std::string& path);
    void RemoveFromPoolAll();  // also what is in somebody's hands
    void DebugPrint() const;

private:
    TemplatePointer Load(const std::string& path);
    Ref<Object> Take(const TemplatePointer& pattern);

    struct Allocated {
        Ref<Object> instance;
        TemplatePointer pattern;
    };
    std::map<TemplatePointer, std::deque<Ref<Object>>> free_;
    std::vector<Allocated> allocated_;
    std::map<std::string, TemplatePointer> paths_;
};

}  // namespace framework
