// Listens to the log for as long as it lives; the lines also go where they went before.
#pragma once

#include "core/event.h"

namespace framework {

class DebugPanelLogger {
public:
    DebugPanelLogger();
    ~DebugPanelLogger();
    DebugPanelLogger(const DebugPanelLogger&) = delete;
    Event<const std::string&> OnLogEvent;  // not of exceptions

private:
    void Take(engine::Log::Kind kind, std::string_view line);
    engine::Log::Taker former_;
};

}  // namespace framework
