#include "presentation/debug/debug_panel_logger.h"

namespace framework {

using engine::Log;

DebugPanelLogger::DebugPanelLogger() {
    former_ = Log::Redirect([this](Log::Kind kind, std::string_view line) { Take(kind, line); });
}
DebugPanelLogger::~DebugPanelLogger() { Log::Redirect(former_); }

void DebugPanelLogger::Take(Log::Kind kind, std::string_view line) {
    const Log::Taker own = Log::Redirect(former_);
    Log::Write(kind, line);
    if (kind != Log::Kind::Exception) OnLogEvent.Raise(std::string(line));
    Log::Redirect(own);
}

}  // namespace framework
