// The hair salon: six steps from the first foam to the head-dress, and a little hunt.
#include "engine/touch.h"
#include "game/dancers/hair_data.h"
#include "game/dancers/role_data.h"
#include "game/venues/salon/salon_bugs.h"
#include "game/venues/salon/salon_scene.h"
#include "game/venues/venue.h"

using namespace game;

namespace {

// Plays the hair salon with a simulated finger and checks what comes of it: the mesh she wears,
// the ids in her record, the coins and the step. Steps count from 0: foam, shower, drier, dyes,
// combs, head-dresses. A test enters from the game that VenueTest has begun, then gets on either
// by really washing her hair with Wash or by the signal in GoOnTo. Hold has to come before Carry
// and SweepHair, since they move on from the place it noted in hand_.
class HairSalon : public VenueTest {
protected:
    HairSalon() {
        Record().SetData("SkillTipDialogKey", 1);
        // VenueTest has waited for the main controller by now, so it can own the listener.
        // Listening starts before a test enters the salon, so the first step's coins are counted,
        // too.
        KiwaSignals::GenerateStarSingal.Add(GameMainController::Instance().Get(), [this](int count, int value) { coins_.push_back({count, value}); });
    }
    // Dereferenced without a check, so this and Step() may be called only while the salon's level
    // is there.
    static GameHairSalonSceneManager& Salon() { return *Object::FindAny<GameHairSalonSceneManager>(); }
    static GameCharacterController& She() { return *GamePlayerDressController::Instance()->mCharacterController; }
    // An id holds the style and then the colour: dyeing hair_002_1 red gives hair_002_17, and
    // combing that gives hair_006_17.
    static std::string Hair() { return She().GetDressupStatusRef(AssetCategoryType::HairSalon_Hair)->targetAssetId(); }
    // What she wears is told by its mesh: her record names her own hair all the while.
    static bool Shows(const std::string& mesh) {
        // A mesh that is not among her children counts as not shown, the same as one that is
        // switched off.
        const Ref<Object> part = She().object->Child(mesh);
        return part && part->Active();
    }
    static int Step() { return Salon().CurrentStep(); }
    // Skips ahead without playing. It counts from 1, so the salon must still be at step 0, and it
    // waits for the move to end before it sends the next signal. GoOnTo(3) sends three and stops
    // at the dyes.
    void GoOnTo(int last) {
        for (int step = 1; step <= last; ++step) {
            KiwaSignals::HairSalonChangeNextItemSignal.Dispatch(1);
            ASSERT_TRUE(RunUntil([&] { return Step() == step && !Salon().IsMoving(); }));
        }
    }
    // In world units. Below 0.2 her hands are together round the poodle, above that at least one
    // has let go.
    static float BetweenHands() {
        return glm::distance(She().object->FindBelow("Bip001 L Hand")->WorldPosition(), She().object->FindBelow("Bip001 R Hand")->WorldPosition());
    }

    // To a place over her hair, in canvas units from the middle of her head's place.
    void Carry(Vector2 place, int frames = 6) {
        // Screen pixels for one canvas unit. On a screen twice as high as Canvas::Height it is 2,
        // so the place (0, 80) is 160 pixels from the middle. Move wants canvas units again, hence
        // the division below.
        const float pixel = static_cast<float>(Screen::Height()) / Canvas::Height;
        const Vector2 goal = PlaceOf("Screen/Hair") + place * pixel;
        Move((goal - hand_) / pixel, 0, frames);
        hand_ = goal;
    }
    // Notes where the finger goes down, as Carry works out its way from there.
    void Hold(const std::string& tool) {
        hand_ = PlaceOf(tool);
        Press(tool);
    }
    // Once over all of it; the tool's mouth is not where the finger is.
    void SweepHair(Vector2 mouth) {
        // Fifteen rows from 230 to -190 with five places each: 75 short moves, 150 frames in all.
        // The mouth's offset is taken off, so for the place (-140, 230) and a mouth at (-42, 73)
        // the finger goes to (-98, 157).
        for (float y = 230; y >= -200; y -= 30)
            for (const float x : {-140.f, -70.f, 0.f, 70.f, 140.f}) Carry(Vector2(x, y) - mouth, 2);
    }
    // Heaps that stand out of her hair in full size.
    static ptrdiff_t Foam() {
        const Ref<Object> foam = Object::Find("salon@foam");
        // With the renderer off there is no foam to be seen, whatever size the heaps still have.
        // That is how it can be 0 after the shower.
        if (!foam->GetBelow<SkinnedRenderer>()->Enabled()) return 0;
        return std::ranges::count_if(foam->Children(),
                                     [](const Object* part) { return part->Name().starts_with("heap") && part->Scale().x > 0.99f; });
    }
    // Takes her from step 0 to step 3 with the real tools. Each tool is released before the wait,
    // and the wait also covers the move to the next step, so that the next tool is in its place
    // when Hold looks for it.
    void Wash() {
        Hold("Shampoo1");
        SweepHair({-42, 73});
        SweepHair({-42, 73});
        Release();
        // Her wet hair's mesh gives way to the salon's own foam and hair objects, and comes back
        // when the drier has done its work.
        EXPECT_FALSE(Shows("hair_001"));
        RunFor(0.6f);
        EXPECT_EQ(Foam(), Object::Find("salon@foam")->ChildCount() - 1);  // all but what is seen of them, the duck, too
        EXPECT_TRUE(Object::Find("salon@hair"));                          // her long hair hangs below it
        ASSERT_TRUE(RunUntil([] { return Step() == 1 && !Salon().IsMoving(); }));
        Hold("Showers/Shower");
        SweepHair({-64, 34});
        SweepHair({-64, 34});
        Release();
        ASSERT_TRUE(RunUntil([] { return Step() == 2 && !Salon().IsMoving(); }));
        EXPECT_EQ(Foam(), 0);
        Hold("Driers/Drier");
        Carry({5, 30});
        // Goes to and fro between 40 and 30 until the long wet hair is gone, for 300 frames at
        // most. It begins with 40 because the finger is at 30 already, so the first stroke moves,
        // too.
        for (int i = 0; i < 30 && Object::Find("salon@hair"); ++i) Carry({5, i % 2 ? 30.f : 40.f}, 10);
        Release();
        EXPECT_TRUE(Shows("hair_001"));
        ASSERT_TRUE(RunUntil([] { return Step() == 3 && !Salon().IsMoving(); }));
    }
    // Five strokes of 6 frames for each second, rounded up to whole strokes: 1.5 gives 8 strokes,
    // 0.9 gives 5. The way from the tray to her hair comes on top.
    void Brush(const std::string& tool, float seconds) {
        Hold(tool);
        Carry({0, 80});
        for (int i = 0; i < seconds * 5; ++i) Carry({i % 2 ? 10.f : -10.f, 80}, 6);
        Release();
    }

    // Presses for itself and leaves hand_ alone, so a Carry after it needs a new Hold.
    void TurnHer() {
        PressAt(PlaceOf("Screen/Hair") - Vector2(0, 60));  // not at the poodle
        Move({60, 4}, 0, 6);
        Release();
    }

    // The count and value of each star signal, in the order they came.
    std::vector<std::pair<int, int>> coins_;

private:
    // Where the finger is, in screen pixels. Hold and Carry keep it up to date.
    Vector2 hand_{0};
};

TEST_F(HairSalon, SixStepsAreAStarAndHerNewHairGoesHomeWithHer) {
    Enter(GameSceneID::MainScene);
    const std::string own = Hair();
    ASSERT_EQ(own, "hair_002_1");
    EnterByHub("HairSalon", GameSceneID::HairSalon);
    RunFor(0.5f);
    EXPECT_TRUE(Shows("hair_001"));
    // The salon shows other hair on her, but her record must not change before she has chosen
    // something.
    EXPECT_EQ(Hair(), own);
    EXPECT_FALSE(Touches::MultiTouch());
    TurnHer();
    EXPECT_EQ(She().mCharacterTrans->Angles().y, 0);  // not with wet hair
    Wash();
    TurnHer();
    // A turn by about -20 degrees reads as 340.
    EXPECT_NEAR(She().mCharacterTrans->Angles().y, 340, 5);

    Tap("SalonColorItem(Clone)");  // red
    RunFor(0.5f);
    EXPECT_LT(BetweenHands(), 0.2f);  // round the poodle in her lap
    EXPECT_TRUE(Object::Find("Beside/Lap/Poodle"));
    EXPECT_EQ(Hair(), "hair_002_17");
    EXPECT_TRUE(Shows("hair_001"));
    RunFor(6);
    Tap("ToStyles");
    ASSERT_TRUE(RunUntil([] { return Step() == 4 && !Salon().IsMoving(); }));
    Brush("Comb2/item", 1.5f);
    RunFor(0.2f);
    EXPECT_EQ(Hair(), "hair_006_17");  // combs leave the colour
    ASSERT_TRUE(RunUntil([] { return Step() == 5 && !Salon().IsMoving(); }));
    // One reward each for foam, shower, drier, colour and comb. The achievement has to wait for
    // the sixth, the head-dress.
    EXPECT_EQ(coins_.size(), 5);
    EXPECT_EQ(Record().GetInt("HairSalonAchievements"), 0);
    EXPECT_FALSE(Shows("towel_002"));
    EXPECT_TRUE(RunUntil([] { return BetweenHands() > 0.2f; }, 4));  // one is at what she wears in her hair
    EXPECT_FALSE(Object::Find("Beside/Lap/Poodle"));
    EXPECT_TRUE(Object::Find("Behind/Seat/Poodle"));
    Tap("SalonHeadDressItem(Clone)");
    // Compares the whole list, so a seventh reward or one of another size would fail as well.
    EXPECT_EQ(coins_, (std::vector<std::pair<int, int>>(6, {5, 18})));
    EXPECT_EQ(Record().GetInt("HairSalonAchievements"), 1);
    const auto inHands = [] { return She().selfAnimator->GetFloat("InHands"); };
    EXPECT_TRUE(RunUntil([=] { return inHands() > 2.9f; }, 40));  // for a new star both are free
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("NextSceneButton")); }, 40));
    EXPECT_EQ(Record().GetSceneComplteCount(GameSceneID::HairSalon), 1);

    RunFor(6);
    EXPECT_LT(inHands(), 2.1f);
    Tap("NextSceneButton");
    ASSERT_TRUE(Arrived(GameSceneID::MainScene));
    EXPECT_TRUE(Shows("hair_006"));
    // Read after she has left, so this is what she keeps: the combed style in the chosen colour,
    // and the head-dress.
    const Ids kept = RoleData::Instance().GetCharacterDressRecord(RoleData::Instance().curRole);
    for (const char* id : {"hair_006_17", "headdress_001_1"}) EXPECT_NE(std::ranges::find(kept, id), kept.end()) << id;
    EXPECT_TRUE(Touches::MultiTouch());
    Enter(GameSceneID::HairSalon);
    RunFor(0.5f);
    // On a new visit the head-dress is put aside, and it must be back on her head once she is out
    // again.
    EXPECT_FALSE(She().headdress->Active());
    Enter(GameSceneID::MainScene);
    EXPECT_TRUE(She().headdress->Active());
}

TEST_F(HairSalon, WhoLeavesWhileHerStarFallsKeepsIt) {
    Enter(GameSceneID::HairSalon);
    const int stars = Record().GetEnterSceneStarNum(GameSceneID::HairSalon);
    // This one signal is enough for a star. She leaves a tenth of a second later, and the star
    // must be counted once all the same.
    KiwaSignals::GenerateStarSingal.Dispatch(3, 100);
    RunFor(0.1f);
    Enter(GameSceneID::MainScene);
    EXPECT_EQ(Record().GetEnterSceneStarNum(GameSceneID::HairSalon), stars + 1);
}

TEST_F(HairSalon, WhoLeavesWithWetHairHasHerOwnAgain) {
    Enter(GameSceneID::HairSalon);
    RunFor(0.5f);
    EXPECT_TRUE(Shows("towel_002"));  // the cape
    Hold("Shampoo2");
    SweepHair({-42, 73});
    SweepHair({-42, 73});
    Release();
    // Leaves in the middle of the wash, with foam in her hair and the cape on. Her own hair must
    // come back, the cape must go, and touches must work again.
    GameMainController::EnterScene(GameSceneID::MainScene);
    ASSERT_TRUE(Arrived(GameSceneID::MainScene));
    EXPECT_EQ(Hair(), "hair_002_1");
    EXPECT_TRUE(Shows("hair_002"));
    EXPECT_FALSE(Shows("towel_002"));
    EXPECT_TRUE(GameMainController::Instance()->GetTouchEnable());
}

TEST_F(HairSalon, AHatWaitsOutsideUnlessSomethingNewIsOnHerHead) {
    Enter(GameSceneID::MainScene);
    She().RequestNewClothByClothAssetData("hairdeco_001_1", false);
    // Hair has a second mesh for wearing under a hat, whose name ends with _t.
    const auto underHat = [] { return She().GetDressupStatusRef(AssetCategoryType::HairSalon_Hair)->targetSMRs.front()->mesh->name.ends_with("_t"); };
    // The order matters: the first round has to give her the hat back, or the second would have
    // none to keep off.
    for (const bool crowned : {false, true}) {
        Enter(GameSceneID::HairSalon);
        RunFor(0.5f);
        EXPECT_FALSE(Shows("hairdeco_001"));
        EXPECT_FALSE(underHat());
        if (crowned) {
            // The signal carries no data, so the choice must be written down before it is sent.
            HairData::Instance().mCurHeadDressSelectdata = *HairData::Instance().GetSalonHeadDressItemdataByModelName("headdress_006");
            KiwaSignals::HairSalonChangeHeadDressSignal.Dispatch();
            RunFor(0.1f);
        }
        Enter(GameSceneID::MainScene);
        EXPECT_EQ(Shows("hairdeco_001"), !crowned);
        EXPECT_EQ(underHat(), !crowned);
    }
}

TEST_F(HairSalon, ColoursMixAndTheFirstOneLeadsToTheCombs) {
    Enter(GameSceneID::HairSalon);
    RunFor(0.5f);
    GoOnTo(3);
    // The colour that is really on the hair's material. It can lie between those of the shop,
    // while the id names the nearest one.
    const auto colour = [] { return She().GetDressupStatusRef(AssetCategoryType::HairSalon_Hair)->targetMats.front()->GetColor("_Discolor"); };
    Brush("Yellow/item", 3);
    EXPECT_EQ(colour(), GamePlayerDressController::GetTargetColorByColorType(static_cast<int>(AssetColorType::Color_Yellow)));
    EXPECT_TRUE(Record().Data().girlHairColor.starts_with("1,0.89"));
    EXPECT_EQ(Hair(), "hair_002_18");  // the shop's nearest
    ASSERT_TRUE(RunUntil([] { return Step() == 4 && !Salon().IsMoving(); }, 10));

    Tap("ToDyes");
    ASSERT_TRUE(RunUntil([] { return Step() == 3 && !Salon().IsMoving(); }));
    // Five strokes are too few for the full colour. Red starts at 1 from the yellow and is about
    // 0.5 by now.
    Brush("Cyan/item", 0.9f);  // half-way is a colour, too: green
    EXPECT_NEAR(colour().r, 0.5f, 0.15f);
    EXPECT_NEAR(colour().b, 0.5f, 0.15f);
    EXPECT_GT(colour().g, 0.85f);
    RunFor(6);
    // Only the first colour leads on by itself and is paid. After the second she stays at the
    // dyes, and there is still one reward.
    EXPECT_EQ(Step(), 3);
    EXPECT_EQ(coins_.size(), 1);
}

TEST_F(HairSalon, FourGuestsMustBeCaughtInOneHunt) {
    Enter(GameSceneID::HairSalon);
    RunFor(0.5f);
    GoOnTo(3);
    const auto close = [] { return Object::FindAny<GameSalonCloseBugPanelView>(); };
    Brush("Spray/item", 1.5f);
    ASSERT_TRUE(close());
    RunFor(1);
    Tap("Germ1");
    // A second tap on a guest who is caught already.
    Tap("Germ1");
    Tap("Germ2");
    const Ref<GameSalonCloseBugPanelView> back = close();
    EXPECT_TRUE(back->HandleBackButtonPress());
    RunFor(1);
    // The panel has closed, so it must leave the back key to others.
    EXPECT_FALSE(back->HandleBackButtonPress());

    Brush("Spray/item", 1.5f);
    RunFor(1);
    for (const char* guest : {"Germ1", "Germ2", "Germ4"}) Tap(guest);
    RunFor(1);
    // Three are caught now and two were caught in the hunt before. Nothing may be paid, as catches
    // are not carried over from one hunt to the next.
    EXPECT_TRUE(coins_.empty());
    Tap("Walker1");
    EXPECT_EQ(coins_.size(), 1);
    ASSERT_TRUE(RunUntil([] { return Step() == 4 && !Salon().IsMoving(); }, 10));
}

// Her star needs all of them.
TEST_F(HairSalon, AHandLeadsBackToTheListThatWasLeftOut) {
    Enter(GameSceneID::HairSalon);
    RunFor(0.5f);
    Vector3 shown{0};
    GameData::Instance().showFeedTipHandSignal.Add(GameMainController::Instance().Get(),
                                                   [&](int, bool, const std::vector<Vector3>& points) { shown = points.back(); });
    GoOnTo(4);
    // The hand's last point is where it leads. It must be exactly the place of the list's button,
    // within 7 seconds.
    const auto pointsTo = [&](const char* list) { return RunUntil([&] { return shown == Object::Find(list)->WorldPosition(); }, 7); };
    // The dyes were skipped. The hand still goes on to the head-dresses first, and back to the
    // dyes when those are done.
    Tap("SalonHairTypeItem(Clone)");
    EXPECT_TRUE(pointsTo("ToHeadDresses"));
    Tap("ToHeadDresses");
    ASSERT_TRUE(RunUntil([] { return Step() == 5 && !Salon().IsMoving(); }));
    Tap("SalonHeadDressItem(Clone)");
    EXPECT_TRUE(pointsTo("ToDyes"));
}

// The salon goes on to the combs by itself, whatever is open or in the player's hand by then.
TEST_F(HairSalon, NothingIsLeftOfTheSprayWhenTheCombsCome) {
    Enter(GameSceneID::HairSalon);
    RunFor(0.5f);
    GoOnTo(3);
    // Noted before the spray is touched, to compare with after it was taken out of the player's
    // hand.
    const Vector2 place = PlaceOf("Spray/item");
    Brush("Yellow/item", 3);
    Hold("Spray/item");
    Carry({300, 0});
    ASSERT_TRUE(RunUntil([] { return Step() == 4 && !Salon().IsMoving(); }, 10));
    // The finger goes up only after the step has changed, when the spray is no longer its to drop.
    Release();
    Tap("ToDyes");
    ASSERT_TRUE(RunUntil([] { return Step() == 3 && !Salon().IsMoving(); }));
    EXPECT_EQ(PlaceOf("Spray/item"), place);

    ASSERT_TRUE(RunUntil([] { return She().selfAnimator->IsIn("Idle"); }));
    Tap("SalonColorItem(Clone)");
    Brush("Spray/item", 1.5f);
    RunFor(1);
    for (const char* guest : {"Germ1", "Germ2", "Germ4"}) Tap(guest);
    ASSERT_TRUE(RunUntil([] { return She().selfAnimator->IsIn("Stand_look"); }));  // then nobody waits for her joy
    Tap("Walker1");
    ASSERT_TRUE(RunUntil([] { return Step() == 4 && !Salon().IsMoving(); }, 10));
    // The guests may still be on their way out when the combs arrive, but not for longer than a
    // second.
    EXPECT_TRUE(RunUntil([] { return !Object::Find("Screen/Germs"); }, 1));
}

// A phone may end the game while it is away.
TEST_F(HairSalon, WhatIsAsideStaysInHerOutfit) {
    Enter(GameSceneID::MainScene);
    She().RequestNewClothByDesign(std::string("headdress_001_1"), false);
    Enter(GameSceneID::HairSalon);
    RunFor(0.5f);
    HairData::Instance().mCurColorSelectData = HairData::Instance().GetSalonItemDatas(SalonItemType::Color)->front();
    KiwaSignals::HairSalonSelectItemSignal.Dispatch();
    RunFor(0.1f);
    // Read while she is still in the salon: the new colour is stored at once, and the head-dress
    // is stored although she does not wear it here.
    const Ids kept = RoleData::Instance().GetCharacterDressRecord(RoleData::Instance().curRole);
    for (const char* id : {"hair_002_17", "headdress_001_1"}) EXPECT_NE(std::ranges::find(kept, id), kept.end()) << id;
}

}  // namespace
