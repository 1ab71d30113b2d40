// Pictures that the game asks for by a word and a number: no scene names them, so nothing else would miss them.
#include "engine/texture.h"
#include "harness.h"

using namespace engine;

TEST_F(GameTest, EveryNumberedPictureIsThere) {
    struct Series {
        const char* name;  // with the number's place
        int first, last;
    };
    const Series all[] = {
        {"50head/head_%d", 1, 50},
        {"leader_%d", 1, 50},
        {"friend_%d", 1, 17},
        {"hair_dye_%02d", 1, 18},
        {"hairsalon_ico_headdress_%02d", 1, 8},
        {"ranking_trophy_%02d", 1, 5},
        {"league_%d", 1, 4},
        {"stage_background_%d", 1, 5},
        {"CoverShoot/photo_cover%d", 1, 3},
        {"dance_%03d", 6, 8},
        {"%d", 0, 9},
        {"skin_%02d", 1, 6},
        {"face_%02d", 1, 6},
        {"eye_%02d", 1, 6},
        {"nose_%02d", 1, 6},
        {"mouth_%02d", 1, 6},
        {"Light_Effect_%d", 1, 3},
        {"Light_Effect_%d_b", 1, 3},
        {"Character_Effect_%d", 1, 3},
        {"Character_Effect_%d_b", 1, 3},
        {"Viewer_Effect_%d", 1, 2},
        {"Viewer_Effect_%d_b", 1, 2},
    };
    for (const auto& [name, first, last] : all)
        for (int i = first; i <= last; ++i) {
            char path[64];
            std::snprintf(path, sizeof path, name, i);
            const std::shared_ptr<Sprite> sprite = Sprite::Load(path);
            ASSERT_TRUE(sprite) << path;
            EXPECT_GT(sprite->size.x, 0) << path;
        }
}
