#include "game/offered/league_rewards.h"

namespace game {

// Make-up, other items of the catalogue, pictures, materials
namespace {
struct League {
    std::vector<const char*> makeup, items, pictures, materials;
};
const League rewards[] = {{{"eyelash_010_1", "cheek_010_1", "eyeshadow_010_1", "painting_010_1"},
                           {"shoes_010_2", "hairdeco_010_2", "necklace_004_1", "jacket_015_4", "top_002_2", "bottom_007_1"},
                           {"hair_dye_16"},
                           {}},
                          {{"eyelash_012_1", "eyeline_011_1", "cheek_006_1", "eyeshadow_006_1", "lipgloss_011_1", "lipstick_011_1", "painting_006_1"},
                           {"shoes_014_2", "hairdeco_001_4", "jacket_015_1", "top_006_4", "glasses_003_2", "bottom_006_4"},
                           {"hair_dye_11"},
                           {"girl_hair_009"}},
                          {{"eyeline_003_1", "lipgloss_008_1", "lipstick_008_1"},
                           {"shoes_006_2", "hairdeco_003_2", "gloves_001_2", "jacket_004_1", "top_017_1", "glasses_002_2", "bottom_010_4"},
                           {"dance_008", "hair_dye_06"},
                           {}},
                          {{"eyeline_008_1", "lipgloss_003_1", "lipstick_003_1"},
                           {"shoes_006_1", "hairdeco_003_1", "earrings_002_4", "gloves_002_3", "jacket_004_4", "top_013_2", "bottom_008_1"},
                           {"dance_006", "dance_007", "hair_dye_03"},
                           {}}};

std::vector<RankUnlockItem> ItemsOf(const League& league) {
    constexpr engine::Vector3 small{0.4f}, large{0.6f}, upright{0}, lying{0, 0, -90};
    std::vector<RankUnlockItem> all;
    for (const char* const id : league.makeup) all.push_back({id, true, small, lying, false});
    for (const char* const id : league.items) all.push_back({id, true, large, upright, false});
    for (const char* const path : league.pictures) all.push_back({path, false, large, upright, false});
    for (const char* const path : league.materials) all.push_back({path, false, large, upright, true});
    return all;
}
}  // namespace

const std::vector<RankUnlockItem>& GetRankUnlockItemsByRank(int level) {
    static const std::vector<RankUnlockItem> leagues[] = {{}, ItemsOf(rewards[0]), ItemsOf(rewards[1]), ItemsOf(rewards[2]), ItemsOf(rewards[3])};
    return leagues[level < 1 || level > 4 ? 0 : level];
}

}  // namespace game
