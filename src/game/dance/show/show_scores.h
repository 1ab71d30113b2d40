// What a show is worth: three scores of a hundred, and the fans that it wins. The values lie in `GameData`, where the last
// screen of the show reads them; only the fans go into the player's record.
#pragma once

#include "game/core/game_data.h"
#include "game/core/scene_categories.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/show_state.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/hair_data.h"
#include "game/kit/main_controller.h"

namespace game {

class ShowScores : public GameView {
public:
    void SetDesignDanceScore();  // of the moves
    void SetStyleScore();        // of dress, make-up and hair
    void SetFitnessScore();      // of the training
    void SetDanceScore(int hits, int taps);
    // The first shows of a player always end alike. The fans are hers from now on.
    void ResultScoreAndFansData();

    static int FansOf(int style, int fitness, int dance, int shows);

private:
    template <class Items>
    bool AnyByVideo(const Items& items) const {
        return std::ranges::any_of(items, [this](const auto& id) { return categories->GetExistRvButtonData(id); });
    }
    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<SceneCategories> categories{this};
    Inject<HairData> hairData{this};
    Inject<DanceDesignState> design{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePlayerDressController> dressController{this};
};

}  // namespace game
