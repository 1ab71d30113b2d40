#include "game/offered/scene_labels.h"

#include "game/core/scene_ids.h"

namespace game {

using namespace engine;

// Venues that are gone keep theirs. Mostly the name of the value itself.
std::string_view GameSceneIDExtensions::GetSceneName(GameSceneID id) {
    using enum GameSceneID;
    switch (id) {
        case Dress: return "Dressup";
        case CoverPage:
        case Map:
        case Photo:
        case Contest:
        case Painting:
        case Party:
        case BirthdayCake:
        case CupCake:
        case WeddingCake:
        case Drinks:
        case PaintGame:
        case Show:
        case Nail:
        case Clinic:
        case Shaping:
        case Gym:
        case CoverShoot:
        case Spa:
        case MakeUp:
        case HairSalon: return NameOf(id);
        default: return "null";
    }
}

GameSceneID GameSceneIDExtensions::GetSceneID(std::string_view name) {
    for (const auto& [label, id] : Names<GameSceneID>::list)
        if (GetSceneName(id) == name) return id;
    return GameSceneID::None;
}

}  // namespace game
