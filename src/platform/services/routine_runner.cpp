/*
 * Hosts the routines on an empty component, which is added to the view object of the first
 * context.
 */
#include "platform/services/routine_runner.h"

#include "core/context/main_context.h"

namespace framework {

namespace {

class RoutineRunnerBehaviour : public Component {
public:
    static void Describe(auto&) {}
};
const Registered<RoutineRunnerBehaviour> registered;
const BindingGroup binding{[](MainContext& context) { context.Singleton<RoutineRunner, IRoutineRunner>().Shared(); }};

}  // namespace

// Has to run before StartCoroutine, which needs host_. The cast is unchecked, so the first context
// must be a BaseContext.
void RoutineRunner::OnInjected() { host_ = static_cast<BaseContext*>(Context::First())->View()->object->Add<RoutineRunnerBehaviour>(); }

RoutineHandle RoutineRunner::StartCoroutine(Routine routine) { return host_->StartRoutine(std::move(routine)); }

}  // namespace framework
