#include "game/core/game_context.h"

#include "kernel/context/context_root.h"

namespace game {

namespace {

std::vector<GameBindings::Bind>& All() {
    static std::vector<GameBindings::Bind> all;
    return all;
}

const GameRoot::Maker maker{[](GameRoot& root) -> std::unique_ptr<BaseContext> { return std::make_unique<GameContext>(root); }};

const GameBindings own{[](GameContext& context) {
    context.Singleton<StartSignal>();
    context.Singleton<OnDestroySignal>();
    context.Singleton<GameRecordStateModel>();
    context.Value<GameData>(&GameData::Instance());
}};

}  // namespace

GameBindings::GameBindings(Bind bind) { All().push_back(bind); }

GameContext::GameContext(Component& view) : BaseContext(view) {
    for (const GameBindings::Bind bind : All()) bind(*this);
}

}  // namespace game
