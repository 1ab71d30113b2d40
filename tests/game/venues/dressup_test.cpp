// The dress-up venue: a player dresses her, earns its star, and finds everything as she left it.
#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/lens_shift.h"
#include "engine/levels.h"
#include "engine/scroll_view.h"
#include "game/dancers/mesh_sparkles.h"
#include "game/venues/dressup/dressup_scene.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace game;

namespace {

class Dressup : public GameTest {
protected:
    Dressup() { Begin(); }
    void Begin() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        RunFor(1);
    }
    void Enter(GameSceneID scene = GameSceneID::Dress) {
        GameMainController::EnterScene(scene);
        EXPECT_TRUE(RunUntil(
            [scene] { return Levels::Name() == GameData::GetSceneName(scene) && GameMainController::Instance()->SceneTranstionFinished(); }));
    }
    static GameRecordStateModel& Record() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<GameRecordStateModel>();
    }
    static Ref<GameCharacterController> She() { return GamePlayerDressController::Instance()->mCharacterController; }
    static std::string Worn(AssetCategoryType category) {
        const AssetPointer item = She()->GetDressupStatusRef(category);
        return item ? item->targetAssetId() : "";
    }
    static Ref<Object> Items() { return Object::Find("Items"); }
    void Open(const std::string& tab) {
        Tap(tab);
        RunFor(1);
    }
    Vector2 OnHer() { return Vector2(Camera::Main()->ToScreen(She()->object->ToWorld({0, 0.6f, 0}))); }
};

TEST_F(Dressup, AStarShowsHerFromHeadToFootBeforeItAndGivesTheRoomBack) {
    Enter();
    RunFor(2);
    ExpectLogged("Show Item Tip");
    const Ref<Camera> camera = Camera::Main();
    const float lens = camera->fieldOfView;
    Open("Dressup_Suits");
    Tap("suits_001_1");
    She()->RequestNewClothByDesign("pom_poms_001_1", false);
    RunFor(1);
    const auto holdsPompoms = [this] { return She()->GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms)->targetGameObjs.front()->ActiveSelf(); };
    const Ref<Object> tick = Object::Find("suits_001_1")->Get<GameDressupItemView>()->mSelectObj;
    EXPECT_TRUE(tick->ActiveSelf());
    const Ref<Object> room = Object::Find("Canvas_SceneBg_Texture"), head = She()->mCharacterTrans->FindBelow("Bip001 Head");
    GameMainController::Instance()->ShowStar();
    RunFor(2);
    const Ref<Object> star = Object::Find("Image_Star"), hips = She()->mCharacterTrans->Child("Bip001");
    EXPECT_NEAR(camera->ToViewport(She()->mCharacterTrans->WorldPosition()).y, 0.125f, 0.01f);
    EXPECT_NEAR(camera->ToViewport(head->WorldPosition()).y, 0.74f, 0.06f);
    EXPECT_NEAR(camera->ToViewport(hips->WorldPosition()).x, 0.5f, 0.02f);
    const auto seenAt = [&](const char* who) { return camera->ToViewport(Object::Find(who)->WorldPosition()).x; };
    EXPECT_GT(seenAt("FanGirl_Parent"), 0.1f);
    EXPECT_LT(seenAt("FanGirl_Parent"), 0.35f);
    EXPECT_NEAR(seenAt("FanBoy_Parent"), 1 - seenAt("FanGirl_Parent"), 0.01f) << "both friends look up to her";
    EXPECT_NEAR(Canvas::OnScreen(*star).x / static_cast<float>(Screen::Width()), 0.5f, 0.02f);
    EXPECT_EQ(Canvas::Above(*star)->Drawer(), camera) << "it is behind her";
    EXPECT_LT(Canvas::Above(*star)->order, 0);
    EXPECT_EQ(Object::Find("Style/Icon")->Get<Image>()->sprite->Path(), "UI/lesson-dress") << "she has learned it in this house";
    EXPECT_EQ(room->Get<CanvasGroup>()->alpha, 0);
    EXPECT_TRUE(holdsPompoms());
    EXPECT_TRUE(RunUntil([&] { return !holdsPompoms(); }, 3)) << "they would hide her level";
    ASSERT_TRUE(RunUntil([this] { return She()->selfAnimator->IsIn("Flies"); }, 5)) << "it lifts her";
    const auto across = [&](const Vector2& pixels) { return pixels.x / static_cast<float>(Screen::Width()); };
    EXPECT_NEAR(across(Canvas::OnScreen(*Object::Find("Style/Curl"))),
                camera->ToViewport(She()->mCharacterTrans->FindBelow("Bip001 L Fingers")->WorldPosition()).x, 0.01f);
    ASSERT_TRUE(RunUntil([] { return !Object::Find("FinishedStar(Clone)"); }, 20));
    EXPECT_TRUE(holdsPompoms());
    EXPECT_FALSE(She()->selfAnimator->IsIn("Flies"));
    RunFor(1);
    EXPECT_FLOAT_EQ(camera->fieldOfView, lens);
    EXPECT_EQ(LensShift::Of(*camera->object), Vector2(0));
    EXPECT_EQ(room->Get<CanvasGroup>()->alpha, 1);
    EXPECT_FALSE(Object::Find("Hall"));
    EXPECT_TRUE(tick->ActiveSelf()) << "it marks what she wears, whatever her friends put on";
}

TEST_F(Dressup, ANewPlayerEarnsAStarAndKeepsHerClothes) {
    Enter();
    EXPECT_FALSE(Object::Find("Back"));
    EXPECT_FALSE(Object::FindAny<GameDressupSceneManager>()->HandleBackButtonPress());  // first her dress
    RunFor(1.5f);
    ExpectLogged("Show Item Tip");
    EXPECT_EQ(Object::Find("TipHand")->Scale().x, 1);

    using enum AssetCategoryType;
    const std::pair<const char*, AssetCategoryType> tabs[] = {{"Dressup_Top", Dressup_Top},     {"Dressup_Skirts", Dressup_Skirts},
                                                              {"Dressup_Suits", Dressup_Suits}, {"Dressup_Shoes", Dressup_Shoes},
                                                              {"Dressup_Socks", Dressup_Socks}, {"Dressup_Accessories", Dressup_Pompoms}};
    PointerEvent finger;
    for (const auto& [tab, category] : tabs) {
        Open(tab);
        ASSERT_GE(Items()->ChildCount(), 8) << tab;
        Items()->GetAbove<ScrollView>()->SetVerticalPosition(0);
        EXPECT_GT(Canvas::OnScreen(*Items()->Child(Items()->ChildCount() - 1)).y, 60) << "the last one cannot be reached";
        Items()->GetAbove<ScrollView>()->SetVerticalPosition(1);
        for (int i = 0; i < 8; ++i) {
            const std::string id = Items()->Child(i)->Name();
            if (Worn(category) == id || id.starts_with("wristband")) continue;
            Items()->Child(i)->GetBelow<GameDressupItemView>()->OnPointerClick(finger);
            Frames(2);
            EXPECT_EQ(Worn(category), id);
        }
    }
    ASSERT_TRUE(RunUntil([] { return Object::Find("Next") && Object::Find("Next")->Scale().x >= 1 && !Object::Find("FinishedStar(Clone)"); }, 40));
    RunFor(1);
    const auto light = [](const char* on) { return Object::Find(on)->Get<Image>()->Tint().r; };
    EXPECT_LT(light("Canvas_SceneBg_Texture/Picture"), light("Booth/Picture")) << "all looks at her";
    EXPECT_EQ(Record().GetSceneComplteCount(GameSceneID::Dress), 1);
    EXPECT_EQ(Record().Data().guideIndex, 1);
    const std::string top = Worn(Dressup_Top), shoes = Worn(Dressup_Shoes);

    Tap("Next");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
    EXPECT_EQ(She()->object->Scale().x, 1);
    EXPECT_EQ(Worn(Dressup_Top), top);

    Start();
    Begin();
    ASSERT_TRUE(RunUntil([] { return She() && She()->IsAllClothReady(); }));
    EXPECT_EQ(Worn(Dressup_Top), top);
    EXPECT_EQ(Worn(Dressup_Shoes), shoes);
}

// Whoever comes back before her star is hers. A tap on her own top, which she wears, would do nothing.
TEST_F(Dressup, TheHandPointsAtSomethingNew) {
    struct Hand : Tracked {
        Vector3 place{0};
    } hand;
    GameData::Instance().showFeedTipHandSignal.Add(&hand, [&](int, bool, const std::vector<Vector3>& way) { hand.place = way.front(); });
    Enter();
    Tap("top_001_1");
    RunFor(0.2f);
    Enter();
    RunFor(1.5f);
    ExpectLogged("Show Item Tip");
    EXPECT_EQ(hand.place, Object::Find("top_002_1")->WorldPosition());
}

TEST_F(Dressup, AFingerTurnsHerAndMovesHerOnlyWhenSheIsNear) {
    Record().SetGuideIndex(6);
    Enter();
    RunFor(1);
    const auto yaw = [] { return She()->object->Angles().y; };
    const auto drag = [this](Vector2 from, Vector2 way) {
        PressAt(from);
        Move(way, 0, 6);
        Release();
    };
    const float before = yaw();
    drag(OnHer(), {120, 0});
    EXPECT_GT(std::abs(std::remainder(yaw() - before, 360.f)), 30);
    EXPECT_FALSE(Object::Find("TurnTip"));
    const float turned = yaw();
    drag(PlaceOf("Shelf"), {0, 200});
    EXPECT_NEAR(std::remainder(yaw() - turned, 360.f), 0, 0.1f);

    const Ref<Object> root = GamePlayerDressController::Instance()->mCharacterRootTrans;
    drag(OnHer(), {0, -150});
    EXPECT_EQ(root->Position().y, 0);
    Open("Dressup_Shoes");
    EXPECT_GT(root->Position().y, 0.1f);
    drag(OnHer(), {0, -300});
    EXPECT_LT(root->Position().y, 0);
    EXPECT_GE(root->Position().y, -0.8f);
}

// At her hips pom-poms would hide her skirt. In the shop they are larger than anywhere else.
TEST_F(Dressup, SheCheersWithWhatSheHoldsAndLeavesItAsItWas) {
    Record().SetGuideIndex(6);
    Enter();
    RunFor(1);
    const auto mood = [] { return She()->selfAnimator->ClipNames().front(); };
    const auto hands = [] {  // how large its bones are, beside hers
        const Ref<SkinnedRenderer> part = She()->GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms)->targetSMRs.front();
        float largest = 0;
        for (const Ref<Object>& bone : part->bones) largest = std::max(largest, bone ? glm::length(Vector3(bone->World()[0])) : 1000);
        return largest / glm::length(Vector3(She()->object->World()[0]));
    };
    EXPECT_EQ(mood(), "du_standby");
    Open("Dressup_Accessories");
    Tap("pom_poms_001_1");
    RunFor(0.5f);
    EXPECT_EQ(mood(), "du_cheer");
    EXPECT_GT(hands(), 1.3f);
    RunFor(3);
    EXPECT_EQ(mood(), "du_cheers");
    Tap("Back");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
    EXPECT_NEAR(hands(), 1, 0.01f);
}

// Else they would hang before her skirt until that pose is over.
TEST_F(Dressup, PomPomsEndAPoseForFreeHands) {
    Record().SetGuideIndex(6);
    Enter();
    RunFor(1);
    Open("Dressup_Socks");
    Tap("socks_003_1");
    RunFor(0.5f);
    EXPECT_EQ(She()->selfAnimator->ClipNames().front(), "du_bottom");
    Open("Dressup_Accessories");
    Tap("pom_poms_001_1");
    RunFor(0.5f);
    EXPECT_EQ(She()->selfAnimator->ClipNames().front(), "du_cheers");
}

// What was worn before in this visit pays nothing; a piece of her own outfit stays when it is taken off.
TEST_F(Dressup, EachPiecePaysOncePerVisit) {
    Record().SetGuideIndex(6);
    Enter();
    RunFor(1);
    Tap("top_003_1");
    RunFor(0.2f);
    const Ref<SkinnedMeshSparkles> sparks = Object::FindAny<KiwaSkinnedMeshParticleEffect>();  // heard, and on the cloth
    ASSERT_TRUE(sparks && sparks->object->GetAbove<SkinnedRenderer>());
    EXPECT_GT(sparks->Living(), 0u);
    Tap("top_003_1");
    RunFor(0.1f);
    EXPECT_EQ(Worn(AssetCategoryType::Dressup_Top), "top_001_1");
    Tap("top_003_1");
    RunFor(12);  // the coins come by themselves
    EXPECT_EQ(Object::FindAny<GoldScoreBarView>()->Value(), 35);
    EXPECT_TRUE(Object::Find("Back"));
    Tap("Back");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene"; }));
}

}  // namespace
