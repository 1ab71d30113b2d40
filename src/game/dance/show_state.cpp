#include "game/dance/show_state.h"

#include <algorithm>

#include "core/framework.h"
#include "game/core/game_context.h"

namespace game {

static const Shares<ShowState> show;

const TapGameData& ShowState::TapGameLevel(int show) {
    static constexpr TapGameData levels[] = {{1.79f, 1.5f, 0},   {1.55f, 1.33f, 5},  {1.38f, 1.2f, 10},  {1.29f, 1.15f, 16},
                                             {1.23f, 1.12f, 23}, {1.17f, 1.1f, 30},  {1.16f, 1.09f, 37}, {1.13f, 1.07f, 43},
                                             {1.09f, 1.05f, 47}, {1.07f, 1.0333f, 50}, {1.06f, 1.03f, 55}};
    return levels[std::clamp(show, 1, 11) - 1];
}

const std::vector<std::string>& ShowState::EffectPack(int pack) {
    static const std::vector<std::string> packs[EffectPacks] = {
        {"Particle_firework_01", "Particle_fire_01", "Particle_somke_01", "Particle_star_01"},
        {"Light_Effect_1", "Light_Effect_2", "Light_Effect_3"},
        {"Character_Effect_1", "Character_Effect_2", "Character_Effect_3"},
        {"Particle_firework_01", "Particle_fire_01", "Particle_somke_01", "Particle_star_01", "Character_Effect_1", "Character_Effect_2",
         "Character_Effect_3", "Light_Effect_1", "Light_Effect_2", "Light_Effect_3", "Viewer_Effect_1", "Viewer_Effect_2"}};
    static const std::vector<std::string> none;
    return pack >= 0 && pack < EffectPacks ? packs[pack] : none;
}

std::string ShowState::GetRandomEffect(int pack) {
    const std::vector<std::string>& effects = EffectPack(pack);
    if (effects.empty()) return "";
    std::string drawn;
    do drawn = effects[Random::Int(0, static_cast<int>(effects.size()))];
    while (drawn == lastShowEffect);
    return lastShowEffect = drawn;
}

}  // namespace game
