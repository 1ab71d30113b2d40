// What the salon offers beside its tools: lists of dyes, styles and head-dresses, and the buttons that switch between the three.
//
// An entry says what was picked by `HairData` and the signals of the salon; the salon changes her hair.
#pragma once

#include "engine/image.h"
#include "game/core/game_data.h"
#include "game/dancers/hair_data.h"
#include "presentation/kit/button_signals.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

// The steps of a visit, in their order.
enum class GameSalonItemId { None = -1, Shampo, Shower, Drier, Dye, Comb, HeadDress };

// Shows a style in a colour, on an entry of its list or on the card of a comb.
void ShowStyle(Image& picture, const std::string& style, const SalonItemData& dye);

class GameSalonItemView : public GameView {
public:
    SalonItemType type = SalonItemType::None;
    Ref<Image> mTargetImage;
    Ref<Object> mSelectObj;
    int Index = 0;  // in its list

    static void Describe(auto& view) { FIELDS(view, type, mTargetImage, mSelectObj); }
    void Init(const SalonItemData& data);
    // Its mark follows what is chosen.
    void ItemButtonSelectEvent();
    void OnPointerDown(PointerEvent&) override;
    void OnPointerClick(PointerEvent&) override;

protected:
    void OnRegister() override;

private:
    void InitIcon();
    void ChangeHairTypeColor(const SalonItemData& dye) { ShowStyle(*mTargetImage, itemData_.iconName, dye); }
    SalonItemData& Chosen() const;

    Inject<GameData> gameData{this};
    Inject<SoundManager> soundManager{this};
    SalonItemData itemData_;
    bool isSelect_ = false;
};

}  // namespace game

NAMES(game::GameSalonItemId, None, Shampo, Shower, Drier, Dye, Comb, HeadDress)
NAMES(game::SalonItemType, None, Color, HairType, HeadDress)
