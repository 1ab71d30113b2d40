// Buttons that lead to another place without anything else, and what notes how the player came there.
#pragma once

#include "game/kit/load_level.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

class GameLoadLevelModelView : public GameView {
public:
    GameSceneID bulidSceneId = GameSceneID::None;
    static void Describe(auto& type) { FIELDS(type, bulidSceneId); METHODS(type, LoadLevel); }
    void LoadLevel();

private:
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<SoundManager> soundManager{this};
};

// Beside a button: the next scene reports this way of entering.
class GameFlurryClickEnterSceneType : public GameView {
public:
    EnteySceneClickType mType = EnteySceneClickType::From_Other;
    bool handleClick = false;
    static void Describe(auto& type) { FIELDS(type, mType, handleClick); }
    void OnPointerClick(PointerEvent& event) override;

private:
    Inject<GameData> gameData{this};
};

}  // namespace game
