/*
 * Builds multi-frame work out of smaller pieces. The combining functions store factories rather
 * than routines, so each run makes its routines anew. The coroutines are functions that take their
 * arguments by value: a coroutine keeps its parameters in its own frame, while what a lambda
 * captured goes when the lambda goes.
 */
#include "core/tasks/enumerable_action.h"

namespace framework {

EnumerableAction::Pointer EnumerableAction::Null() { return Create(&NullAction, 1, "NullAction"); }

Routine EnumerableAction::WrapAction(std::function<void()> action) {
    action();
    co_return;
}

EnumerableAction::Pointer EnumerableAction::FromAction(std::function<void()> action, int estimatedIterations, std::string name) {
    return Create([action = std::move(action)] { return WrapAction(action); }, estimatedIterations, std::move(name));
}

EnumerableAction::Pointer EnumerableAction::FromPredicate(std::function<bool()> predicate, std::string name) {
    return Create([predicate = std::move(predicate)] { return WaitForPredicate(predicate); }, NoEstimate, std::move(name));
}

Routine EnumerableAction::FromActions(std::vector<std::function<void()>> actions) {
    for (const auto& action : actions) {
        action();
        // A frame passes after the last action too: three actions run in three frames and the
        // routine ends in the fourth.
        co_await NextFrame{};
    }
}

Routine EnumerableAction::WaitForPredicate(std::function<bool()> predicate, float timeout) {
    // The limit is checked before the test: with a time-out of 0.5, a pass at 0.4 seconds still
    // asks the predicate, one at 0.6 ends without asking.
    const float begin = Time::Now();
    while (!(timeout >= 0 && Time::Now() - begin > timeout) && !predicate()) co_await NextFrame{};
}

static Routine InTurn(std::vector<RoutineFactory> factories) {
    for (const RoutineFactory& factory : factories) co_await factory();
}

static Routine SideBySide(std::vector<RoutineFactory> factories) {
    std::vector<Routine> running;
    for (const RoutineFactory& factory : factories) running.push_back(factory());
    do {
        std::vector<Routine> next;
        // Routines that have ended drop out, the others keep their order.
        for (Routine& routine : running)
            if (routine.Step()) next.push_back(std::move(routine));
        running = std::move(next);
        co_await NextFrame{};
    } while (!running.empty());
}

static Routine OneThenOther(RoutineFactory first, RoutineFactory second) {
    for (const RoutineFactory& factory : {first, second}) {
        // Stepped by hand, so a longer wait inside counts as one frame, unlike in `InTurn`. The
        // second starts in the frame in which the first ends.
        Routine routine = factory();
        while (routine.Step()) co_await NextFrame{};
    }
}

RoutineFactory EnumerableAction::Serialize(std::vector<RoutineFactory> factories) {
    return [factories = std::move(factories)] { return InTurn(factories); };
}

EnumerableAction::Pointer EnumerableAction::Serialize(std::vector<Pointer> actions) {
    std::vector<RoutineFactory> factories;
    // Calling `Run` keeps what a derived action adds to it, such as reporting a result.
    for (const Pointer& action : actions) factories.push_back([action] { return action->Run(); });
    return Create(Serialize(std::move(factories)));
}

RoutineFactory EnumerableAction::Parallelize(std::vector<RoutineFactory> factories) {
    return [factories = std::move(factories)] { return SideBySide(factories); };
}

RoutineFactory EnumerableAction::Concat(RoutineFactory first, RoutineFactory second) {
    return [first = std::move(first), second = std::move(second)] { return OneThenOther(first, second); };
}

EnumerableAction::Pointer EnumerableAction::Concat(Pointer first, Pointer second) {
    return Create(Concat([first] { return first->Run(); }, [second] { return second->Run(); }));
}

}  // namespace framework
