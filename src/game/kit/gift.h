// A present that glows, opens by itself or by a tap, and lets out a coin.
#pragma once

#include "game/core/game_data.h"
#include "game/kit/coins.h"
#include "presentation/views/back_key_view.h"

namespace game {

struct GiftGoldMoveFinishSignal : Signal<> {};  // the reward of a venue has been earned

class GameGiftView : public BackKeyView {
public:
    Ref<Object> star, lighting, starPar;
    static void Describe(auto& type) {
        FIELDS(type, star, lighting, starPar);
        METHODS(type, OnButtonClicked);
    }
    void OnStart() override;
    void OnPointerClick(PointerEvent&) override { OnButtonClicked(); }
    void OnButtonClicked();
    bool HandleBackButtonPress() override {
        OnButtonClicked();
        return true;
    }

protected:
    void OnRegister() override;

private:
    void EndScene(GameSceneID);
    Routine Wait();

    Inject<GiftGoldMoveFinishSignal> giftGoldMoveFinishSignal{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameData> gameData{this};
    bool isFirstClick_ = false;  // it can be opened
};

}  // namespace game
