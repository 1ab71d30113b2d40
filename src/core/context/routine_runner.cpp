#include "core/context/routine_runner.h"

#include "core/context/main_context.h"

namespace framework {

namespace {

class RoutineRunnerBehaviour : public Component {};
const Registered<RoutineRunnerBehaviour> registered;

class RoutineRunner : public IRoutineRunner, public Injectable {
public:
    void OnInjected() override { host_ = static_cast<BaseContext*>(Context::First())->View()->object->Add<RoutineRunnerBehaviour>(); }
    RoutineHandle StartCoroutine(Routine routine) override { return host_->StartRoutine(std::move(routine)); }
    void StopCoroutine(RoutineHandle handle) override { handle.Stop(); }

private:
    Ref<Component> host_;
};
const BindingGroup binding{[](MainContext& context) { context.Singleton<RoutineRunner, IRoutineRunner>().Shared(); }};

}  // namespace

}  // namespace framework
