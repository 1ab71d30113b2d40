// The spa's eight steps, each with its tool, until her face is clean and the bar is full.
#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/levels.h"
#include "engine/touch.h"
#include "game/core/scene_ids.h"
#include "game/kit/main_controller.h"
#include "game/venues/held_tool.h"
#include "game/venues/spa/spa_state.h"
#include "game/venues/spa/spa_tools.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace game;
using enum AssetCategoryType;

namespace {

// Plays the spa from entering it to the star, with tools aimed at points of her face's picture,
// and checks the finished steps and the dirt left on each layer. Seen turns a point of the picture
// into a place on the screen by casting rays at her face, and Use and Rinse steer by it. Its
// results are kept in face, which must be cleared when the camera has moved. Tests that need a
// single step choose it by signal and give the spa a second to bring the tray.
struct Spa : GameTest {
    Spa() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        Context()->Get<GameRecordStateModel>()->SetGuideIndex(6);
        GameMainController::EnterScene(GameSceneID::Spa);
        EXPECT_TRUE(RunUntil([&] { return Levels::Name() == "Spa" && GameMainController::Instance()->SceneTranstionFinished(); }));
        RunFor(0.7f);
    }
    static framework::Context* Context() { return GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext(); }
    static GameMakeupController& Slots() { return *Context()->Get<GameMakeupController>(); }
    // A step is over once the spa has listed it, which can take more than a clean layer: foam, for
    // one, has to be rinsed off.
    static bool Over(AssetCategoryType step) {
        const auto& over = SpaState::Instance().listSpaOverCategory;
        return std::ranges::find(over, step) != over.end();
    }
    static int Dirt(MakeupStepType layer) {
        // Pixels with an alpha of 8 or less count as clean, so a faint rest does not matter.
        const auto& pixels = Slots().mMainMakeupKit->CanvasLayers().at(static_cast<int>(layer)).LayerPixels;
        return static_cast<int>(std::ranges::count_if(pixels, [](const Pixel& pixel) { return pixel.a > 8; }));
    }
    // Where on the screen a point of her face's picture is.
    Vector2 Seen(Vector2 spot) {
        const float unit = static_cast<float>(Screen::Height()) / Canvas::Height;
        // Casts the rays only while face is empty; otherwise y starts at its end and the loop does
        // not run. A scan takes 98 rows of 92 places, 5 canvas units apart.
        for (float y = face.empty() ? 150 : 640; y < 640; y += 5)
            for (float x = 300; x < 760; x += 5)
                if (const auto hit = Slots().spa.collider->Hit(Camera::Main()->RayThrough(Vector2(x, y) * unit)))
                    face.emplace_back(hit->spot, Vector2(x, y) * unit);
        // The nearest point that was hit, so a spot between two rays works as well. At least one
        // ray must have hit her face.
        return std::ranges::min_element(face, {}, [spot](const auto& seen) { return glm::length(seen.first - spot); })->second;
    }
    std::vector<std::pair<Vector2, Vector2>> face;  // points of the picture, and where they are on the screen
    // Takes screen pixels, as Seen returns them, and turns them into the canvas units that Move
    // wants.
    void MoveBy(Vector2 pixels, int frames = 12) { Move(pixels * Canvas::Height / static_cast<float>(Screen::Height()), 0, frames); }
    // Moves the finger by what the tool's working point lacks to the spot, so it does not matter
    // where on the tool the finger lies.
    void Reach(const Ref<GameSpaToolView>& tool, Vector2 spot) { MoveBy(Seen(spot) - PointOnScreen(*tool->object, tool->toolRayPos)); }
    void Use(const char* name, std::vector<Vector2> spots) {
        Press(name);
        const Ref<GameSpaToolView> tool = Object::Find(name)->Get<GameSpaToolView>();
        // Gets the tool off its tray. It does not spoil the aim, as Reach measures anew for each
        // spot.
        Move({10, 20}, 0, 2);
        for (const Vector2 spot : spots) Reach(tool, spot);
        Release();
    }
    void Rinse() {
        PressAt(Vector2(Camera::Main()->ToScreen(Object::Find("Nozzle")->WorldPosition())));
        MoveBy({-20, 0}, 3);
        // The water lands beside the finger, by (-120, 50) canvas units. With one pixel to a unit,
        // a spot at (600, 400) needs the finger at (720, 350).
        const Vector2 spray = Vector2(-120, 50) * (static_cast<float>(Screen::Height()) / Canvas::Height);
        for (const Vector2 spot : six) MoveBy(Seen(spot) - spray - Touches::Pointer());
        MoveBy({15, 15}, 4);
        Release();
        RunFor(1);
    }
    // Places spread over her face, as fractions of the picture. Foam and clay have to reach all
    // six.
    const std::vector<Vector2> six{{0.4492f, 0.584f},  {0.7402f, 0.584f},  {0.5566f, 0.4375f},
                                   {0.3809f, 0.3047f}, {0.7363f, 0.3145f}, {0.5488f, 0.1836f}};
};

TEST_F(Spa, EightStepsGiveAStar) {
    Context()->Get<GameRecordStateModel>()->SetData("SkillTipDialogKey", 1);  // the captain has explained the skills
    // There must be dirt to begin with, or the zeros below would prove nothing.
    EXPECT_GT(Dirt(MakeupStepType::Cleanser), 1000);
    // Five of the six places. Rinsing them must not end the step.
    Use("Foam", {six.begin(), six.end() - 1});
    Rinse();
    EXPECT_FALSE(Over(Spa_Cleanser));  // a place was left out
    Use("Foam", six);
    EXPECT_EQ(Dirt(MakeupStepType::Cleanser), 0);
    Rinse();
    EXPECT_TRUE(Over(Spa_Cleanser));

    Use("Clay", six);
    Rinse();
    EXPECT_TRUE(Over(Spa_Mask));

    face.clear();  // seen from nearer
    // The pimples lie elsewhere each time, so the spots are taken from the spa's own list.
    const std::vector<Vector2> pimples(SpaState::mRandPimplePos.begin(), SpaState::mRandPimplePos.end());
    Use("Loop", pimples);
    // The loop is half of the work. The swab has to follow at the same spots, and then both are
    // listed.
    EXPECT_FALSE(Over(Spa_Pimple));
    Use("Swab", pimples);
    EXPECT_TRUE(Over(Spa_Pimple) && Over(Spa_PimpleSwab));
    RunFor(1);

    face.clear();
    // Puts the strip on her nose. It needs between 3 and 6 seconds there before it may be pulled
    // off.
    Drag("Place1/Strip/Picture", {-200, 200});
    RunFor(3);
    EXPECT_FALSE(Over(Spa_Nosestrip));  // it still works
    RunFor(3);
    Drag("Place1/Strip/Picture", {200, -100});
    EXPECT_TRUE(Over(Spa_Nosestrip));
    RunFor(1);

    Press("Steamer");
    // The steam leaves the steamer 100 units above its middle, so that point is aimed at her face
    // and not the finger.
    MoveBy(Seen({0.55f, 0.35f}) - PointOnScreen(*Object::Find("Steamer"), {0, 100, 0}));
    RunFor(3.5f);
    Release();
    EXPECT_TRUE(Over(Spa_Steam));
    RunFor(1);
    Use("Gel", {{0.3281f, 0.375f}, {0.4023f, 0.375f}, {0.7109f, 0.3789f}, {0.7871f, 0.375f}});
    EXPECT_TRUE(Over(Spa_Pouch));
    RunFor(1);
    Use("Stick", {{0.3555f, 0.3047f}, {0.4082f, 0.3477f}, {0.7441f, 0.3262f}, {0.7813f, 0.3066f}});
    EXPECT_TRUE(Over(Spa_Concealer));
    RunFor(1);
    // The bottle works while it is held and needs no aim.
    Press("Bottle");
    RunFor(2.8f);
    Release();
    EXPECT_TRUE(Over(Spa_Perfume));

    for (const MakeupStepType layer : {MakeupStepType::Cleanser, MakeupStepType::Mask, MakeupStepType::Pimple, MakeupStepType::PimpleSwab,
                                       MakeupStepType::Nosestrip, MakeupStepType::Steam, MakeupStepType::Pouch, MakeupStepType::Concealer})
        EXPECT_EQ(Dirt(layer), 0) << static_cast<int>(layer);
    // Comes to 300 for each of the eight steps; loop and swab are one step.
    EXPECT_EQ(GameData::Instance().SPAScore, 2400);
    // The button springs up from nothing, so it is not ready before it has its full size.
    ASSERT_TRUE(RunUntil([] { return Object::Find("Next") && Object::Find("Next")->Scale().x >= 1; }, 40));

    const Ref<Object> guest = Object::Find("Stooge_0");
    Tap("Back");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene"; }));
    // The spa's guest must be gone with its level, and the main character must be the one who is
    // dressed again.
    EXPECT_FALSE(guest);
    EXPECT_EQ(GamePlayerDressController::Instance()->mCurCharacterController->selfCharacterName, "MainCharacter");
}

// A star needs all steps, and those that she has left out may be out of sight by then.
TEST_F(Spa, TheLastStepLeadsBackToWhatWasLeftOut) {
    // Goes straight to the last step, so the seven before it are left out.
    KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(Spa_Perfume);
    RunFor(1);
    Press("Bottle");
    RunFor(2.8f);
    Release();
    RunFor(1);
    EXPECT_FALSE(Object::Find("Bottle"));
    // The spa leads her back by itself to the first step that is missing, and its tool comes with
    // it.
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Foam")); }, 5));
    RunFor(0.5f);
    Tap("Steps/Window/Column/Cleanser");
}

// Her eyes would stay closed, and no finger could turn her.
TEST_F(Spa, ASliceLeftOnHerEyeDoesNotSpoilTheNextVisit) {
    KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(Spa_Mask);
    RunFor(1);
    Tap("Slice1");
    RunFor(0.5f);
    // Leaves while the slice is still on her eye.
    Tap("Back");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
    GameMainController::EnterScene(GameSceneID::Spa);
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Spa" && GameMainController::Instance()->SceneTranstionFinished(); }));
    RunFor(2);
    const Ref<Object> guest = Object::Find("Stooge_0");
    const float before = guest->Angles().y;
    PressAt(Vector2(Camera::Main()->ToScreen(guest->WorldPosition() + Vector3(0, 1.08f, 0))));  // her face
    Move({60, 0}, 0, 10);
    Release();
    // The remainder brings the difference into -180 to 180: from 350 to 10 degrees is a turn of
    // 20, not of 340.
    EXPECT_GT(std::abs(std::remainder(guest->Angles().y - before, 360.f)), 15);
}

TEST_F(Spa, HairOfHerOwnColourLooksOutOfTheTowel) {
    Tap("Back");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
    GamePlayerDressController::Instance()->mCharacterController->SetHairColorByString("0.25,0.5,0.75,1");
    GameMainController::EnterScene(GameSceneID::Spa);
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Spa" && GameMainController::Instance()->SceneTranstionFinished(); }));
    RunFor(1);
    const AssetPointer towel = Object::Find("Stooge_0")->Get<GameCharacterController>()->GetDressupStatusRef(Spa_Towel);
    ASSERT_TRUE(towel);
    // Checked first, as the next line reads the second material, the one for the hair that looks
    // out.
    ASSERT_EQ(towel->targetMats.size(), 2);
    EXPECT_EQ(towel->targetMats[1]->GetColor("_Discolor"), Color(0.25f, 0.5f, 0.75f, 1));
}

// Another finger can touch a tab in the meantime.
TEST_F(Spa, AToolThatSheHoldsGoesWithItsTray) {
    KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(Spa_Steam);
    RunFor(1);
    Press("Steamer");
    // Changes the step while the finger still holds the steamer. The release comes after the
    // steamer is gone and must not disturb the next tool.
    KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(Spa_Mask);
    RunFor(1);
    EXPECT_FALSE(Object::Find("Steamer"));
    Release();
    Use("Clay", six);
    Rinse();
    EXPECT_TRUE(Over(Spa_Mask));
}

// The last coins arrive by themselves.
TEST_F(Spa, TheWaterStopsWithItsFingerAlsoUnderAStar) {
    PressAt(Vector2(Camera::Main()->ToScreen(Object::Find("Nozzle")->WorldPosition())));
    MoveBy({-40, 0}, 6);
    const Ref<Particles> water = Object::Find("Nozzle/Water")->Get<Particles>();
    EXPECT_TRUE(water->IsPlaying());
    // The star comes while the water runs. Lifting the finger must still reach the nozzle, or the
    // water would run on.
    GameMainController::Instance()->ShowStar();
    RunFor(1);
    Release();
    EXPECT_FALSE(water->IsPlaying());
}

TEST_F(Spa, PimplesThatAreGoneAreNotPointedAtAfterAnotherStep) {
    const auto choose = [this](AssetCategoryType step) {
        KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(step);
        RunFor(1);
    };
    choose(Spa_Pimple);
    // Takes away the second pimple and leaves the others.
    Use("Loop", {SpaState::mRandPimplePos[1]});
    choose(Spa_Steam);
    choose(Spa_Pimple);
    Press("Loop");
    Move({10, 20}, 0, 2);
    const Ref<Object> tip = Object::Find("Tip_Pimples");
    ASSERT_TRUE(tip);
    // The tip has a mark for each pimple in the order of the list: the first is still pointed at,
    // the second is not.
    EXPECT_TRUE(tip->Child(0)->ActiveSelf());
    EXPECT_FALSE(tip->Child(1)->ActiveSelf());
}

TEST_F(Spa, SheIsAwakeWhenAStepWasLeftHalfway) {
    const auto choose = [this](AssetCategoryType step) {
        KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(step);
        RunFor(1);
    };
    choose(Spa_Nosestrip);
    Drag("Place1/Strip/Picture", {-200, 200});
    // The strip is on her nose and her eyes are closed when the step changes, so the change itself
    // has to wake her.
    choose(Spa_Steam);
    EXPECT_FALSE(Object::Find("Stooge_0")->Get<Animator>()->IsIn("CloseEyes"));
    choose(Spa_Pouch);
    choose(Spa_Steam);
    EXPECT_FALSE(SpaState::Instance().isSpaTipShow);  // she takes no poses meanwhile
}

}  // namespace
