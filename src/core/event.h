// An event of one object: whoever added a function is called when it is raised, in the order of adding.
//
// The functions that stood there when it was raised are all called, also those removed meanwhile; an error in one is
// logged and keeps nobody else from hearing. For events that outlive their listeners use `Signal`, whose listeners end with
// their owner.
#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/log.h"

namespace framework {

template <class... Values>
class Event {
public:
    using Handler = std::function<void(Values...)>;

    // The number takes it away again.
    int Add(Handler handler) {
        if (!handler) return 0;
        const std::lock_guard lock(mutex_);
        auto next = handlers_ ? std::make_shared<List>(*handlers_) : std::make_shared<List>();
        next->push_back({++last_, std::move(handler)});
        handlers_ = std::move(next);
        return last_;
    }
    void Remove(int number) {
        const std::lock_guard lock(mutex_);
        if (!handlers_) return;
        auto next = std::make_shared<List>(*handlers_);
        std::erase_if(*next, [&](const Entry& entry) { return entry.number == number; });
        handlers_ = std::move(next);
    }
    void Raise(Values... values) const {
        std::shared_ptr<const List> handlers;
        {
            const std::lock_guard lock(mutex_);
            handlers = handlers_;
        }
        if (!handlers) return;
        for (const Entry& entry : *handlers) try {
                entry.handler(values...);
            } catch (...) { engine::Log::Exception("a listener of an event"); }
    }

private:
    struct Entry {
        int number;
        Handler handler;
    };
    using List = std::vector<Entry>;
    mutable std::mutex mutex_;
    std::shared_ptr<const List> handlers_;
    int last_ = 0;
};

}  // namespace framework
