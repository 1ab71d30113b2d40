// Dancers as scenes use them: asked for by name, dressed by wishes, remembered by the player's record.
#include <filesystem>

#include "engine/camera.h"
#include "engine/files.h"
#include "engine/levels.h"
#include "engine/resources.h"
#include "engine/touch.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/living_face.h"
#include "game/dancers/outfit_record.h"
#include "game/dancers/role_data.h"
#include "harness.h"
#include "kernel/context/context_root.h"
#include "server.h"

using namespace game;
using enum AssetCategoryType;

namespace {

class Characters : public GameTest {
protected:
    Characters() { Begin(); }
    void Begin() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GamePlayerDressController::Instance() && Levels::Name() == "CoverPage"; }));
        Levels::Load("Empty");
        Frames(2);
        factory = GamePlayerDressController::Instance();
    }
    Ref<GameCharacterController> Dressed() {
        const Ref<GameCharacterController> she = factory->CreateMainCharacter(true);
        EXPECT_TRUE(RunUntil([&] { return she->IsAllClothReady(); }, 1));
        return she;
    }
    void Wear(GameCharacterController& she, const std::string& id) {
        she.RequestNewClothByClothAssetData(id, false);
        Frames(2);
    }
    static std::string Worn(const GameCharacterController& she, AssetCategoryType category) {
        const AssetPointer item = she.GetDressupStatusRef(category);
        return item ? item->targetAssetId() : "";
    }
    static GameRecordStateModel& Record() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<GameRecordStateModel>();
    }
    Ref<GamePlayerDressController> factory;
};

TEST_F(Characters, StandsInHerOwnOutfitOnHerOwnBones) {
    const Ref<GameCharacterController> she = Dressed();
    EXPECT_EQ(factory->CreateMainCharacter(true), she);
    for (const std::string& id : RoleData::Instance().GameDesignDressInfos(GameCharacterTypes::Ada)) {
        const AssetPointer item = GameCharacterController::GetNewKiwaAssetDataById(id);
        ASSERT_TRUE(item) << id;
        EXPECT_EQ(Worn(*she, item->targetCategoryType()), id);
    }
    int meshes = 0;
    for (const Ref<SkinnedRenderer>& renderer : she->object->AllBelow<SkinnedRenderer>())
        for (const Ref<Object>& bone : renderer->bones) {
            ASSERT_TRUE(bone && bone->IsBelow(she->object)) << renderer->object->Name();
            ++meshes;
        }
    EXPECT_GT(meshes, 300);
}

// Her eyes and head follow a finger while she waits, but a dance goes before, and a clip that stands still never lets her head spin on.
TEST_F(Characters, LooksAtAFingerWhileSheWaits) {
    const Ref<GameCharacterController> she = Dressed();
    const Ref<Object> view = Camera::Main()->object, head = she->object->FindBelow("Bip001 Head");
    view->Get<Camera>()->fieldOfView = 30;
    view->SetWorldPosition({0, 0.8f, 4});
    view->SetWorldAngles({0, 180, 0});
    she->mCharacterRootTrans->SetPosition({0, 0, 0});
    she->selfAnimator->SetController(Controller::Load("Controllers/Dressup"));
    const auto aside = [&] { return glm::degrees(std::asin((head->WorldRotation() * Vector3(0, 1, 0)).x)); };
    const auto with = [&](const char* state, float finger) {
        she->selfAnimator->Play(state, 0, 0);
        Touches::Pretend(Touch::Phase::Began, {finger * Screen::Width(), 0.5f * Screen::Height()});
        Frames(40);
        const float result = aside();
        Touches::Pretend(Touch::Phase::Ended, {finger * Screen::Width(), 0.5f * Screen::Height()});
        Frames(2);
        return result;
    };
    // Looking at her, the left of the screen is where x grows. Some degrees are her own way to hold her head.
    EXPECT_GT(with("Idle", 0.02f), with("Idle", 0.98f) + 10);
    EXPECT_NEAR(with("Win", 0.02f), with("Win", 0.98f), 9);

    she->selfAnimator->SetEnabled(false);
    Frames(60);
    const float before = aside();
    Frames(60);
    EXPECT_NEAR(aside(), before, 9);

    // What she only glances at has her eyes for a moment at a time, and in between whoever plays.
    she->mCharacterTrans->Get<LivingFace>()->glances = Vector2(0.02f * Screen::Width(), 0.5f * Screen::Height());
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(RunUntil([&] { return aside() > before + 10; }, 5));
        EXPECT_TRUE(RunUntil([&] { return aside() < before + 5; }, 5));
    }
}

// Whatever her clip does, her fingers close round a wand, and open again when she lays it aside.
TEST_F(Characters, GripsWhatSheHolds) {
    const Ref<GameCharacterController> she = Dressed();
    const Ref<Object> tips = she->object->FindBelow("Bip001 R Tips"), hand = she->object->FindBelow("Bip001 R Hand");
    she->selfAnimator->SetController(Controller::Load("Controllers/Hub"));
    const auto bent = [&] {
        Frames(2);
        return glm::degrees(glm::angle(glm::inverse(hand->WorldRotation()) * tips->WorldRotation()));
    };
    EXPECT_LT(bent(), 40) << "she waves with an open hand";
    Wear(*she, "pom_poms_003_1");
    EXPECT_GT(bent(), 90);
    she->ShowPompoms(false);
    EXPECT_LT(bent(), 40);
}

// What goes on and comes off with one piece.
TEST_F(Characters, NeverStandsThereHalfDressed) {
    const Ref<GameCharacterController> she = Dressed();
    EXPECT_EQ(Worn(*she, Dressup_Suits), "suits_001_1");
    Wear(*she, "skirts_002_1");
    EXPECT_EQ(Worn(*she, Dressup_Suits), "");
    Wear(*she, "suits_002_2");
    EXPECT_EQ(Worn(*she, Dressup_Top), "top_002_2");
    EXPECT_EQ(Worn(*she, Dressup_Skirts), "skirts_002_2");
    EXPECT_EQ(Worn(*she, Dressup_Suits), "suits_002_2");

    struct Removal {
        const char *taken, *stays;
        AssetCategoryType category;
    };
    for (const auto& [taken, stays, category] : {Removal{"top_002_2", "top_001_1", Dressup_Top}, Removal{"top_001_1", "top_001_1", Dressup_Top},
                                                 Removal{"socks_001_1", "", Dressup_Socks}}) {
        Wear(*she, taken);
        she->RemoveClothByClothAssetData(std::string(taken), false);
        Frames(2);
        EXPECT_EQ(Worn(*she, category), stays) << taken;
    }
}

TEST_F(Characters, CarriesOutAllWishesOfAFrameAtOnceAndInOrder) {
    const Ref<GameCharacterController> she = Dressed();
    const size_t before = she->object->Children().size();
    for (const char* const id : {"top_002_1", "no_such_thing", "top_003_1", "top_004_1"}) she->RequestNewClothByDesign(std::string(id), false);
    EXPECT_FALSE(she->IsAllClothReady());
    Frames(2);
    EXPECT_TRUE(she->IsAllClothReady());
    EXPECT_EQ(Worn(*she, Dressup_Top), "top_004_1");
    EXPECT_EQ(she->object->Children().size(), before);
}

TEST_F(Characters, RemembersOutfitAndFaceInTheNextRun) {
    Wear(*Dressed(), "top_003_1");
    Ref<GameCharacterController> she = factory->mCharacterController;
    Wear(*she, "socks_001_2");
    RoleData::Instance().AddDesignFaceData(DesignFaceStep::Eye, 4);
    she->SaveClothRecord();
    std::vector<std::string> stored = Record().Data().characterRecordList;
    ASSERT_EQ(stored.size(), 1u);
    EXPECT_TRUE(stored[0].starts_with(R"({"selfCharacterType":1,"clothRecordList":[")")) << stored[0];
    stored.insert(stored.end(), {R"({"selfCharacterType":3,"clothRecordList":["top_001_1"],"faceRecordList":[]})", "{broken"});
    Record().Set(&GameRecordData::characterRecordList, stored);
    Frames(2);

    Start();
    Begin();
    ExpectLogged("an outfit cannot be read");
    EXPECT_EQ(Record().Data().characterRecordList.size(), 1u);
    EXPECT_EQ(RoleData::Instance().DesignFace(DesignFaceStep::Eye), 4);
    she = Dressed();
    EXPECT_EQ(Worn(*she, Dressup_Top), "top_003_1");
    EXPECT_EQ(Worn(*she, Dressup_Socks), "socks_001_2");
}

// What a killed game leaves behind is all that the next one finds.
TEST_F(Characters, KeepsHerOutfitWhenTheGameIsKilled) {
    Wear(*Dressed(), "top_004_2");
    const std::string left = folder + "/left";
    std::filesystem::create_directories(left);
    std::filesystem::copy(folder + "/DB", left + "/DB", std::filesystem::copy_options::recursive);
    options.data = left;
    Start();
    Begin();
    EXPECT_EQ(Worn(*Dressed(), Dressup_Top), "top_004_2");
}

TEST_F(Characters, AreReplacedByTheirNamesakes) {
    const Ref<GameCharacterController> first = factory->CreateNewCharaterTrans("Rival", DressPersonType::boy, 1);
    const Ref<GameCharacterController> second = factory->CreateNewCharaterTrans("Rival", DressPersonType::kiwa, 2);
    EXPECT_FALSE(first);
    EXPECT_EQ(factory->GetCharacterControllerByName("Rival"), second);
    EXPECT_EQ(second->object->Name(), "Rival");
    EXPECT_EQ(second->mCharacterRootTrans->Name(), "Rival_Parent");
    for (int i = 0; i < 20; ++i) {
        const std::vector<std::string> dress = factory->RandomCharacterDress();
        EXPECT_TRUE(dress.size() >= 9 && dress.size() <= 12) << dress.size();
        for (const std::string& id : dress) {
            EXPECT_TRUE(GameCharacterController::GetNewKiwaAssetDataById(id)) << id;
            EXPECT_FALSE(id.starts_with("hair_001")) << id;
        }
    }
}

// Whoever asks twice gets one bundle; one that failed is tried again.
TEST_F(Characters, FetchClothesThatCameLater) {
    const std::string file = folder + "/shoes.tar", url = "file://" + file;
    const auto fetch = [&] {
        factory->StartRoutine(factory->DownloadAssetBundle("shoes_090_1", url, 2));
        factory->StartRoutine(factory->DownloadAssetBundle("shoes_090_2", url, 2));
        EXPECT_FALSE(factory->AllDownloadTaskFinished());
        EXPECT_TRUE(RunUntil([&] { return factory->AllDownloadTaskFinished() && factory->GetListDownloadIds().empty(); }));
    };
    fetch();
    ExpectLogged("WWW download : ");
    EXPECT_FALSE(factory->GetAssetBundle(url, 2));
    Files::Write(file, Archive("laces.txt", "red"));
    fetch();
    const auto bundle = factory->GetAssetBundle(url, 2);
    ASSERT_TRUE(bundle);
    EXPECT_EQ(TextResource::Load(bundle->Place("laces"))->text, "red");
    factory->Unload(url, 2);
    EXPECT_FALSE(factory->GetAssetBundle(url, 2));
}

}  // namespace
