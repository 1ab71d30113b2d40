// Finds who provides a service: among providers that exist, by priority, then among factories. The first one whose
// initialisation ends well is the answer from then on; one that fails is never asked again.
#pragma once

#include <typeindex>

#include "core/services/service.h"

namespace framework {

class ServiceResolver {
public:
    explicit ServiceResolver(ITaskFactory& taskFactory, int loggerModule = 0) : taskFactory_(taskFactory), loggerModule_(loggerModule) {}

    // The services that are expected. What is no `IService` is refused.
    template <class T>
    bool AddService() {
        return AddService(KindOf<T>());
    }
    template <class... T>
    int AddServices() {
        return (AddSilently(KindOf<T>()) + ... + 0);
    }
    // Smaller priorities are tried first. The provider must live as long as the resolver.
    void AddProvider(IService* provider, int priority = 0);
    int AddProviders(const std::vector<Ref<IService>>& providers);
    // A factory for a class of provider, with the services that the class implements.
    template <class Provider, class... Services>
    void AddProvider(std::function<std::shared_ptr<Provider>()> factory) {
        AddFactory({&typeid(Provider), {std::type_index(typeid(Services))...}, [factory] { return std::shared_ptr<IService>(factory()); }});
    }
    template <class T>
    bool IsServiceKnown() const {
        return IsServiceKnown(typeid(T));
    }
    bool IsProviderKnown(const IService* provider) const;

    // Now, or none. An initialisation that needs later frames cannot end here.
    template <class T>
    T* Get() {
        return dynamic_cast<T*>(Find(KindOf<T>()));
    }
    // The handler is called once, at once if the service is there already.
    template <class T>
    void Get(std::function<void(TaskEnding, T*)> handler) {
        Find(KindOf<T>(), [handler](TaskEnding ending, IService* service) { handler(ending, dynamic_cast<T*>(service)); });
    }
    void StartProviders();

    std::vector<IService*> ActiveProviders() const;
    std::vector<IService*> Providers() const;  // dormant ones first
    ITaskFactory& TaskFactory() const { return taskFactory_; }
    bool InitNow(IService& provider);

private:
    struct Kind {
        std::type_index type;
        std::string_view name;
        bool isService;
        bool (*implementedBy)(IService*);
    };
    using Pointer = std::shared_ptr<IService>;
    struct Dormant {
        Pointer provider;
        int priority;
    };
    struct Factory {
        const std::type_info* provider;
        std::vector<std::type_index> services;
        std::function<Pointer()> make;
    };
    using Handler = std::function<void(TaskEnding, IService*)>;

    template <class T>
    static const Kind& KindOf() {
        static const Kind kind{typeid(T), NameOf<T>(), std::is_base_of_v<IService, T>,
                               [](IService* service) { return dynamic_cast<T*>(service) != nullptr; }};
        return kind;
    }
    bool AddService(const Kind& kind);
    int AddSilently(const Kind& kind);
    void AddFactory(Factory factory);
    bool IsServiceKnown(std::type_index type) const;
    IService* Provided(const Kind& kind) const;
    IService* FetchService(const Kind& kind);
    IService* Find(const Kind& kind);
    void Find(const Kind& kind, Handler handler);
    Routine Init(IService& provider, bool now, bool* good);
    Routine Activate(const Kind* kind, bool now);
    std::vector<Dormant> Candidates(const Kind& kind) const;
    void Succeed(const Kind& kind, const Pointer& provider);
    void Fail(const Kind& kind, const Pointer& provider);

    ITaskFactory& taskFactory_;
    int loggerModule_;
    std::vector<Pointer> active_, failed_;
    std::vector<Dormant> dormant_;
    std::vector<Factory> factories_;
    std::vector<const Kind*> unprovided_;
    std::vector<std::pair<const Kind*, Pointer>> provided_;
};

}  // namespace framework
