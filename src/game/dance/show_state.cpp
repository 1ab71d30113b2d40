#include "game/dance/show_state.h"

#include "core/framework.h"
#include "game/core/game_context.h"

namespace game {

static const Shares<ShowState> show;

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
