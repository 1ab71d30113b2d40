// The shop: all that its catalogue promises is there, and fits her.
#include <set>

#include "engine/levels.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "engine/texture.h"
#include "game/characters/character_factory.h"
#include "harness.h"
#include "scenes/catalogue/catalogue.h"

using namespace framework;

namespace {

// The fixture has the catalogue configured before a test body runs, so tests can go straight to
// its items.
class Wardrobe : public GameTest {
protected:
    Wardrobe() {
        shop = KiwaAssetsManager::instance();
        // Asked again after each frame until it is true. A test still runs after a failed EXPECT
        // here, so its own checks would fail as well.
        EXPECT_TRUE(RunUntil([this] { return shop->GlobalConfigInit(); }));
    }
    Ref<KiwaAssetsManager> shop;
};

TEST_F(Wardrobe, EverythingIsThereAndFits) {
    std::set<std::string> seen;
    // One player body is the measure for all items; it is only searched for bones, never dressed.
    const Ref<Object> body = Template::Load("basic/player")->Make();
    for (const KiwaAssetsHolder* const item : shop->GetAllKiwaAssetsHolders()) {
        for (const KiwaModelAssetsHolder& holder : item->modelHolderList) {
            for (const KiwaMaterialAssetsHolder& material : holder.materialHolderList) {
                const auto loaded = Material::Load(material.materialPath);
                // Each material must load, but only items of the scene "Dress" must also have a
                // texture.
                ASSERT_TRUE(loaded && (loaded->GetTexture() || item->scene != "Dress")) << material.materialPath;
            }
            // Several holders may share one model with different materials. So the materials are
            // checked first, and a model already seen is not built again.
            if (!seen.insert(holder.fbxPath).second) continue;
            const auto model = Template::Load(holder.fbxPath);
            ASSERT_TRUE(model) << holder.fbxPath;
            const Ref<Object> copy = model->Make();
            ASSERT_FALSE(copy->AllBelow<MeshRenderer>().empty()) << holder.fbxPath;
            for (const Ref<SkinnedRenderer>& renderer : copy->AllBelow<SkinnedRenderer>())
                for (const Ref<Object>& bone : renderer->bones)
                    ASSERT_TRUE(body->FindBelow(bone->Name())) << item->id << " wants " << bone->Name();
            copy->Destroy();
        }
        for (const KiwaImageAssetsHolder& image : item->imageHolderList)
            EXPECT_NE(Resources::Find(image.imagePath, {".png", ".jpg", ".svg"}), "") << item->id;
    }
    // An empty catalogue would pass the loops without a single check; this demands at least 101
    // different models.
    EXPECT_GT(seen.size(), 100u);
}

// A top and a skirt that belong together are also sold as a suit, whose pieces she then wears.
TEST_F(Wardrobe, HasASuitForEveryPair) {
    int suits = 0;
    for (const KiwaAssetsHolder* const item : shop->GetAllKiwaAssetsHolders()) {
        if (item->categoryType != AssetCategoryType::Dressup_Top) continue;
        // Cuts off the first three characters: "top_004" leaves "_004", which is then looked up as
        // "skirts_004" and "suits_004". A top without such a skirt is passed over.
        const std::string pair = item->id.substr(3);
        if (!shop->GetKiwaAssetsHolderById("skirts" + pair)) continue;
        EXPECT_TRUE(shop->GetKiwaAssetsHolderById("suits" + pair)) << pair;
        ++suits;
    }
    EXPECT_GE(suits, 8);
}

// A table turns and moves each head-dress for each hair; a wrong axis would hang it on her chin.
TEST_F(Wardrobe, HeadDressesSitOnTopOfTheHair) {
    Levels::Load("Start");
    ASSERT_TRUE(RunUntil([] { return game::GamePlayerDressController::Instance() && Levels::Name() == "CoverPage"; }));
    const auto she = game::GamePlayerDressController::Instance()->CreateNewCharaterTrans("She", game::DressPersonType::kiwa, 0);
    she->RequestNewClothByDesign("head_001", false);
    const float eyes = she->object->FindBelow("Bip001 L Eye")->WorldPosition().y;
    for (const char* const hair : {"hair_002_1", "hair_005_1", "hair_008_1"})
        for (int number = 1; number <= 8; ++number) {
            she->RequestNewClothByDesign(hair, false);
            Frames();
            she->RequestNewClothByDesign("headdress_00" + std::to_string(number) + "_1", false);
            Frames();
            const auto worn = she->object->FindBelow("Bip001 Head")->AllBelow<MeshRenderer>();
            // None would mean that the head-dress is not there, two that the one before it was
            // left on.
            ASSERT_EQ(worn.size(), 1u) << hair << " " << number;
            const Vector3 middle = worn.front()->WorldBounds().Center() - she->object->WorldPosition();
            // With eyes at 1.50 the middle must lie between 1.55 and 1.80, and less than 0.14 to
            // either side.
            EXPECT_TRUE(middle.y > eyes + 0.05f && middle.y < eyes + 0.30f && std::abs(middle.x) < 0.14f) << hair << " " << number;
        }
}

}  // namespace
