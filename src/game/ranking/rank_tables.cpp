#include "game/ranking/rank_tables.h"

namespace game {

static constexpr const char* names[RankTables::Count] = {
    "Kiwa", "Star Struck", "Lightning Bolts", "Shenanigans", "Sparkle Sisters", "Rockabellas", "Funkaroos", "Dance Life", "Rhythmatics",
    "Dancing Shoes", "Blue Suedes", "Misfit Kids", "Mellow Yellows", "Jazzeles", "Hip Hop Club", "Royals", "Jump Squad", "Hustlers",
    "Dolphins", "Blues Moves", "Rollerbladers", "Funkly", "Delicious", "Funkalicious", "Zooms", "Hoppers", "Starlings", "Angels",
    "Cheetahs", "Bright Eyes", "Baby Blues", "Sequins", "Unicorns", "SpinSomes", "Gymtastics", "Serendipitous", "MammaMias", "Tarzans",
    "Jungle Funk", "Glam & Tan", "Bounce Busters", "White Tigers", "Stripes & Solids", "Bedazzled", "Enchanters", "Red Lips", "Magic Kings",
    "Hop Queens", "Smoked Cat", "Bees Knees", "Deco Dawns", "Featherlite", "Full Moons", "Howlers", "Aces", "Checkmate", "Leaping Lizards",
    "Chameels", "Ball Gown Beauties", "Auroras", "Constellaters", "Fear Facers", "Tiger Eyes", "Stars & Stripes", "Shooting Stars",
    "Cindergirls", "Dancing Queens", "Funkoffs", "Gems", "Belles", "Kickstarters", "Extravaganzas", "Paloozas", "Cupcakes", "Throwdowns",
    "Kablams", "Kapows", "Jazz Cats", "Fringes", "Stallions", "Heroes", "Super Squad", "Flexouts", "Maniacs", "Starry Eyed", "Zig Zags",
    "Badabings", "Fairy Funk", "Pixies", "Pixie Dust", "Tinkerbells", "Rise & Shines", "Bed Bugs", "Jumparounds", "New School", "Hipsters",
    "Glama Gang", "Red Carpet", "Fashionistas", "Color Craze", "Dance Heart"};
static constexpr int fans[RankTables::Count] = {
    0, 82, 98, 104, 113, 127, 138, 153, 164, 182, 197, 221, 254, 276, 303, 312, 333, 386, 421, 505, 589, 716, 873, 1030, 1265, 1422,
    1563, 1662, 1779, 1804, 1896, 1950, 2015, 2227, 2387, 2556, 2673, 2703, 2915, 3021, 3172, 3224, 3414, 3596, 3636, 3811, 3945, 4105,
    4314, 4496, 4723, 4997, 5301, 5589, 5843, 6097, 6372, 6721, 7080, 7286, 7633, 7961, 8237, 8624, 8940, 9357, 9700, 10002, 10485,
    10919, 11338, 11841, 12406, 12943, 13544, 14069, 14667, 15313, 16024, 16751, 17560, 18137, 18868, 19673, 20342, 21217, 22191, 23369,
    24536, 25711, 27188, 28494, 30025, 31750, 33502, 35487, 37673, 40041, 42671, 46122, 51810};

static int Within(int slot) { return slot < 0 || slot >= RankTables::Count ? 0 : slot; }

const char* RankTables::getPlayerName(int slot) { return names[Within(slot)]; }
int RankTables::getLevelNum(int slot) { return fans[Within(slot)]; }

int RankTables::getShowlNum(int slot) {
    if (slot < 0 || slot > 99) return 0;
    if (slot < 3) return 1;
    if (slot < 22) return slot - 1;
    if (slot < 42) return 22 + (slot - 22) * 2;
    if (slot < 62) return 63 + (slot - 42) * 3;
    return slot < 82 ? 124 + (slot - 62) * 4 : 205 + (slot - 82) * 5;
}

// Rewards: make-up, other items of the catalogue, pictures, materials
namespace {
struct League {
    std::vector<const char*> makeup, items, pictures, materials;
};
const League rewards[] = {
    {{"eyelash_010_1", "cheek_010_1", "eyeshadow_010_1", "painting_010_1"},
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

const std::vector<RankUnlockItem>& RankTables::GetRankUnlockItemsByRank(int level) {
    static const std::vector<RankUnlockItem> leagues[] = {{}, ItemsOf(rewards[0]), ItemsOf(rewards[1]), ItemsOf(rewards[2]), ItemsOf(rewards[3])};
    return leagues[level < 1 || level > 4 ? 0 : level];
}

}  // namespace game
