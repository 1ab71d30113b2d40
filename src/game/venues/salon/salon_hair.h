// Her hair in the salon. While she is worked on she wears the salon's plain hair, and her outfit keeps her own; what is chosen
// from the three lists, combed or mixed meanwhile goes home with her.
#pragma once

#include "game/core/game_data.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/hair_data.h"

namespace game {

// The salon's manager puts it beside itself.
class SalonHair : public GameView {
public:
    static void Describe(auto&) {}
    Routine Prepare(Ref<GameCharacterController> she);  // dressed as she came
    void FillLists(const Ref<Object>& dyes, const Ref<Object>& styles, const Ref<Object>& headDresses);

protected:
    void AddListeners() override;
    void OnUnRegister() override;

private:
    void BuildList(SalonItemType type, const char* entry, const Ref<Object>& grid);
    void SetHairActive(bool on);
    void ChangeHairType(HairType type);
    void ChangeHair();
    Routine KeepUnderPlainHair(std::string plain);
    void KeepMixedColor(AssetColorType);
    void ChangeHeadDress();
    void FitHeadDress();
    void GoHome(GameSceneID);
    Routine DressForHome();
    AssetPointer Worn(AssetCategoryType category) const { return she_->GetDressupStatusRef(category); }
    int DyeNumber() const { return std::max(hairData->mCurColorSelectData.colorIndex, 1); }

    Inject<GameData> gameData{this};
    Inject<HairData> hairData{this};
    Ref<GameCharacterController> she_;
    Ref<Object> dyes_;
    std::vector<Ref<Object>> parts_;  // out of sight while it is wet
    std::string hairId_;              // that she goes home with
};

}  // namespace game
