// What the spa keeps during a visit, so that its tools need not know each other. Ask for it by `Inject<SpaState>`.
#pragma once

#include <array>
#include <vector>

#include "engine/object.h"
#include "game/core/room_state.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

class SpaState : public RoomState<SpaState> {
public:
    SpaState() { InitSpaToolsData(); }

    // Places are points of the face's picture, 0..1.
    static constexpr std::array<Vector2, 7> mRandPimplePos{
        {{0.5186f, 0.5664f}, {0.5957f, 0.5476f}, {0.5781f, 0.4639f}, {0.3839f, 0.3135f}, {0.4277f, 0.2354f}, {0.6709f, 0.3281f}, {0.7471f, 0.2871f}}};
    std::vector<Vector2> listPimeplePos, listPimepleSwabPos;  // still to be squeezed, and to be dabbed
    std::vector<Vector2> listSpaNozzlePos, listSpaPaintPos;
    std::vector<Vector3> listSpaPutPos;
    std::vector<AssetCategoryType> listSpaOverCategory;      // done
    std::vector<AssetCategoryType> listSpaTipCategoryDatas;  // explained
    std::vector<Ref<Object>> listNoseStripTrans;
    bool spaDropItemInUse = false, isSpaTipShow = false;

    void InitSpaToolsData() {
        listPimeplePos.assign(mRandPimplePos.begin(), mRandPimplePos.end());
        listPimepleSwabPos = listPimeplePos;
        listSpaOverCategory.clear();
        listSpaTipCategoryDatas.clear();
        listNoseStripTrans.clear();
    }
    bool IsOver(AssetCategoryType step) const { return std::ranges::find(listSpaOverCategory, step) != listSpaOverCategory.end(); }
    bool IsExplained(AssetCategoryType step) const { return std::ranges::find(listSpaTipCategoryDatas, step) != listSpaTipCategoryDatas.end(); }
    // What comes after it; the last one follows itself.
    static AssetCategoryType GetNextSpaCategoryName(AssetCategoryType category) {
        using enum AssetCategoryType;
        switch (category) {
            case Spa_Cleanser: return Spa_Mask;
            case Spa_Mask: return Spa_Pimple;
            case Spa_Pimple:
            case Spa_PimpleSwab: return Spa_Nosestrip;
            case Spa_Nosestrip: return Spa_Steam;
            case Spa_Steam: return Spa_Pouch;
            case Spa_Pouch: return Spa_Concealer;
            case Spa_Concealer:
            case Spa_Perfume: return Spa_Perfume;
            default: return None;
        }
    }
};

}  // namespace game
