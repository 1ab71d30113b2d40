// What the parts of a room share during a run and nothing stores: there is one of it.
//
//     class GymState : public RoomState<GymState> { ... };     in its header
//     static const Shares<GymState> gym;                       in its .cpp: now `Inject<GymState> gym{this}` finds it
#pragma once

#include "engine/engine.h"

namespace game {

template <class State>
class RoomState {
public:
    static State& Instance() {
        static engine::PerRun<State> state;
        return *state;
    }
};

}  // namespace game
