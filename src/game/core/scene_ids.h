// The places of the game that code knows by name, and how one was entered. All places, with their scenes, stand in places.cpp.
#pragma once

#include <span>

#include "engine/type.h"

namespace game {

enum class GameSceneID : int {
    None,
    CoverPage,
    Map,
    Dress,
    Photo,
    Contest,
    Painting,
    Party,
    BirthdayCake,
    CupCake,
    WeddingCake,
    Drinks,
    PaintGame,
    Show,
    Nail = 15,
    Clinic,
    Shaping,
    Gym = 20,
    CoverShoot,
    Spa = 100,
    MakeUp,
    HairSalon,
    MainScene = 110,
    Home,
    Restaurant,
    Rank = 115,
    Video,
    SelectCrew,
    Activity_Selection,
    Playing_Saved_Video,
    Dance
};

enum class EnteySceneClickType : int {
    From_Other,
    From_Thought_Bubble_Click,
    From_Invite_Click,
    From_Activity_Select_Click,
    From_Done_Click,
    From_Phone_Click,
    From_Map_Click
};

}  // namespace game

// Also keys in the player's record.
template <>
struct engine::Names<game::GameSceneID> {
    static const std::span<const std::pair<std::string_view, game::GameSceneID>> list;
};
NAMES(game::EnteySceneClickType, From_Other, From_Thought_Bubble_Click, From_Invite_Click, From_Activity_Select_Click, From_Done_Click,
      From_Phone_Click, From_Map_Click)
