// What the hair salon offers: dyes, styles and head-dresses, and where each head-dress sits on each style. Ask for
// it by `Inject<HairData>`.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/core/room_state.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

using namespace framework;

enum class HairType { Default, Hair_02, Hair_03, Hair_04, Hair_05, Hair_06, Hair_07, Hair_08, Hair_09 };
enum class SalonItemType { None, Color, HairType, HeadDress };

struct SalonItemData {
    SalonItemType type = SalonItemType::None;
    std::string iconName;  // of its picture, and who it is
    std::string templatesName;
    bool Islock = false, useRvLock = false, useRankLock = false;
    Color color{0, 0, 0, 0};
    int colorIndex = 0;  // the last part of a dyed hair's id
    std::string modelName, subIconName;
    bool ChangeColorSpecial = false;  // its colour is shown by materials with its number, not by a tint
    int rankLevel = -1;
    std::map<std::string, std::vector<Vector3>> headdressPos;  // by hair style: place, turn and size on the head
    Vector3 headPos{0};
};

class HairData : public RoomState<HairData> {
public:
    HairData();

    static std::string HairTypeID(HairType type, AssetColorType color);  // "hair_005_5"
    static constexpr Vector3 mGuidePosData[] = {{-138, -256, 0}, {-48, -288, 0}, {8, -288, 0}, {-15, -255, 0}, {-138, -256, 0}};

    const std::vector<SalonItemData>* GetSalonItemDatas(SalonItemType type) const;
    const SalonItemData* GetSalonItemdataByColorIndex(int index) const;
    const SalonItemData* GetSalonItemdataByName(const std::string& iconName) const;  // a dye or a style
    const SalonItemData* GetSalonHeadDressItemdataByModelName(const std::string& modelName) const;

    // What is chosen now, and the styles that were tried in this run.
    SalonItemData mCurColorSelectData, mCurHairTypeSelectdata, mCurHeadDressSelectdata;
    std::vector<std::string> usedSalonItems;

private:
    std::vector<SalonItemData> dyes_, styles_, headdresses_;
};

}  // namespace game
