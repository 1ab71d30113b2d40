// A service is an object that can say how it is initialised. Only when that ends well does it serve anybody.
#pragma once

#include "core/tasks/task_factory.h"

namespace framework {

class ServiceResolver;
using IServiceResolver = ServiceResolver;

class IService {
public:
    virtual ~IService() = default;
    virtual TaskPointer GetInitializer(ServiceResolver& resolver) = 0;
};

// A service that is a component, with an initialisation over several frames if it needs one.
class BehaviourService : public Component, public virtual IService {
public:
    TaskPointer GetInitializer(ServiceResolver& resolver) override;

protected:
    virtual Routine InitService(ServiceResolver& resolver);
    ITaskFactory* taskFactory_ = nullptr;
};

// A plain object whose initialisation does nothing.
class NullService : public virtual IService {
public:
    TaskPointer GetInitializer(ServiceResolver& resolver) override;
};

}  // namespace framework
