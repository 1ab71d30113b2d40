// The make-up venue as a child plays it: a brush out of the list and onto her face, coins, a star, and out again.
#include <filesystem>

#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/levels.h"
#include "engine/touch.h"
#include "game/core/game_data.h"
#include "game/core/scene_categories.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/makeup_controller.h"
#include "game/kit/main_controller.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace game;

namespace {

// Plays the make-up venue with a real pointer: a product is pulled or tapped out of the list, the
// brush is moved over her face, and the painted pixels in the layers of a slot are counted. The
// constructor goes from the start through the cover page into the venue, and from then on collects
// the coins that are signalled. Several tests start the game again to see what was kept in the
// data folder. Slots and the context are looked up at each call, because a new run has new ones.
struct Makeup : GameTest {
    Makeup() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        Context()->Get<GameRecordStateModel>()->SetGuideIndex(6);
        Enter("MakeUp");
        RunFor(1.2f);
        // Added after she has arrived, so the list holds only coins that come during the test
        // itself.
        KiwaSignals::GenerateStarSingal.Add(&listener, [this](int count, int value) { coins.emplace_back(count, value); });
    }
    static framework::Context* Context() { return GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext(); }
    void Enter(const std::string& level) {
        GameMainController::EnterScene(GameData::GetSceneID(level));
        EXPECT_TRUE(RunUntil([&] { return Levels::Name() == level && GameMainController::Instance()->SceneTranstionFinished(); }));
    }
    static GameMakeupController& Slots() { return *Context()->Get<GameMakeupController>(); }
    // Counts the pixels of one layer that are not fully clear: alphas of 0, 1 and 255 count as
    // two. A slot without a kit or without that layer gives 0. Without a kit the iterator is only
    // a placeholder, and the kit is tested first so that it is never compared.
    static int Painted(const PaintSlot& slot, int layer) {
        const auto found = slot.kit ? slot.kit->CanvasLayers().find(layer) : decltype(slot.kit->CanvasLayers().end())();
        if (!slot.kit || found == slot.kit->CanvasLayers().end()) return 0;
        return static_cast<int>(std::ranges::count_if(found->second.LayerPixels, [](const Pixel& pixel) { return pixel.a > 0; }));
    }
    void OpenTab(const char* tab) {
        Tap(tab);
        RunFor(1.2f);
    }
    // To a place on her face, seen from its middle, in units.
    void MoveTo(Vector2 place, int frames = 10) {
        // Move takes a distance, so the pointer's present place is subtracted, all in canvas
        // units. With the face at 400, a place of 60 and the pointer at 300, it moves by 160.
        const float units = Canvas::Height / static_cast<float>(Screen::Height());
        Move(PlaceOf("ToolPlace") * units + place - Touches::Pointer() * units, 0, frames);
    }
    void PaintCheek() {
        OpenTab("Makeup_Cheek");
        Tap("cheek_001_1");
        // Here canvas units are turned into pixels, the opposite of MoveTo, because TapAt wants a
        // place on the screen.
        TapAt(PlaceOf("ToolPlace") + Vector2(112, -72) * (static_cast<float>(Screen::Height()) / Canvas::Height));
    }
    // Has nothing in it but its base; it is the owner under which the coin handler is registered,
    // and lives as long as the fixture.
    struct Hears : Tracked {
    } listener;
    std::vector<std::pair<int, int>> coins;
};

TEST_F(Makeup, TheHintGoesWithHerEye) {
    EXPECT_TRUE(RunUntil([] { return Object::Find("ItemHand")->Scale().x > 0; }));
    const Ref<Object> eye = Object::Find("Bip001 L Eye");
    // The corners start the wrong way round, far out on the other side, so the first sample sets
    // them all.
    Vector2 least{1e6f}, most{-1e6f}, lowest{1e6f}, highest{-1e6f};
    for (int time = 0; time < 40; ++time) {
        RunFor(0.1f);
        const Vector2 there(Camera::Main()->ToScreen(eye->WorldPosition())), away = PlaceOf("ItemHand/Here") - there;
        least = glm::min(least, away), most = glm::max(most, away);
        lowest = glm::min(lowest, there), highest = glm::max(highest, there);
    }
    const float moved = glm::distance(lowest, highest);
    EXPECT_GT(moved, 12);  // she is never still
    // A hint that stood still would drift from the eye by as much as the eye moves. If the eye
    // covers 20 pixels, their distance may vary by less than 10.
    EXPECT_LT(glm::distance(least, most), moved / 2);
}

TEST_F(Makeup, PaintsLipsAndBringsCoinsOnce) {
    OpenTab("Makeup_Lipstick");
    // The same lips are painted twice in the same way, and the coins must still be noted only
    // once.
    for (int round = 0; round < 2; ++round) {
        Press("lipstick_002_1");
        // Pulling sideways first takes the product out of the list; pulling upwards would scroll
        // it.
        Move({-60, 0}, 0, 3);
        for (const Vector2 place : {Vector2(60, -205), Vector2(150, -205), Vector2(60, -225)}) MoveTo(place);
        Release();
        RunFor(0.5f);
    }
    EXPECT_GT(Painted(Slots().makeup, 1), 500);
    EXPECT_EQ(coins, (std::vector<std::pair<int, int>>{{3, 35}}));
    EXPECT_EQ(SceneCategories::Instance().MakeupToolsRecordNameList, std::vector<std::string>{"lipstick_002_1"});

    // The list moves instead when it is pulled up, and nothing is painted.
    Drag("lipstick_004_1", {0, 200});
    RunFor(0.5f);
    EXPECT_EQ(coins.size(), 1u);

    // The sponge takes it off again.
    Press("changeImage");
    Move({-60, 0}, 0, 3);
    MoveTo({60, -156});
    Release();
    // One stroke of the sponge clears the whole layer, and the product's name leaves the record
    // with it.
    EXPECT_EQ(Painted(Slots().makeup, 1), 0);
    EXPECT_TRUE(SceneCategories::Instance().MakeupToolsRecordNameList.empty());
}

// She looks on with the other one.
TEST_F(Makeup, ClosesTheEyeThatIsPainted) {
    const auto lid = [] { return GamePlayerDressController::Instance()->mCharacterController->selfAnimator->GetFloat("Lid"); };
    EXPECT_EQ(lid(), 1);
    Press("eyeshadow_001_1");
    Move({-60, 0}, 0, 3);
    // Goes to one eye, to the other and back, so that the lid is seen to change both ways: 2 at x
    // 10, 1 at x 177.
    for (const auto& [place, closed] : {std::pair(Vector2(10, -116), 2.f), {Vector2(177, -116), 1.f}, {Vector2(10, -116), 2.f}}) {
        MoveTo(place);
        RunFor(0.3f);
        MoveTo(place + Vector2(0, 10));
        RunFor(0.3f);
        EXPECT_EQ(lid(), closed);
    }
    Release();
    EXPECT_GT(Painted(Slots().eyeShadow, 3), 500);
    OpenTab("Makeup_Lipstick");
    // Another tab ends the closing, and neither of the two values is left.
    EXPECT_EQ(lid(), 0);
}

// Whoever taps a product can paint with it wherever she touches the face.
TEST_F(Makeup, PaintsUnderTheFingerAfterATap) {
    OpenTab("Makeup_Cheek");
    Tap("cheek_001_1");
    // Choosing a product must not paint by itself; the tap on the face does.
    EXPECT_EQ(Painted(Slots().makeup, 2), 0);
    TapAt(PlaceOf("ToolPlace") + Vector2(112, -72) * (static_cast<float>(Screen::Height()) / Canvas::Height));
    EXPECT_GT(Painted(Slots().makeup, 2), 500);
    EXPECT_EQ(coins.size(), 1u);
}

// Lashes are a thin sheet: a brush meets them only if their front is ahead.
TEST_F(Makeup, ColoursLashes) {
    OpenTab("Makeup_Eyelash");
    const auto lashes = [] { return Slots().eyeLash.kit->TargetTexture()->Pixels(); };
    // Copied, because the lambda reads the live texture, which would otherwise be compared with
    // itself.
    const std::vector<Pixel> before(lashes().begin(), lashes().end());
    Press("eyelash_003_1");
    Move({-60, 0}, 0, 3);
    // Seven rows, 20 units apart, each drawn across both eyes, so that the brush meets the narrow
    // sheet somewhere.
    for (float up = -60; up <= 60; up += 20) {
        MoveTo({20, up});
        MoveTo({160, up});
    }
    Release();
    EXPECT_FALSE(std::ranges::equal(lashes(), before));
    EXPECT_EQ(coins.size(), 1u);
}

TEST_F(Makeup, WhoOnlyScrollsHasNothingInHerHandAndTurnsHer) {
    OpenTab("Makeup_Cheek");
    Drag("cheek_005_1", {0, 200});
    RunFor(1);
    const Ref<Object> she = GamePlayerDressController::Instance()->mCharacterTrans;
    const float before = she->Angles().y;
    // The same place at which PaintCheek paints, so the empty layer is due to the empty hand and
    // not to a miss.
    PressAt(PlaceOf("ToolPlace") + Vector2(112, -72) * (static_cast<float>(Screen::Height()) / Canvas::Height));
    Move({60, 0}, 0, 10);
    Release();
    EXPECT_EQ(Painted(Slots().makeup, 2), 0);
    // The remainder keeps a turn across zero small: from 350 to 10 degrees is 20, not 340.
    EXPECT_GT(std::abs(std::remainder(she->Angles().y - before, 360.f)), 15);
}

TEST_F(Makeup, StaysOnHerInTheNextRun) {
    // The first round starts again while she is still in the venue, the second after she has gone
    // back to the main scene. Both must keep the paint.
    for (const bool leaves : {false, true}) {
        SCOPED_TRACE(leaves ? "she left the room" : "the game was closed there");
        PaintCheek();
        const auto face = [] { return Slots().makeup.kit->TargetTexture()->Pixels(); };
        // The pixels are copied before the restart, as the texture belongs to the run that ends.
        const std::vector<Pixel> seen(face().begin(), face().end());
        if (leaves) {
            Tap("Back");
            ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene"; }));
        }
        Start();
        Levels::Load("Start");
        ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage" && Painted(Slots().makeup, 2) > 0; }));
        EXPECT_TRUE(std::ranges::equal(face(), seen));
        EXPECT_EQ(SceneCategories::Instance().MakeupToolsRecordNameList, std::vector<std::string>{"cheek_001_1"});
        Enter("MakeUp");
        // Coming in again begins with a bare face, which also lets the second round paint from
        // nothing.
        EXPECT_EQ(Painted(Slots().makeup, 2), 0);
        RunFor(1.2f);
    }
}

// The battery may be empty before she leaves.
TEST_F(Makeup, IsKeptWithItsStar) {
    PaintCheek();
    const int painted = Painted(Slots().makeup, 2);
    // Otherwise an empty face would equal an empty face at the end, and the test would pass
    // without anything kept.
    EXPECT_GT(painted, 0);
    for (int i = 0; i < 3; ++i) KiwaSignals::GenerateStarSingal.Dispatch(3, 35);
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("FinishedStar(Clone)")); }));
    const std::string left = folder + "/left";
    std::filesystem::create_directories(left);
    // The files are copied while the game still runs, so nothing written on leaving or closing can
    // be among them. The next run is then pointed at this copy.
    std::filesystem::copy(folder + "/DB", left + "/DB", std::filesystem::copy_options::recursive);
    std::filesystem::copy(folder + "/makeup.paint", left);
    options.data = left;
    Start();
    Levels::Load("Start");
    EXPECT_TRUE(RunUntil([&] { return Levels::Name() == "CoverPage" && Painted(Slots().makeup, 2) == painted; }));
}

TEST_F(Makeup, BrokenIsACleanFace) {
    const std::string file = Files::DataFolder() + "/makeup.paint";
    // Three kinds of damage: a short file, one byte more but all zero, and a long one of equal
    // bytes. Each must be reported and leave no paint.
    for (const std::string& text : {std::string(23, 'x'), std::string(24, '\0'), std::string(5000, '\1')}) {
        Start();
        // Written between the start and the loading of the level, so that this text is what the
        // loading finds.
        Files::Write(file, text);
        Levels::Load("Start");
        ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage" && GamePlayerDressController::Instance()->mCharacterController; }));
        RunFor(1);
        ExpectLogged("The kept make-up is broken");
        EXPECT_EQ(Painted(Slots().makeup, 1) + Painted(Slots().makeup, 0), 0);
    }
}

// It is braided there, whatever she wears, and has kept its colour.
TEST_F(Makeup, HerHairIsHerOwnAgainOutside) {
    const Ref<GameCharacterController> she = GamePlayerDressController::Instance()->mCharacterController;
    const auto own = [&] { return she->GetDressupStatusRef(AssetCategoryType::HairSalon_Hair)->targetSMRs.front(); };
    // The first round has no hair decoration. One is put on at its end, before she comes back, so
    // the second round tests the same with it on.
    for (const bool hat : {false, true}) {
        const Ref<Object> braids = she->object->FindBelow("hair_006");
        ASSERT_TRUE(braids);
        EXPECT_FALSE(own()->object->Active());
        EXPECT_EQ(braids->GetBelow<SkinnedRenderer>()->materials.front()->GetColor("_Color"), own()->materials.front()->GetColor("_Color"));
        Enter("Mainscene");
        EXPECT_TRUE(own()->object->Active());
        // Her own hair uses a mesh with "_t" in its name just when something is worn on it.
        EXPECT_EQ(own()->mesh->name.find("_t") != std::string::npos, hat);
        EXPECT_FALSE(she->object->FindBelow("hair_006"));
        she->RequestNewClothByDesign(std::string("hairdeco_002_1"), false);
        RunFor(0.2f);
        Enter("MakeUp");
        RunFor(1.2f);
    }
}

TEST_F(Makeup, GivesAStarAndIsLeft) {
    Context()->Get<GameRecordStateModel>()->SetData("SkillTipDialogKey", 1);  // the captain has explained the skills
    // The coins are signalled three times, 35 each and 105 together, so the star comes without any
    // painting.
    for (int i = 0; i < 3; ++i) KiwaSignals::GenerateStarSingal.Dispatch(3, 35);
    // The button is looked for before its size is read, as it may not be there yet, and it must
    // have grown to full size.
    ASSERT_TRUE(RunUntil([] { return Object::Find("Next") && Object::Find("Next")->Scale().x >= 1; }, 40));
    EXPECT_EQ(Context()->Get<GameRecordStateModel>()->GetSceneComplteCount(GameSceneID::MakeUp), 1);
    Tap("Back");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene"; }));
    // After she has left, several fingers must be allowed again.
    EXPECT_TRUE(Touches::MultiTouch());
}

}  // namespace
