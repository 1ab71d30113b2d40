// The shop: all that its catalogue promises is there, and fits her.
#include <filesystem>
#include <set>

#include "engine/levels.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "engine/texture.h"
#include "game/dancers/character_factory.h"
#include "harness.h"
#include "scenes/catalogue/catalogue.h"

using namespace framework;

namespace {

class Wardrobe : public GameTest {
protected:
    Wardrobe() {
        shop = KiwaAssetsManager::instance();
        EXPECT_TRUE(RunUntil([this] { return shop->GlobalConfigInit(); }));
    }
    Ref<KiwaAssetsManager> shop;
};

TEST_F(Wardrobe, EverythingIsThereAndFits) {
    std::set<std::string> seen;
    const Ref<Object> body = Template::Load("basic/player")->Make();
    for (const KiwaAssetsHolder* const item : shop->GetAllKiwaAssetsHolders()) {
        for (const KiwaModelAssetsHolder& holder : item->modelHolderList) {
            for (const KiwaMaterialAssetsHolder& material : holder.materialHolderList) {
                const auto loaded = Material::Load(material.materialPath);
                ASSERT_TRUE(loaded && (loaded->GetTexture() || item->scene != "Dress")) << material.materialPath;
                EXPECT_LE(loaded->GetTexture() ? loaded->GetTexture()->Width() : 0, 512) << material.materialPath;
            }
            if (!seen.insert(holder.fbxPath).second) continue;
            const auto model = Template::Load(holder.fbxPath);
            ASSERT_TRUE(model) << holder.fbxPath;
            const Ref<Object> copy = model->Make();
            ASSERT_FALSE(copy->AllBelow<MeshRenderer>().empty()) << holder.fbxPath;
            for (const Ref<SkinnedRenderer>& renderer : copy->AllBelow<SkinnedRenderer>())
                for (const Ref<Object>& bone : renderer->bones) ASSERT_TRUE(body->FindBelow(bone->Name())) << item->id << " wants " << bone->Name();
            copy->Destroy();
        }
        for (const KiwaImageAssetsHolder& image : item->imageHolderList)
            EXPECT_NE(Resources::Find(image.imagePath, {".png", ".jpg", ".svg"}), "") << item->id;
    }
    EXPECT_GT(seen.size(), 100u);
}

// A top and a skirt that belong together are also sold as a suit, whose pieces she then wears.
TEST_F(Wardrobe, HasASuitForEveryPair) {
    int suits = 0;
    for (const KiwaAssetsHolder* const item : shop->GetAllKiwaAssetsHolders()) {
        if (item->categoryType != AssetCategoryType::Dressup_Top) continue;
        const std::string pair = item->id.substr(3);
        if (!shop->GetKiwaAssetsHolderById("skirts" + pair)) continue;
        EXPECT_TRUE(shop->GetKiwaAssetsHolderById("suits" + pair)) << pair;
        ++suits;
    }
    EXPECT_GE(suits, 8);
}

// Make-up, pimples and foam are painted by these places of her face, whatever it looks like.
TEST_F(Wardrobe, FacesKeepTheirLayoutAndShapes) {
    struct Place {
        const char* name;
        Vector2 spot;
        Vector3 from, to;  // between her eyes and beside them, in metres
    };
    const Place places[] = {{"forehead", {0.555f, 0.58f}, {-0.02f, 0.03f, -1}, {0.02f, 0.09f, 1}},
                            {"chin", {0.555f, 0.18f}, {-0.02f, -0.12f, -1}, {0.02f, -0.08f, 1}},
                            {"below her left eye", {0.7871f, 0.375f}, {-0.09f, -0.055f, -1}, {-0.04f, -0.015f, 1}},
                            {"below her right eye", {0.3281f, 0.375f}, {0.04f, -0.055f, -1}, {0.09f, -0.015f, 1}},
                            {"left cheek", {0.7441f, 0.3262f}, {-0.08f, -0.08f, -1}, {-0.03f, -0.02f, 1}}};
    const Ref<Object> model = Template::Load("Models/head/head_001")->Make();
    const Mesh& face = *model->GetBelow<SkinnedRenderer>()->mesh;
    EXPECT_LE(face.name.size(), 8u);
    EXPECT_EQ(face.shapes.size(), 24u);
    EXPECT_EQ(face.spots2.size(), face.places.size());
    const Vector3 eyes = model->FindBelow("Bip001 L Eye")->WorldPosition();
    for (const Place& place : places) {
        size_t nearest = 0;
        for (size_t i = 0; i < face.spots.size(); ++i)
            if (glm::distance(face.spots[i], place.spot) < glm::distance(face.spots[nearest], place.spot)) nearest = i;
        const Vector3 at = face.places[nearest] - Vector3(0, eyes.y, 0);
        EXPECT_TRUE(glm::all(glm::greaterThan(at, place.from)) && glm::all(glm::lessThan(at, place.to)))
            << place.name << " lies at " << at.x << " " << at.y;
    }
    for (const char* const eyes : {"Models/eyecolor/eyecolor_001", "Models/eyelash/eyelash_001"})
        EXPECT_EQ(Template::Load(eyes)->Tree().GetBelow<SkinnedRenderer>(true)->ShapeCount(), 6) << eyes;
}

// From near, a model with finer locks takes the place of the one for the stage, on the same bones.
TEST_F(Wardrobe, HairIsFinerFromNear) {
    int styles = 0;
    for (const std::string& path : Resources::List("Models", ".glb")) {
        if (path.find("hair/") == std::string::npos || path.ends_with("_near")) continue;
        const std::shared_ptr<Mesh> hair = Mesh::Load(path), near = hair->Round();
        EXPECT_EQ(near->model, path + "_near");
        EXPECT_GT(near->corners.size(), hair->corners.size()) << path;
        EXPECT_TRUE(std::ranges::equal(near->bones, hair->bones, {}, &Mesh::Bone::name, &Mesh::Bone::name)) << path;
        ++styles;
    }
    EXPECT_GE(styles, 21);
}

// Phones draw six of them at once, and children wait for the download.
TEST_F(Wardrobe, IsLight) {
    size_t triangles = 0, parts = 0;
    for (const char* const id : {"head_001", "body_002", "hair_002_1", "top_001_1", "skirts_001_1", "shoes_001_1", "socks_001_1", "eyecolor_002_1",
                                 "eyebrow_001_1", "eyelash_001"})
        for (const KiwaModelAssetsHolder& holder : shop->GetKiwaAssetsHolderById(id)->modelHolderList)
            for (const Ref<SkinnedRenderer>& renderer : Template::Load(holder.fbxPath)->Tree().AllBelow<SkinnedRenderer>(true)) {
                triangles += renderer->mesh->corners.size() / 3;
                parts += renderer->mesh->parts.size();
            }
    EXPECT_LT(triangles, 20000u);
    EXPECT_LE(parts, 15u);
    uintmax_t bytes = 0;
    for (const char* const folder : {"Models", "Textures", "Animations", "Icons", "Makeup"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(std::string("assets/resources/") + folder))
            if (file.is_regular_file()) bytes += file.file_size();
    EXPECT_LT(bytes, 44'400'000u);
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
            auto worn = she->object->FindBelow("Bip001 Head")->AllBelow<MeshRenderer>();
            std::erase_if(worn, [&](const Ref<MeshRenderer>& part) {  // the soft shadow that it throws on this hair, and on no other
                return part->object->Name() == "on_" + std::string(hair).substr(0, 8);
            });
            ASSERT_EQ(worn.size(), 1u) << hair << " " << number;
            const Vector3 middle = worn.front()->WorldBounds().Center() - she->object->WorldPosition();
            EXPECT_TRUE(middle.y > eyes + 0.05f && middle.y < eyes + 0.30f && std::abs(middle.x) < 0.14f) << hair << " " << number;
        }
}

}  // namespace
