// How the four roles differ: how far the parts of their faces are lifted, their skins as colours and as pictures, where each stands.
#pragma once

#include "game/dancers/role_data.h"

namespace game {

enum class RoleMegaTypes { None, Head, Eyecolor, Eyebrow, Eyelash, Body };

// A role without looks is an error in the log.
std::vector<std::pair<RoleMegaTypes, Vector3>> GameDesignFaceliftInfos(GameCharacterTypes role);
Color GameDesignSkinColorByColor(GameCharacterTypes role);
std::vector<std::pair<RoleMegaTypes, std::string>> GameDesignSkinColorByTexture(GameCharacterTypes role);
std::string MegaMapping(RoleMegaTypes part);  // how the ids of its items begin
Vector3 GetCharacterPos(GameCharacterTypes role);
Ids GetMentorDressInfo();

}  // namespace game
