// How the clinic's manager, its tools and the sick spots on the patient talk with each other.
#pragma once

#include "engine/signal.h"
#include "game/venues/care_state.h"

namespace game {

using namespace framework;

enum class MoveType { Up, Down };

struct ClinicPlayAniSignal : Signal<GameClinicItemId> {};    // this tool has done its work
struct IsClinicCanDragSignal : Signal<bool> {};              // not while the patient answers a tool, or bones are mended
struct PlayStandLoopSignal : Signal<> {};                    // a tool is held: she stands still
struct StopPlayStandLoopSignal : Signal<> {};
struct PlaySparyAnimSingal : Signal<> {};                    // one of several spots is well again
struct ClinicTipSignal : Signal<GameClinicItemId, bool> {};  // show where this tool belongs, or no longer
struct SprayHandTipSignal : Signal<bool> {};
struct BornValueAddSignal : Signal<> {};                     // a piece of bone is in its place
struct CloseBornGameSignal : Signal<> {};
struct ClinicItemUpDownStateSignal : Signal<MoveType> {};    // a tray is done: the first one goes up, the second one down

}  // namespace game

template <>
struct engine::Names<game::MoveType> {
    static constexpr std::pair<std::string_view, game::MoveType> list[] = {{"Up", game::MoveType::Up}, {"Down", game::MoveType::Down}};
};
