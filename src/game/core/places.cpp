// All places of the game. A new one is a row here: its name for scenes and the player's record, a number that no other has (one
// that no code asks for needs no name in scene_ids.h), its file in `assets/scenes/`, and what the statistics call it.
#include <array>

#include "game/core/game_data.h"
#include "game/core/scene_ids.h"

namespace game {

namespace {

struct Place {
    std::string_view name;
    GameSceneID id;
    std::string_view level{};       // none: nobody can go there
    std::string_view statistics{};  // its name in the statistics, if they count it
};
using enum GameSceneID;
constexpr Place places[] = {
    {"None", None},
    {"CoverPage", CoverPage, "CoverPage", "Cover"},
    {"Map", Map, "Map"},
    {"Dress", Dress, "Dressup", "DU"},
    {"Photo", Photo, "PhotoStudio", "Photobooth"},
    {"Contest", Contest},
    {"Painting", Painting},
    {"Party", Party},
    {"BirthdayCake", BirthdayCake},
    {"CupCake", CupCake},
    {"WeddingCake", WeddingCake},
    {"Drinks", Drinks},
    {"PaintGame", PaintGame},
    {"Show", Show, "Show", "MainScene"},
    {"Nail", Nail},
    {"Clinic", Clinic, "Clinic", "Doctor"},
    {"Shaping", Shaping},
    {"Gym", Gym, "Gym", "Gym"},
    {"CoverShoot", CoverShoot, "CoverShoot"},
    {"Spa", Spa, "Spa", "Spa"},
    {"MakeUp", MakeUp, "MakeUp", "MU"},
    {"HairSalon", HairSalon, "HairSalon", "Hair salon"},
    {"MainScene", MainScene, "Mainscene", "Map"},
    {"Home", Home, "Home", "Customization"},
    {"Restaurant", Restaurant, "Restaurant"},
    {"Rank", Rank},
    {"Video", Video},
    {"SelectCrew", SelectCrew, "SelectCrew"},
    {"Activity_Selection", Activity_Selection, {}, "Activity Selection"},
    {"Playing_Saved_Video", Playing_Saved_Video, {}, "Playing Saved Video"},
    {"Dance", Dance, "Dance", "Dance"},
};

using Named = std::pair<std::string_view, GameSceneID>;
constexpr auto named = [] {
    std::array<Named, std::size(places)> list;
    for (size_t i = 0; i < list.size(); ++i) list[i] = {places[i].name, places[i].id};
    return list;
}();

}  // namespace

GameSceneID GameData::GetSceneID(std::string_view level) {
    for (const Place& place : places)
        if (!level.empty() && place.level == level) return place.id;
    return None;
}

std::string_view GameData::GetSceneName(GameSceneID scene) {
    for (const Place& place : places)
        if (place.id == scene && !place.level.empty()) return place.level;
    return "CoverPage";
}

std::string_view GameData::StatisticsName(GameSceneID scene) {
    for (const Place& place : places)
        if (place.id == scene) return place.statistics;
    return "";
}

}  // namespace game

constinit const std::span<const std::pair<std::string_view, game::GameSceneID>> engine::Names<game::GameSceneID>::list = game::named;
