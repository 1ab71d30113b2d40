/*
 * Holds the starting values of the rivals in two tables that share the slot as index, and works
 * out their shows by a formula. RivalLadder reads them when it has to create a rival.
 */
#include "game/ranking/rank_tables.h"

namespace game {

// RivalLadder tells by the name which slots are already filled, so no two slots may share one: the
// second would never be created.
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
// Rises from slot to slot, so the slots begin in the order of the ladder, the last one on top.
static constexpr int fans[RankTables::Count] = {
    0, 82, 98, 104, 113, 127, 138, 153, 164, 182, 197, 221, 254, 276, 303, 312, 333, 386, 421, 505, 589, 716, 873, 1030, 1265, 1422,
    1563, 1662, 1779, 1804, 1896, 1950, 2015, 2227, 2387, 2556, 2673, 2703, 2915, 3021, 3172, 3224, 3414, 3596, 3636, 3811, 3945, 4105,
    4314, 4496, 4723, 4997, 5301, 5589, 5843, 6097, 6372, 6721, 7080, 7286, 7633, 7961, 8237, 8624, 8940, 9357, 9700, 10002, 10485,
    10919, 11338, 11841, 12406, 12943, 13544, 14069, 14667, 15313, 16024, 16751, 17560, 18137, 18868, 19673, 20342, 21217, 22191, 23369,
    24536, 25711, 27188, 28494, 30025, 31750, 33502, 35487, 37673, 40041, 42671, 46122, 51810};

// Sends a bad slot to 0, so that the look-ups never read outside the tables.
static int Within(int slot) { return slot < 0 || slot >= RankTables::Count ? 0 : slot; }

const char* RankTables::getPlayerName(int slot) { return names[Within(slot)]; }
int RankTables::getLevelNum(int slot) { return fans[Within(slot)]; }

// Grows by 1, 2, 3, 4 and then 5 shows a slot. Slot 21 has 20, slot 41 has 22 + 19 * 2 = 60, slot
// 61 has 120, slot 81 has 200 and slot 99 has 205 + 17 * 5 = 290.
int RankTables::getShowlNum(int slot) {
    if (slot < 0 || slot > 99) return 0;
    if (slot < 3) return 1;
    if (slot < 22) return slot - 1;
    if (slot < 42) return 22 + (slot - 22) * 2;
    if (slot < 62) return 63 + (slot - 42) * 3;
    return slot < 82 ? 124 + (slot - 62) * 4 : 205 + (slot - 82) * 5;
}

}  // namespace game
