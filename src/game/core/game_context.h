// The game's own context: its data, its record, its signals and commands. Every part of the game adds its own bindings:
//
//     const Singletons<CoinSignal, GiftSignal> signals;
//     const GameBindings coins{[](GameContext& context) { context.On<CoinSignal>().Run<CoinCommand>(); }};
#pragma once

#include "core/context/base_context.h"

namespace game {

using namespace framework;

class GameContext : public BaseContext {
public:
    explicit GameContext(Component& view);
};

class GameBindings {
public:
    using Bind = void (*)(GameContext& context);
    explicit GameBindings(Bind bind);
};

template <class... All>
struct Singletons : GameBindings {
    Singletons() : GameBindings([](GameContext& context) { (context.Singleton<All>(), ...); }) {}
};

template <class State>
struct Shares : GameBindings {
    Shares() : GameBindings([](GameContext& context) { context.Value<State>(&State::Instance()); }) {}
};

}  // namespace game
