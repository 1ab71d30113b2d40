#include "game/offered/role_looks.h"

namespace game {

using enum GameCharacterTypes;

namespace {
struct RoleLook {
    GameCharacterTypes role;
    Vector3 facelift;
    Color skin;
    Vector3 place;  // in the main scene
};
constexpr RoleLook looks[] = {{Ada, {0, 0, 0}, {0, 0, 0, 1}, {-0.86f, 0.1f, 2.6f}},
                              {Bella, {100, 0, 0}, {1, 0, 0, 1}, {-0.29f, 0.1f, 2.6f}},
                              {Kelly, {0, 100, 0}, {0, 1, 0, 1}, {0.29f, 0.1f, 2.6f}},
                              {Regina, {0, 0, 100}, {0, 0, 1, 1}, {0.86f, 0.1f, 2.6f}}};

const RoleLook* LookOf(GameCharacterTypes role) {
    for (const RoleLook& look : looks)
        if (look.role == role) return &look;
    return nullptr;
}

// With the error that a missing one gives.
const RoleLook* WantLookOf(GameCharacterTypes role) {
    const RoleLook* const look = LookOf(role);
    if (!look) Log::Error("can't find {}", NameOf(role));
    return look;
}
}  // namespace

std::vector<std::pair<RoleMegaTypes, Vector3>> GameDesignFaceliftInfos(GameCharacterTypes role) {
    const RoleLook* const look = WantLookOf(role);
    if (!look) return {};
    return {{RoleMegaTypes::Head, look->facelift},
            {RoleMegaTypes::Eyecolor, look->facelift},
            {RoleMegaTypes::Eyebrow, look->facelift},
            {RoleMegaTypes::Eyelash, look->facelift}};
}

Color GameDesignSkinColorByColor(GameCharacterTypes role) {
    const RoleLook* const look = WantLookOf(role);
    return look ? look->skin : Color();
}

std::vector<std::pair<RoleMegaTypes, std::string>> GameDesignSkinColorByTexture(GameCharacterTypes role) {
    if (!WantLookOf(role)) return {};
    const int number = static_cast<int>(role) - 1;
    return {{RoleMegaTypes::Body, fmt::format("Skin/body_{:03}", number)}, {RoleMegaTypes::Head, fmt::format("Skin/head_{:03}", number)}};
}

std::string MegaMapping(RoleMegaTypes part) {
    switch (part) {
        case RoleMegaTypes::Head: return "head_";
        case RoleMegaTypes::Eyecolor: return "eyecolor_";
        case RoleMegaTypes::Eyebrow: return "eyebrow_";
        case RoleMegaTypes::Eyelash: return "eyelash_";
        default: Log::Error("can't find {}", static_cast<int>(part)); return "";
    }
}

Vector3 GetCharacterPos(GameCharacterTypes role) {
    const RoleLook* const look = LookOf(role);
    return look ? look->place : Vector3(0);
}

Ids GetMentorDressInfo() {
    return {"head_001",        "body_002",       "hair_005_1",    "top_001_1",   "bottom_001_1", "shoes_001_1",
            "eyeshadow_001_1", "eyecolor_001_1", "eyebrow_001_1", "eyelash_002", "jacket_008_1", "hairdeco_007_1"};
}

}  // namespace game
