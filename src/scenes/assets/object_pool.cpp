#include "scenes/assets/object_pool.h"

#include "core/context/main_context.h"
#include "kernel/app/game_application.h"

namespace framework {

namespace {
const Registered<ObjectPool> registered;
const BindingGroup binding{[](MainContext& context) {
    if (const auto pool = GameApplication::Instance()->GetComponent<ObjectPool>()) context.Value<ObjectPool>(pool.Get()).Shared();
}};
}  // namespace

ObjectPool::TemplatePointer ObjectPool::Load(const std::string& path) {
    const Ref<GameApplication> application = GameApplication::Published();
    return paths_[path] = application ? application->GetAssetManager().GetResource<Template>(path) : Template::Load(path);
}

void ObjectPool::AddToPool(const TemplatePointer& pattern, int count) {
    std::vector<Ref<Object>> made;
    for (int i = 0; i < count; ++i) {
        made.push_back(pattern->Make(object));
        allocated_.push_back({made.back(), pattern});
    }
    for (const Ref<Object>& instance : made) Release(instance);
}

void ObjectPool::AddToPool(const std::string& path, int count) {
    if (const TemplatePointer pattern = Load(path)) AddToPool(pattern, count);
}

Ref<Object> ObjectPool::Take(const TemplatePointer& pattern) {
    std::deque<Ref<Object>>& waiting = free_[pattern];
    while (!waiting.empty()) {
        const Ref<Object> instance = waiting.front();
        waiting.pop_front();
        if (instance) return instance;  // somebody may have destroyed it
    }
    return nullptr;
}

Ref<Object> ObjectPool::Allocate(const TemplatePointer& pattern) {
    if (!pattern) return nullptr;
    Ref<Object> instance = Take(pattern);
    if (!instance) instance = pattern->Make(object);
    allocated_.push_back({instance, pattern});
    instance->SetActive(true);
    return instance;
}

Ref<Object> ObjectPool::Allocate(const std::string& path) {
    const auto known = paths_.find(path);
    return Allocate(known == paths_.end() || !known->second ? Load(path) : known->second);
}

Ref<Object> ObjectPool::Allocate(const TemplatePointer& pattern, Vector3 position, Quaternion rotation) {
    if (!pattern) return nullptr;
    Ref<Object> instance = Take(pattern);
    if (instance) {
        instance->SetWorldPosition(position);
        instance->SetWorldRotation(rotation);
    } else instance = pattern->Make(object, position, rotation);
    allocated_.push_back({instance, pattern});
    instance->SetActive(true);
    return instance;
}

void ObjectPool::Release(Ref<Object> instance) {
    if (!instance) return;
    const auto found = std::ranges::find(allocated_, instance, &Allocated::instance);
    if (found == allocated_.end()) {
        instance->Destroy();
        return;
    }
    const TemplatePointer pattern = found->pattern;
    allocated_.erase(found);
    instance->SetActive(false);
    instance->SetParent(object);
    free_[pattern].push_back(instance);
}

bool ObjectPool::IsInPool(const std::string& path) const {
    const auto known = paths_.find(path);
    return known != paths_.end() && IsInPool(known->second);
}

bool ObjectPool::IsInstanceAllocated(const Ref<Object>& instance) const {
    return instance && std::ranges::find(allocated_, instance, &Allocated::instance) != allocated_.end();
}

void ObjectPool::RemoveFromPool(const TemplatePointer& pattern) {
    std::erase_if(allocated_, [&](const Allocated& one) { return one.pattern == pattern; });
    std::erase_if(paths_, [&](const auto& entry) { return entry.second == pattern; });
    if (const auto found = free_.find(pattern); found != free_.end()) {
        for (const Ref<Object>& instance : found->second)
            if (instance) instance->Destroy();
        free_.erase(found);
    }
}

void ObjectPool::RemoveFromPool(const std::string& path) {
    if (const auto known = paths_.find(path); known != paths_.end()) RemoveFromPool(TemplatePointer(known->second));
}

void ObjectPool::RemoveFromPoolAll() {
    const auto waiting = std::exchange(free_, {});
    const auto handedOut = std::exchange(allocated_, {});
    paths_.clear();
    for (const auto& [pattern, instances] : waiting)
        for (const Ref<Object>& instance : instances)
            if (instance) instance->Destroy();
    for (const Allocated& one : handedOut)
        if (one.instance) one.instance->Destroy();
}

void ObjectPool::DebugPrint() const {
    Log::Info("============DebugPrint");
    for (const auto& [pattern, instances] : free_) Log::Info("========={} {}", pattern->Tree().Name(), instances.size());
}

}  // namespace framework
