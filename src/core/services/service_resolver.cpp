#include "core/services/service_resolver.h"

#include <algorithm>

#include "core/logging/core_logger.h"

namespace framework {

static std::string_view ClassOf(const IService& service) { return SimpleName(typeid(service)); }

TaskPointer BehaviourService::GetInitializer(ServiceResolver& resolver) {
    taskFactory_ = &resolver.TaskFactory();
    return taskFactory_->FromEnumerableAction([this, &resolver] { return InitService(resolver); });
}

Routine BehaviourService::InitService(ServiceResolver&) { co_return; }

static Routine Nothing() { co_return; }

TaskPointer NullService::GetInitializer(ServiceResolver& resolver) {
    return resolver.TaskFactory().FromEnumerableAction([] { return Nothing(); });
}

// What is known

bool ServiceResolver::IsServiceKnown(std::type_index type) const {
    return std::ranges::any_of(unprovided_, [&](const Kind* kind) { return kind->type == type; }) ||
           std::ranges::any_of(provided_, [&](const auto& entry) { return entry.first->type == type; });
}

bool ServiceResolver::IsProviderKnown(const IService* provider) const {
    const auto is = [&](const Pointer& known) { return known.get() == provider; };
    return std::ranges::any_of(dormant_, [&](const Dormant& entry) { return is(entry.provider); }) || std::ranges::any_of(failed_, is) ||
           std::ranges::any_of(active_, is);
}

bool ServiceResolver::AddService(const Kind& kind) {
    if (!kind.isService) {
        CoreLogger::LogWarning(loggerModule_, "cannot add incompatible type {0} to loader of {1}", kind.name, "IService");
        return false;
    }
    if (IsServiceKnown(kind.type)) CoreLogger::LogDebug(loggerModule_, "service {0} already handled by this container", kind.name);
    else unprovided_.push_back(&kind);
    return true;
}

int ServiceResolver::AddSilently(const Kind& kind) {
    if (!kind.isService || IsServiceKnown(kind.type)) return 0;
    unprovided_.push_back(&kind);
    return 1;
}

void ServiceResolver::AddProvider(IService* provider, int priority) {
    if (IsProviderKnown(provider)) {
        CoreLogger::LogDebug(loggerModule_, "provider {0} already handled by this container", ClassOf(*provider));
        return;
    }
    dormant_.push_back({Pointer(Pointer(), provider), priority});
}

int ServiceResolver::AddProviders(const std::vector<Ref<IService>>& providers) {
    int added = 0;
    for (const Ref<IService>& provider : providers) {
        if (!provider || IsProviderKnown(provider.Get())) continue;
        AddProvider(provider.Get());
        ++added;
    }
    return added;
}

void ServiceResolver::AddFactory(Factory factory) {
    for (Factory& known : factories_)
        if (*known.provider == *factory.provider) {
            known = std::move(factory);
            return;
        }
    factories_.push_back(std::move(factory));
}

std::vector<IService*> ServiceResolver::ActiveProviders() const {
    std::vector<IService*> all;
    for (const Pointer& provider : active_) all.push_back(provider.get());
    return all;
}

std::vector<IService*> ServiceResolver::Providers() const {
    std::vector<IService*> all;
    for (const Dormant& entry : dormant_) all.push_back(entry.provider.get());
    for (const Pointer& provider : active_) all.push_back(provider.get());
    return all;
}

// Resolution

IService* ServiceResolver::Provided(const Kind& kind) const {
    for (const auto& [known, provider] : provided_)
        if (known->type == kind.type) return provider.get();
    return nullptr;
}

IService* ServiceResolver::FetchService(const Kind& kind) {
    if (IService* const known = Provided(kind)) return known;
    if (!IsServiceKnown(kind.type)) {
        CoreLogger::LogNotice(loggerModule_, "requested service {0} is not known to this container!", kind.name);
    } else
        for (const Pointer& provider : active_)
            if (kind.implementedBy(provider.get())) {
                CoreLogger::LogDebug(loggerModule_, "adding service {0}, provided by {1}", kind.name, ClassOf(*provider));
                provided_.emplace_back(&kind, provider);
                return provider.get();
            }
    CoreLogger::LogDebug(loggerModule_, "adding service {0}, now looking for provider...", kind.name);
    return nullptr;
}

std::vector<ServiceResolver::Dormant> ServiceResolver::Candidates(const Kind& kind) const {
    std::vector<Dormant> candidates;
    for (const Dormant& entry : dormant_)
        if (kind.implementedBy(entry.provider.get())) candidates.push_back(entry);
    std::ranges::stable_sort(candidates, {}, &Dormant::priority);
    return candidates;
}

void ServiceResolver::Succeed(const Kind& kind, const Pointer& provider) {
    CoreLogger::LogDebug(loggerModule_, "successfully iniialized provider {0} for service {1}", ClassOf(*provider), kind.name);
    provided_.emplace_back(&kind, provider);
    std::erase_if(dormant_, [&](const Dormant& entry) { return entry.provider == provider; });
    active_.push_back(provider);
    std::erase_if(unprovided_, [&](const Kind* known) { return known->type == kind.type; });
}

void ServiceResolver::Fail(const Kind& kind, const Pointer& provider) {
    CoreLogger::LogWarning(loggerModule_, "failed to initalize provider {0} for service {1}", ClassOf(*provider), kind.name);
    std::erase_if(dormant_, [&](const Dormant& entry) { return entry.provider == provider; });
    failed_.push_back(provider);
}

bool ServiceResolver::InitNow(IService& provider) {
    const TaskPointer task = provider.GetInitializer(*this);
    return task && TaskEndingExtensions::IsOk(task->Handle());
}

// Now within this call, else over as many frames as it takes.
Routine ServiceResolver::Init(IService& provider, bool now, bool* good) {
    const TaskPointer task = now ? nullptr : provider.GetInitializer(*this);
    *good = now && InitNow(provider);
    if (!task) co_return;
    const auto ending = std::make_shared<std::optional<TaskEnding>>();
    task->Start([ending](TaskEnding how) { *ending = how; }, -1);
    while (!*ending) co_await NextFrame{};
    *good = TaskEndingExtensions::IsOk(**ending);
}

Routine ServiceResolver::Activate(const Kind* kind, bool now) {
    bool good = false;
    for (const Dormant& candidate : Candidates(*kind)) {
        co_await Init(*candidate.provider, now, &good);
        if (good) co_return Succeed(*kind, candidate.provider);
        Fail(*kind, candidate.provider);
    }
    for (const Factory& factory : std::vector(factories_)) {
        if (std::ranges::find(factory.services, kind->type) == factory.services.end()) continue;
        const Pointer made = factory.make();
        if (!made) continue;
        co_await Init(*made, now, &good);
        if (good) co_return Succeed(*kind, made);
        CoreLogger::LogDebug(loggerModule_, "failed to initalize provider for service {0}", kind->name);
    }
}

IService* ServiceResolver::Find(const Kind& kind) {
    if (IService* const known = FetchService(kind)) return known;
    Activate(&kind, true).RunToEnd();
    return Provided(kind);
}

void ServiceResolver::Find(const Kind& kind, Handler handler) {
    if (IService* const known = FetchService(kind)) return handler(TaskEnding::Done, known);
    // However the search ends, by an error too, whoever asked is answered.
    const auto answer = [this, &kind, handler](TaskEnding) {
        IService* const found = Provided(kind);
        handler(found ? TaskEnding::Done : TaskEnding::Cancelled, found);
    };
    taskFactory_.FromEnumerableAction([this, &kind] { return Activate(&kind, false); })->Start(answer, -1);
}

void ServiceResolver::StartProviders() {
    CoreLogger::LogDebug(loggerModule_, "resolver starting all providers...");
    for (const Kind* kind : std::vector(unprovided_))
        if (const IService* const provider = Find(*kind))
            CoreLogger::LogDebug(loggerModule_, "resolver will now provide for service {0} with {1}", kind->name, ClassOf(*provider));
}

}  // namespace framework
