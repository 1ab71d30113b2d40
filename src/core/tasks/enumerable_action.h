// Named work over several frames that can be run again: each run is a fresh routine.
#pragma once

#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "core/event.h"
#include "core/framework.h"

namespace framework {

using RoutineFactory = std::function<Routine()>;

class IEnumerableAction : public std::enable_shared_from_this<IEnumerableAction> {
public:
    virtual ~IEnumerableAction() = default;
    virtual Routine Run() = 0;
    // The part of the work done after so many steps; more than 1 when it takes longer than estimated.
    virtual float EstimateProgress(int iteration) const = 0;
    virtual const std::string& Name() const = 0;
};

class EnumerableAction {
public:
    using Pointer = std::shared_ptr<IEnumerableAction>;
    static constexpr int NoEstimate = std::numeric_limits<int>::max();

    class Action : public IEnumerableAction {
    public:
        Action(RoutineFactory factory, int estimatedIterations, std::string name)
            : factory_(std::move(factory)), estimated_(estimatedIterations), name_(std::move(name)) {}
        Routine Run() override { return factory_(); }
        float EstimateProgress(int iteration) const override { return static_cast<float>(iteration) / static_cast<float>(estimated_); }
        const std::string& Name() const override { return name_; }

    private:
        RoutineFactory factory_;
        int estimated_;
        std::string name_;
    };

    // Work with a result, read and reported when a run has ended.
    template <class T>
    class ActionWithResult : public Action {
    public:
        ActionWithResult(RoutineFactory factory, std::function<T()> result) : ActionWithResult(factory, result, NoEstimate, "") {}
        ActionWithResult(RoutineFactory factory, std::function<T()> result, int estimatedIterations, std::string name = "<unkonwn>")
            : Action(std::move(factory), estimatedIterations, std::move(name)), result_(std::move(result)) {}
        Routine Run() override { return Report(Action::Run(), {shared_from_this(), this}); }
        Routine Run(std::function<void(T)> handler) {  // which also hears of later runs
            ResultSet.Add(std::move(handler));
            return Run();
        }
        Event<T> ResultSet;

    private:
        static Routine Report(Routine work, std::shared_ptr<ActionWithResult> self) {
            co_await std::move(work);
            self->ResultSet.Raise(self->result_());
        }
        std::function<T()> result_;
    };

    static Pointer Null();  // ends at its first step
    static Pointer Create(RoutineFactory factory, int estimatedIterations = NoEstimate, std::string name = {}) {
        return std::make_shared<Action>(std::move(factory), estimatedIterations, std::move(name));
    }
    static Pointer FromAction(std::function<void()> action, int estimatedIterations = NoEstimate, std::string name = {});
    static Pointer FromPredicate(std::function<bool()> predicate, std::string name = {});

    static Routine NullAction() { co_return; }
    // A routine that calls the action in its first step.
    static Routine WrapAction(std::function<void()> action);
    // One a frame.
    static Routine FromActions(std::vector<std::function<void()>> actions);
    // Ends when the test holds, or after so many seconds of game time if that is 0 or more.
    static Routine WaitForPredicate(std::function<bool()> predicate, float timeout = -1);
    // One after another, no frame in between; the waits of each are kept.
    static RoutineFactory Serialize(std::vector<RoutineFactory> factories);
    static Pointer Serialize(std::vector<Pointer> actions);
    // Each takes one step a frame, whatever it waits for.
    static RoutineFactory Parallelize(std::vector<RoutineFactory> factories);
    static RoutineFactory ParallelizeExpanded(std::vector<RoutineFactory> factories) { return Parallelize(std::move(factories)); }
    static RoutineFactory Concat(RoutineFactory first, RoutineFactory second);
    static Pointer Concat(Pointer first, Pointer second);
};

}  // namespace framework
