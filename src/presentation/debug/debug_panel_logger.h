// Listens to the log for as long as it lives; the lines also go where they went before.
#pragma once

#include "core/event.h"
#include "engine/log.h"

namespace framework {

class DebugPanelLogger {
public:
    DebugPanelLogger() {
        former_ = engine::Log::Redirect([this](engine::Log::Kind kind, std::string_view line) { Take(kind, line); });
    }
    ~DebugPanelLogger() { engine::Log::Redirect(former_); }
    DebugPanelLogger(const DebugPanelLogger&) = delete;
    Event<const std::string&> OnLogEvent;  // not of exceptions

private:
    void Take(engine::Log::Kind kind, std::string_view line) {
        const engine::Log::Taker own = engine::Log::Redirect(former_);
        engine::Log::Write(kind, line);
        if (kind != engine::Log::Kind::Exception) OnLogEvent.Raise(std::string(line));
        engine::Log::Redirect(own);
    }
    engine::Log::Taker former_;
};

}  // namespace framework
