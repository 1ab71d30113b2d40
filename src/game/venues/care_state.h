// What the clinic and the spa keep during a visit, so that their tools need not know each other. Ask for it by `Inject<CareState>`.
#pragma once

#include <array>
#include <vector>

#include "engine/object.h"
#include "game/core/room_state.h"
#include "game/venues/care_state.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

enum class GameClinicItemId { None, Injector, Termomete, Stethoscope, Pill, Spray, Corron, IceBag, Perspective };

class CareState : public RoomState<CareState> {
public:
    CareState() { InitSpaToolsData(); }

    // The clinic's tools: which have done their work.
    void InitClinicData() { clinicDone_ = {}; }
    bool GetClinicItemState(GameClinicItemId tool) const { return clinicDone_.at(static_cast<size_t>(tool)); }
    void SetClinicItemState(GameClinicItemId tool, bool done) { clinicDone_.at(static_cast<size_t>(tool)) = done; }

    // The spa. Places are points of the face's picture, 0..1.
    static constexpr std::array<engine::Vector2, 7> mRandPimplePos{
        {{0.5186f, 0.5664f}, {0.5957f, 0.5476f}, {0.5781f, 0.4639f}, {0.3839f, 0.3135f}, {0.4277f, 0.2354f}, {0.6709f, 0.3281f}, {0.7471f, 0.2871f}}};
    std::vector<engine::Vector2> listPimeplePos, listPimepleSwabPos;  // still to be squeezed, and to be dabbed
    std::vector<engine::Vector2> listSpaNozzlePos, listSpaPaintPos;
    std::vector<engine::Vector3> listSpaPutPos;
    std::vector<framework::AssetCategoryType> listSpaOverCategory;    // done
    std::vector<framework::AssetCategoryType> listSpaTipCategoryDatas;  // explained
    std::vector<engine::Ref<engine::Object>> listNoseStripTrans;
    bool spaDropItemInUse = false, isSpaTipShow = false;

    void InitSpaToolsData() {
        listPimeplePos.assign(mRandPimplePos.begin(), mRandPimplePos.end());
        listPimepleSwabPos = listPimeplePos;
        listSpaOverCategory.clear();
        listSpaTipCategoryDatas.clear();
        listNoseStripTrans.clear();
    }
    // What comes after it; the last one follows itself.
    static framework::AssetCategoryType GetNextSpaCategoryName(framework::AssetCategoryType category) {
        using enum framework::AssetCategoryType;
        switch (category) {
            case Spa_Cleanser: return Spa_Mask;
            case Spa_Mask: return Spa_Pimple;
            case Spa_Pimple: case Spa_PimpleSwab: return Spa_Nosestrip;
            case Spa_Nosestrip: return Spa_Steam;
            case Spa_Steam: return Spa_Pouch;
            case Spa_Pouch: return Spa_Concealer;
            case Spa_Concealer: case Spa_Perfume: return Spa_Perfume;
            default: return None;
        }
    }

private:
    std::array<bool, 9> clinicDone_{};  // by tool
};

}  // namespace game

template <>
struct engine::Names<game::GameClinicItemId> {
    using enum game::GameClinicItemId;
    static constexpr std::pair<std::string_view, game::GameClinicItemId> list[] = {
        {"None", None}, {"Injector", Injector}, {"Termomete", Termomete}, {"Stethoscope", Stethoscope}, {"Pill", Pill},
        {"Spray", Spray}, {"Corron", Corron}, {"IceBag", IceBag}, {"Perspective", Perspective}};
};
