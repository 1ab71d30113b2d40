#include "game/core/game_context.h"

#include "game/core/dance_step.h"
#include "game/core/game_data.h"
#include "game/core/game_record.h"
#include "kernel/context/context_root.h"
#include "presentation/kit/id_buttons.h"
#include "presentation/music/music_manager.h"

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

// Of buttons, and of the player's own music.
const Singletons<GameCommonIdButtonSignal, GameCommonNameButtonSignal, HandleCommonNameButtonSignal, ChangeSwitchButtonStatusSignal> buttons;
const GameBindings touches{[](GameContext& context) {
    context.On<GameUITouchDownAnimationSignal>().Run<GameUITouchDownAnimationCommand>();
    context.On<GameUITouchUpAnimationSignal>().Run<GameUITouchUpAnimationCommand>();
}};
const Singletons<MusicManager, MusicPickedSongSignal, MusicUserDidCancelPickingSignal, MusicReceivedMusicStatusSignal, MusicSongPlayingFinishSignal,
                 MusicSongIsPreparedToPlaySignal, MusicGetCountryCodeFinishedSignal, MusicCheckAppleMusicsubscriptionFinishedSignal>
    music;
const Singletons<ProcessDanceStepSignal> dance;

}  // namespace

GameBindings::GameBindings(Bind bind) { All().push_back(bind); }

GameContext::GameContext(Component& view) : BaseContext(view) {
    for (const GameBindings::Bind bind : All()) bind(*this);
}

}  // namespace game
