// Shows on her face where the tool in the player's hand belongs: a string of lights round the lips, the lids, a cheek.
//
//     KiwaSignals::ShowOrHideToolTipSignal.Dispatch(AssetCategoryType::Makeup_Lipstick, true);
#pragma once

#include "game/core/game_data.h"
#include "game/core/scene_categories.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/views/game_view.h"

namespace game {

class GameToolTipsController : public GameView {
public:
    std::string eyeShadowTip = "ModelTemplates/Tip_Yanying", lipstickTip = "ModelTemplates/Tip_Zuichun", eyelineTip = "ModelTemplates/Tip_Yanxia",
                eyeLashTip = "ModelTemplates/Tip_Yanjiemao", cheekTip = "ModelTemplates/Tip_Saihong", nosestripTip = "ModelTemplates/Tip_Bitie",
                pouchTip = "ModelTemplates/Tip_Yandai", pimpleTip = "ModelTemplates/Tip_Pimples";
    static void Describe(auto& type) {
        FIELDS(type, eyeShadowTip, lipstickTip, eyelineTip, eyeLashTip, cheekTip, nosestripTip, pouchTip, pimpleTip);
    }

protected:
    void AddListeners() override { KiwaSignals::ShowOrHideToolTipSignal.Add<&GameToolTipsController::ShowOrHide>(this); }

private:
    void ShowOrHide(AssetCategoryType category, bool show);

    Inject<SceneCategories> categories{this};
    Ref<Object> tip_;  // one at a time
};

// The four pictures that cover the whole face; all others sit on a cheek.
bool IsWholeFacePainting(const std::string& product);

}  // namespace game
