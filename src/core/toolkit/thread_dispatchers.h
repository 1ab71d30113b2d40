// The way back for work that was done elsewhere: any thread hands an action in, the game's thread runs it at one moment of
// the frame. An action that is handed in by another one runs the next time.
#pragma once

#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "core/framework.h"

namespace framework {

class EngineThreadDispatcher : public Component {
public:
    void OnCreated() override { InitThread(); }
    virtual bool IsOnThread() const { return thread_ == std::this_thread::get_id(); }
    virtual void Enqueue(std::function<void()> action) {
        const std::lock_guard guard(lock_);
        pending_.push_back(std::move(action));
    }

protected:
    virtual void InitThread() { thread_ = std::this_thread::get_id(); }
    // An error in an action goes to the engine; those behind it run later.
    void Execute() {
        {
            const std::lock_guard guard(lock_);
            if (executing_.empty()) std::swap(pending_, executing_);
        }
        while (!executing_.empty()) {
            const std::function<void()> action = std::move(executing_.front());
            executing_.pop_front();
            if (action) action();
        }
    }

private:
    std::thread::id thread_;
    std::mutex lock_;
    std::deque<std::function<void()>> pending_, executing_;
};

class EngineThreadUpdateDispatcher : public EngineThreadDispatcher {
public:
    void OnUpdate() override { Execute(); }
};

class EngineThreadLateUpdateDispatcher : public EngineThreadDispatcher {
public:
    void OnLateUpdate() override { Execute(); }
};

class EngineThreadEndOfFrameDispatcher : public EngineThreadDispatcher {
protected:
    void InitThread() override {
        EngineThreadDispatcher::InitThread();
        StartRoutine(RunAtEndOfFrames());
    }

private:
    Routine RunAtEndOfFrames() {
        for (;;) {
            co_await EndOfFrame{};
            try {
                Execute();
            } catch (...) { Log::Exception(object->Name()); }
        }
    }
};

}  // namespace framework
