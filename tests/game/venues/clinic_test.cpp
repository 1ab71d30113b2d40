// The clinic: eight tools help a patient, each where it hurts.
#include "game/venues/clinic/clinic_bones.h"
#include "game/venues/clinic/clinic_scene.h"
#include "game/venues/clinic/clinic_signals.h"
#include "game/venues/venue.h"

using namespace game;

namespace {

class Clinic : public VenueTest {
protected:
    Clinic() { Record().SetData("SkillTipDialogKey", 1); }
    static Ref<Object> Card(const std::string& name) { return Object::Find("Tray/" + name); }
    static bool Ticked(const std::string& name) {
        const Ref<Object> card = Card(name);
        return card && card->Child("Done")->ActiveSelf();
    }
    static bool Done(GameClinicItemId tool) { return ClinicState::Instance().GetClinicItemState(tool); }
    void Hold(const std::string& tool) {
        ASSERT_TRUE(Card(tool)) << tool;
        hand_ = PlaceOf("Tray/" + tool + "/item");
        Press("Tray/" + tool + "/item");
    }
    // In canvas units from the middle of the place.
    void Carry(const std::string& place, Vector2 beside = {0, 0}) {
        const float pixel = static_cast<float>(Screen::Height()) / Canvas::Height;
        const Vector2 goal = PlaceOf(place) + beside * pixel;
        Move((goal - hand_) / pixel, 0, 8);
        hand_ = goal;
    }
    void Use(const std::string& tool, const std::string& spot) {
        Hold(tool);
        Carry(spot);
        Release();
        EXPECT_TRUE(RunUntil([&] { return Ticked(tool); })) << tool;
        RunFor(0.5f);
    }
    void Rub(const std::string& tool, std::initializer_list<const char*> spots) {
        Hold(tool);
        for (const std::string spot : spots)
            for (int i = 0; Object::Find(spot) && i < 200; ++i) Carry(spot, {i % 2 ? 8 : -8, 0});
        Release();
        EXPECT_TRUE(RunUntil([&] { return Ticked(tool); })) << tool;
        RunFor(0.5f);
    }
    // Which bone is broken is left to chance.
    void OpenPuzzle() {
        Hold("Xray");
        Move({-60, 20});
        hand_ += Vector2(-60, 20) * (static_cast<float>(Screen::Height()) / Canvas::Height);
        RunFor(0.3f);  // whatever she was doing, now she stands still
        for (const char* place : {"Break0", "Break1", "Break2"})
            if (Object::Find(place)) Carry(place, {0, -162});
        RunFor(1.5f);
        Release();
        ASSERT_TRUE(Object::Find("Slot1"));
    }
    void Place(int piece) {
        const std::string number = std::to_string(piece);
        const Vector2 way = PlaceOf("Slot" + number) - PlaceOf("Piece" + number);
        Drag("Piece" + number, way * Canvas::Height / static_cast<float>(Screen::Height()));
    }

private:
    Vector2 hand_{0};
};

TEST_F(Clinic, EightToolsMakeHerWellAndAreAStar) {
    EnterByHub("Clinic", GameSceneID::Clinic);
    const Ref<GameCharacterController> player = GamePlayerDressController::Instance()->mCharacterController;
    EXPECT_FALSE(player->object->ActiveSelf());
    RunFor(0.5f);
    const float tray = Object::Find("Board")->Position().y;
    Use("Syringe", "Injection");
    Use("Thermometer", "Fever");
    Use("Stethoscope", "Listen");
    Use("Pill", "Swallow");
    EXPECT_FALSE(Object::Find("Pill/item"));
    EXPECT_GT(Object::Find("Dizzy")->Scale().x, 0);
    Use("Ice", "Cool");
    EXPECT_EQ(Object::Find("Dizzy")->Scale().x, 0);
    Rub("Cotton", {"Scratch1", "Scratch2"});
    Rub("Spray", {"Bruise"});
    OpenPuzzle();
    for (int piece = 1; piece <= 5; ++piece) Place(piece);
    const Ref<Animator> patient = Object::FindAny<GameClinicSceneManager>()->Patient();
    EXPECT_TRUE(RunUntil([&] { return patient->IsIn("Win"); }, 2));

    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Words/Next")); }, 40));
    RunFor(1);
    for (int i = 0; i < 8; ++i, RunFor(1)) EXPECT_TRUE(patient->IsIn("Well"));  // she doesn't look ill any more
    EXPECT_LT(Object::Find("Board")->Position().y, tray - 200);
    EXPECT_EQ(Record().GetSceneComplteCount(GameSceneID::Clinic), 1);
    GameMainController::EnterScene(GameSceneID::MainScene);
    ASSERT_TRUE(Arrived(GameSceneID::MainScene));
    EXPECT_TRUE(player->object->Active());
    EXPECT_FALSE(Done(GameClinicItemId::Pill));
}

TEST_F(Clinic, OneToolShinesUntilItHasHelped) {
    Enter(GameSceneID::Clinic);
    RunFor(0.5f);
    const auto shining = [] {
        std::string names;
        for (const char* name : {"Syringe", "Thermometer", "Stethoscope", "Pill", "Ice", "Cotton", "Spray", "Xray"})
            if (Card(name)->Child("Glow")->ActiveSelf()) names += name;
        return names;
    };
    EXPECT_EQ(shining(), "Ice");
    Use("Thermometer", "Fever");  // who likes another one better may take it
    EXPECT_EQ(shining(), "Ice");
    Use("Ice", "Cool");
    EXPECT_EQ(shining(), "Stethoscope");
}

TEST_F(Clinic, AToolHelpsOnlyWhereItBelongs) {
    Enter(GameSceneID::Clinic);
    RunFor(0.5f);
    Hold("Syringe");
    Carry("Fever");
    EXPECT_FALSE(Done(GameClinicItemId::Injector));
    Release();
    EXPECT_TRUE(Card("Syringe")->Child("item")->Get<Image>()->Enabled());

    Hold("Spray");
    Carry("Scratch1");
    for (int i = 0; i < 120; ++i) Carry("Scratch1", {i % 2 ? 8 : -8, 0});
    Release();
    EXPECT_TRUE(Object::Find("Scratch1"));
}

// The patient takes her time, and the pill is used up when she has swallowed it.
TEST_F(Clinic, ToolsStayForWhoIsAlreadyHoldingTheNextOne) {
    Enter(GameSceneID::Clinic);
    RunFor(0.5f);
    Hold("Pill");
    Carry("Swallow");
    Release();
    Hold("Syringe");
    ASSERT_TRUE(RunUntil([] { return !Object::Find("Pill/item"); }));
    Release();
    RunFor(1);
    Use("Syringe", "Injection");
}

TEST_F(Clinic, AGermLooksAfterTheFingerUntilItIsRubbedAway) {
    Enter(GameSceneID::Clinic);
    RunFor(0.5f);
    const Ref<Object> germ = Object::Find("Places/Bruise"), eye = germ->Child("Left"), plaster = Object::Find("Bip001 L Forearm/PlasterL");
    const float ahead = eye->Position().x;
    Hold("Spray");
    Carry("Bruise", {-200, 60});
    RunFor(0.5f);
    const float toTheLeft = eye->Position().x;
    Carry("Bruise", {300, 60});
    RunFor(0.5f);
    EXPECT_LT(toTheLeft, ahead);
    EXPECT_GT(eye->Position().x, ahead);
    EXPECT_EQ(plaster->Scale().x, 0);
    for (int i = 0; Object::Find("Spots/Bruises/Bruise") && i < 200; ++i) Carry("Bruise", {i % 2 ? 8.f : -8.f, 0});
    Release();
    RunFor(1);
    EXPECT_FALSE(eye->Active());
    EXPECT_EQ(plaster->Scale().x, 1);
}

TEST_F(Clinic, AnyBoneCanBeFoundWhateverSheIsDoing) {
    Enter(GameSceneID::Clinic);
    for (int time = 0; time < 8; ++time) {
        SCOPED_TRACE(time);
        RunFor(0.5f + 0.7f * static_cast<float>(time));
        ASSERT_NO_FATAL_FAILURE(OpenPuzzle());
        PressBack();
        RunFor(1);
    }
}

TEST_F(Clinic, ABoneThatWasLeftHalfwayBeginsAnew) {
    Enter(GameSceneID::Clinic);
    RunFor(0.5f);
    OpenPuzzle();
    for (int piece = 1; piece <= 4; ++piece) Place(piece);
    EXPECT_TRUE(Object::FindAny<GameClinicMeachinView>()->HandleBackButtonPress());
    RunFor(1);
    EXPECT_FALSE(Object::Find("Slot1"));
    EXPECT_FALSE(Object::FindAny<GameClinicMeachinView>()->HandleBackButtonPress());
    OpenPuzzle();
    Place(5);
    RunFor(1);
    EXPECT_FALSE(Done(GameClinicItemId::Perspective));
    for (int piece = 1; piece <= 4; ++piece) Place(piece);
    EXPECT_TRUE(Done(GameClinicItemId::Perspective));
    EXPECT_TRUE(RunUntil([] { return Ticked("Xray"); }, 2));

    TapWhenReady("List");
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Perspective/Tick")); }));
    EXPECT_FALSE(Object::Find("Pill/Tick"));
}

}  // namespace
