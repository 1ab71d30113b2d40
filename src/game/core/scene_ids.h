// The venues and other places of the game. Their names are also keys in the player's record.
#pragma once

#include "engine/type.h"

namespace game {

enum class GameSceneID {
    None, CoverPage, Map, Dress, Photo, Contest, Painting, Party, BirthdayCake, CupCake, WeddingCake, Drinks, PaintGame, Show,
    Nail = 15, Clinic, Shaping, Gym = 20, CoverShoot, Spa = 100, MakeUp, HairSalon, MainScene = 110, Home, Restaurant,
    Rank = 115, Video, SelectCrew, Activity_Selection, Playing_Saved_Video, Dance
};

// What goes on in the show and in the design of its dance.
enum class DanceStep : int { None, Start, DesignStage, DesignDance, PlayDance, Finished, ShowFinalScore, ViewVideo, Replay };
enum class GYMGrade { None = -1, Easy, Normal, Hard };

// How a place was entered.
enum class EnteySceneClickType {
    From_Other, From_Thought_Bubble_Click, From_Invite_Click, From_Activity_Select_Click, From_Done_Click, From_Phone_Click, From_Map_Click
};

}  // namespace game

template <>
struct engine::Names<game::GameSceneID> {
    using enum game::GameSceneID;
    static constexpr std::pair<std::string_view, game::GameSceneID> list[] = {
        {"None", None}, {"CoverPage", CoverPage}, {"Map", Map}, {"Dress", Dress}, {"Photo", Photo}, {"Contest", Contest},
        {"Painting", Painting}, {"Party", Party}, {"BirthdayCake", BirthdayCake}, {"CupCake", CupCake}, {"WeddingCake", WeddingCake},
        {"Drinks", Drinks}, {"PaintGame", PaintGame}, {"Show", Show}, {"Nail", Nail}, {"Clinic", Clinic}, {"Shaping", Shaping},
        {"Gym", Gym}, {"CoverShoot", CoverShoot}, {"Spa", Spa}, {"MakeUp", MakeUp}, {"HairSalon", HairSalon}, {"MainScene", MainScene},
        {"Home", Home}, {"Restaurant", Restaurant}, {"Rank", Rank}, {"Video", Video}, {"SelectCrew", SelectCrew},
        {"Activity_Selection", Activity_Selection}, {"Playing_Saved_Video", Playing_Saved_Video}, {"Dance", Dance}};
};
template <>
struct engine::Names<game::EnteySceneClickType> {
    using enum game::EnteySceneClickType;
    static constexpr std::pair<std::string_view, game::EnteySceneClickType> list[] = {
        {"From_Other", From_Other}, {"From_Thought_Bubble_Click", From_Thought_Bubble_Click}, {"From_Invite_Click", From_Invite_Click},
        {"From_Activity_Select_Click", From_Activity_Select_Click}, {"From_Done_Click", From_Done_Click},
        {"From_Phone_Click", From_Phone_Click}, {"From_Map_Click", From_Map_Click}};
};
template <>
struct engine::Names<game::DanceStep> {
    using enum game::DanceStep;
    static constexpr std::pair<std::string_view, game::DanceStep> list[] = {
        {"None", None}, {"Start", Start}, {"DesignStage", DesignStage}, {"DesignDance", DesignDance}, {"PlayDance", PlayDance},
        {"Finished", Finished}, {"ShowFinalScore", ShowFinalScore}, {"ViewVideo", ViewVideo}, {"Replay", Replay}};
};
template <>
struct engine::Names<game::GYMGrade> {
    using enum game::GYMGrade;
    static constexpr std::pair<std::string_view, game::GYMGrade> list[] = {{"None", None}, {"Easy", Easy}, {"Normal", Normal}, {"Hard", Hard}};
};
