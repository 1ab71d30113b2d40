// Something that will be there later, or has failed. Settles once; later answers are ignored. Who asks after that is
// answered at once. Routines may wait for it: `co_await promise.Settled()`.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/routine.h"

namespace engine {

struct Nothing {};

template <class T = Nothing>
class Promise {
public:
    Promise() : state_(std::make_shared<State>()) {}
    static Promise Of(T value) {
        Promise done;
        done.Resolve(std::move(value));
        return done;
    }
    static Promise Failing(std::string error) {
        Promise done;
        done.Fail(std::move(error));
        return done;
    }
    static Promise Done() requires std::is_same_v<T, Nothing> { return Of({}); }

    const Promise& Then(std::function<void(const T&)> action) const {
        if (state_->value) action(*state_->value);
        else if (!state_->error) state_->actions.push_back(std::move(action));
        return *this;
    }
    const Promise& Then(std::function<void()> action) const requires std::is_same_v<T, Nothing> {
        return Then([action = std::move(action)](const T&) { action(); });
    }
    const Promise& OnFail(std::function<void(const std::string&)> action) const {
        if (state_->error) action(*state_->error);
        else if (!state_->value) state_->failures.push_back(std::move(action));
        return *this;
    }
    // What `next` promises once the value is there. Fails as either of them does.
    template <class Next>
    std::invoke_result_t<Next, const T&> AndThen(Next next) const {
        std::invoke_result_t<Next, const T&> last;
        const auto fail = [last](const std::string& error) { last.Fail(error); };
        OnFail(fail);
        Then([last, fail, next](const T& value) { next(value).OnFail(fail).Then([last](const auto& made) { last.Resolve(made); }); });
        return last;
    }

    void Resolve(T value = {}) const {
        if (Pending()) Settle([&] { state_->value = std::move(value); });
    }
    void Fail(std::string error) const {
        if (Pending()) Settle([&] { state_->error = std::move(error); });
    }

    bool Pending() const { return !state_->value && !state_->error; }
    bool Failed() const { return state_->error.has_value(); }
    const std::optional<T>& Value() const { return state_->value; }
    Until Settled() const {
        return {[state = state_] { return state->value || state->error; }};
    }

private:
    struct State {
        std::optional<T> value;
        std::optional<std::string> error;
        std::vector<std::function<void(const T&)>> actions;
        std::vector<std::function<void(const std::string&)>> failures;
    };
    template <class Set>
    void Settle(Set set) const {
        const std::shared_ptr<State> state = state_;  // an action may drop the promise
        set();
        const auto actions = std::exchange(state->actions, {});
        const auto failures = std::exchange(state->failures, {});
        if (state->value)
            for (const auto& action : actions) action(*state->value);
        else
            for (const auto& failure : failures) failure(*state->error);
    }

    std::shared_ptr<State> state_;
};

}  // namespace engine
