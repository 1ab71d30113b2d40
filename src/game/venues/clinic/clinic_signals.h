// How the clinic's manager, its tools and the sick spots on the patient talk with each other, and what they all must know.
#pragma once

#include <array>

#include "engine/signal.h"
#include "engine/type.h"
#include "game/core/room_state.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

enum class GameClinicItemId { None, Injector, Termomete, Stethoscope, Pill, Spray, Corron, IceBag, Perspective };
enum class MoveType { Up, Down };

// Which tools have done their work in this visit. Ask for it by `Inject<ClinicState>`.
class ClinicState : public RoomState<ClinicState> {
public:
    void InitClinicData() { done_ = {}; }
    bool GetClinicItemState(GameClinicItemId tool) const { return done_.at(static_cast<size_t>(tool)); }
    void SetClinicItemState(GameClinicItemId tool, bool done) { done_.at(static_cast<size_t>(tool)) = done; }

private:
    std::array<bool, 9> done_{};
};

struct ClinicPlayAniSignal : Signal<GameClinicItemId> {};  // this tool has done its work
struct IsClinicCanDragSignal : Signal<bool> {};            // not while the patient answers a tool, or bones are mended
struct PlayStandLoopSignal : Signal<> {};                  // a tool is held: she stands still
struct StopPlayStandLoopSignal : Signal<> {};
struct PlaySparyAnimSingal : Signal<> {};                    // one of several spots is well again
struct ClinicTipSignal : Signal<GameClinicItemId, bool> {};  // show where this tool belongs, or no longer
struct SprayHandTipSignal : Signal<bool> {};
struct BornValueAddSignal : Signal<> {};  // a piece of bone is in its place
struct CloseBornGameSignal : Signal<> {};
struct ClinicItemUpDownStateSignal : Signal<MoveType> {};  // a tray is done: the first one goes up, the second one down

}  // namespace game

NAMES(game::GameClinicItemId, None, Injector, Termomete, Stethoscope, Pill, Spray, Corron, IceBag, Perspective)
NAMES(game::MoveType, Up, Down)
