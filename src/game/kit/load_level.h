// The one way in which any screen goes over to another place of the game.
#pragma once

#include "engine/command.h"
#include "game/core/game_record.h"
#include "kernel/services/modality.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

struct GameLoadLevelSignal : Signal<GameSceneID> {};
struct GameDelayLoadLevelSignal : Signal<bool> {};  // a new scene asks to wait with the reveal, or lets it go on
struct GameLoadLevelFinishedSignal : Signal<> {};

// Covers the screen, ends the old scene, goes through the empty level to the new one, waits until it is ready, and uncovers
// it. One change at a time; what is asked for meanwhile is dropped. If there is no such level, the player is brought to the
// main scene instead.
class GameLoadLevelButtonCommand : public Command {
public:
    void Execute() override;

    // True while nothing changes.
    static bool Finished();

private:
    Routine Change(std::string level);
    Routine SwitchTo(std::string level);
    void OnDelay(bool delay) { delayLoadLevel_ = delay; }

    Payload<GameSceneID> targetSceneId{this};
    Inject<GameDelayLoadLevelSignal> delaySignal{this};
    Inject<GameLoadLevelFinishedSignal> fishedSignal{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<SoundManager> soundManager{this};
    Inject<IModalityManager> modalityManager{this};
    bool delayLoadLevel_ = false, loaded_ = false, failed_ = false;
};

}  // namespace game
