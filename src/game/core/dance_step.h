// What goes on in the show and in the design of its dance. When it changes, the manager of the scene hears it first.
#pragma once

#include "engine/signal.h"
#include "engine/type.h"

namespace game {

enum class DanceStep : int { None, Start, DesignStage, DesignDance, PlayDance, Finished, ShowFinalScore, ViewVideo, Replay };

struct ProcessDanceStepSignal : engine::Signal<DanceStep> {};

}  // namespace game

template <>
struct engine::Names<game::DanceStep> {
    using enum game::DanceStep;
    static constexpr std::pair<std::string_view, game::DanceStep> list[] = {
        {"None", None}, {"Start", Start}, {"DesignStage", DesignStage}, {"DesignDance", DesignDance}, {"PlayDance", PlayDance},
        {"Finished", Finished}, {"ShowFinalScore", ShowFinalScore}, {"ViewVideo", ViewVideo}, {"Replay", Replay}};
};
