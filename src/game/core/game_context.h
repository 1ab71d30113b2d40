// The game's own context: its data, its record, its signals and commands. Every part of the game adds its own bindings:
//
//     const GameBindings coins{[](GameContext& context) { context.Singleton<CoinSignal>(); }};
#pragma once

#include "core/context/base_context.h"
#include "game/core/game_data.h"
#include "game/core/game_record.h"

namespace game {

class GameContext : public BaseContext {
public:
    explicit GameContext(Component& view);
};

class GameBindings {
public:
    using Bind = void (*)(GameContext& context);
    explicit GameBindings(Bind bind);
};

template <class State>
struct Shares : GameBindings {
    Shares() : GameBindings([](GameContext& context) { context.Value<State>(&State::Instance()); }) {}
};

}  // namespace game
