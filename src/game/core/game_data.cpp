#include "game/core/game_data.h"

#include "engine/levels.h"

namespace game {

static constexpr std::pair<GameSceneID, std::string_view> sceneNames[] = {
    {GameSceneID::CoverPage, "CoverPage"}, {GameSceneID::Map, "Map"},               {GameSceneID::Dress, "Dressup"},
    {GameSceneID::MakeUp, "MakeUp"},       {GameSceneID::Spa, "Spa"},               {GameSceneID::Photo, "PhotoStudio"},
    {GameSceneID::HairSalon, "HairSalon"}, {GameSceneID::Clinic, "Clinic"},         {GameSceneID::Restaurant, "Restaurant"},
    {GameSceneID::Gym, "Gym"},             {GameSceneID::Show, "Show"},             {GameSceneID::Home, "Home"},
    {GameSceneID::MainScene, "Mainscene"}, {GameSceneID::SelectCrew, "SelectCrew"}, {GameSceneID::Dance, "Dance"},
    {GameSceneID::CoverShoot, "CoverShoot"}};

GameData& GameData::Instance() {
    static PerRun<GameData> data;
    return *data;
}

GameSceneID GameData::GetSceneID(std::string_view name) {
    for (const auto& [scene, level] : sceneNames)
        if (level == name) return scene;
    return GameSceneID::None;
}

std::string_view GameData::GetSceneName(GameSceneID scene) {
    for (const auto& [known, level] : sceneNames)
        if (known == scene) return level;
    return "CoverPage";
}

GameSceneID GameData::CurSceneID() {
    if (curSceneId_ == GameSceneID::None) curSceneId_ = GetSceneID(Levels::Name());
    return curSceneId_;
}

float GameData::GetSceneValue(GameSceneID scene) const {
    const auto found = sceneValues_.find(scene);
    return found == sceneValues_.end() ? 0 : found->second;
}

// One that is not among the last three picks.
static int Draw(std::vector<int>& recent) {
    int index;
    do index = Random::Int(0, 5);
    while (std::ranges::find(recent, index) != recent.end());
    recent.push_back(index);
    if (recent.size() > 3) recent.erase(recent.begin());
    return index;
}

KiwaDanceOneButtonClickData GameData::getDanceOneButtonData() {
    static constexpr KiwaDanceOneButtonClickData places[] = {{177, 116}, {-235, 104}, {171, -211}, {-246, -186}, {-15, -55}};
    return places[Draw(recentOne_)];
}

KiwaDanceTwoButtonClickData GameData::getDanceTwoButtonData() {
    static constexpr KiwaDanceTwoButtonClickData places[] = {
        {-246, -203, 180, -123}, {-243, 83, 223, 135}, {-245, -209, 181, -125}, {-206, 94, 180, 135}, {-270, -226, 190, -166}};
    return places[Draw(recentTwo_)];
}

}  // namespace game
