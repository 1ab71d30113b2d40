// The gym: rings that are hit bring gold, three misses make her fall, a hundred gold are a star.
#include "engine/particles.h"
#include "engine/time.h"
#include "game/dance/rings/tap_ring.h"
#include "game/rings.h"
#include "game/tempo.h"
#include "game/venues/gym/gym_scene.h"
#include "game/venues/gym/gym_views.h"
#include "game/venues/venue.h"
#include "presentation/modals/app_modal_handle.h"

using namespace game;

namespace {

// Plays the gym through its screen, tapping live TapRing targets where the canvas draws them. A
// normal round picks a speed and taps Start, then advances frames until a condition on the gold, a
// ring, her animator or the shared GymState holds. Two tests take a shorter way in, one by
// dispatching miss signals and one by writing GymState by hand before a result panel opens. Time
// and the scene run only while the helpers advance them, so the order of taps, waits and readings
// matters throughout.
class Gym : public VenueTest {
protected:
    // Goes straight into the scene without the hub. The speed must be tapped before Start, and the
    // manager is looked up last, when both choices are made.
    Ref<GYMSceneManager> Begin(const char* speed) {
        Enter(GameSceneID::Gym);
        TapWhenReady(speed);
        TapWhenReady("Start");
        return Object::FindAny<GYMSceneManager>();
    }
    // Hits every ring at its best.
    bool PlayUntil(const std::function<bool()>& holds) {
        // The taps are made inside the condition itself, so whenever RunUntil asks, the rings that
        // are due are hit first and only then is the caller's own condition read. The 120 replaces
        // RunUntil's usual limit, as a whole training takes long.
        return RunUntil(
            [&] {
                // A target is tapped while its ring is strictly between 0.35 and 0.65: at 0.6 it
                // is 0.1 away from 0.5 and is hit, at 0.7 it is 0.2 away and waits. Pressed and
                // settled targets are skipped, so none is hit a second time.
                for (const Ref<TapRing>& ring : Object::FindAll<TapRing>())
                    for (const TapTarget& target : ring->targets)
                        if (!target.pressed && !target.settled && std::abs(target.RingScale() - 0.5f) < 0.15f)
                            TapAt(Canvas::OnScreen(*target.mButtonObj));
                return holds();
            },
            120);
    }
    static GymState& Data() { return GymState::Instance(); }
};

TEST_F(Gym, ATrainingEarnsAStarAndLeadsOn) {
    EnterByHub("Gym", GameSceneID::Gym);
    // Marks the captain's explanation of the skills as already given, before any star can call it
    // up.
    Record().SetData("SkillTipDialogKey", 1);
    TapWhenReady("Easy");
    TapWhenReady("Start");
    const auto manager = Object::FindAny<GYMSceneManager>();
    // Read before playing, so the later check asks for one more completion, whatever the count
    // was.
    const int before = Record().GetSceneComplteCount(GameSceneID::Gym);
    ASSERT_TRUE(PlayUntil([&] { return manager->GoldScore() >= 33; }));
    // A hit brings three gold, so 33 gold must stand for 11 hits in a row, and all 11 perfect. One
    // miss would break the row and make the combo smaller than a third of the gold.
    EXPECT_EQ(Data().GYMCombooNum, manager->GoldScore() / 3);
    EXPECT_EQ(Data().GYMPerfectNum, manager->GoldScore() / 3);
    ASSERT_TRUE(PlayUntil([&] { return manager->GoldScore() >= 100; }));
    EXPECT_EQ(Data().GYMCombooNum, manager->GoldScore() / 3);
    ASSERT_TRUE(RunUntil([&] { return Record().GetSceneComplteCount(GameSceneID::Gym) == before + 1; }));
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Words/Next")); }));
    RunFor(1);
    Tap("Words/Next");  // she, or the captain, says where to go now
    ASSERT_TRUE(RunUntil([] { return GameData::Instance().CurSceneID() != GameSceneID::Gym; }));
    // Expects exactly 1 and not one more than before, so the record must start without a gym
    // achievement.
    EXPECT_EQ(Record().GetInt("GymAchievements"), 1);
}

TEST_F(Gym, RingsAndJumpsKeepTheBeat) {
    Begin("Easy");
    Ref<SoundSource> music;
    // The music is told from short sounds by its length, over 20; if several sources fit, the last
    // one found is used.
    for (const Ref<SoundSource>& source : Object::FindAll<SoundSource>())
        if (source->Playing() && source->clip->Length() > 20) music = source;
    ASSERT_TRUE(music);
    const auto she = GamePlayerDressController::Instance()->mCharacterController->selfAnimator;
    const auto friendOfHers = GamePlayerDressController::Instance()->GetCharacterControllerByName("GymFriend")->selfAnimator;
    for (int i = 0; i < 5; ++i) {
        Ref<TapRing> ring;
        // The range is open below and closed above, and false while no ring has been found yet.
        const auto shrinks = [&](float from, float to) { return ring && ring->targets[0].RingScale() > from && ring->targets[0].RingScale() <= to; };
        ASSERT_TRUE(RunUntil([&] {
            // The assignment in the condition keeps the found ring for the rest of the round, so
            // the later checks follow this same ring as it shrinks.
            for (const Ref<TapRing>& each : Object::FindAll<TapRing>())
                if (ring = each; shrinks(0.5f, 1.3f)) return true;
            return false;
        }));
        const Vector2 place = Canvas::OnScreen(*ring->targets[0].mButtonObj) - Vector2(Screen::Width(), Screen::Height()) / 2.f;
        // Pixels per canvas unit. On a screen twice as high as the canvas it is 2, and 250 units
        // beside the middle are 500 pixels.
        const float unit = static_cast<float>(Screen::Height()) / Canvas::Height;
        EXPECT_GT(std::abs(place.x), 250 * unit);  // beside her, never on her,
        EXPECT_LT(place.y, -230 * unit);           // and below her friend's trampoline
        const Ref<Object> hand = ring->object->Child("Hand");
        EXPECT_EQ(hand && hand->ActiveSelf(), i == 0 && ring->targets.size() == 1);  // she has hit one since
        // Stops at the first frame in which the ring is at 0.5 or less. The beat is read right
        // after, so nothing that takes time may come between.
        ASSERT_TRUE(RunUntil([&] { return shrinks(0, 0.5f); }));
        EXPECT_LT(OffBeat(BeatOf(*music), 0), 0.1f);
        const bool sparkles = Object::Find("Trampoline")->Get<Particles>()->IsPlaying();
        EXPECT_TRUE(sparkles || ring->targets.size() > 1);  // no light flies from two rings
        std::vector<Vector2> buttons;
        // The places are gathered before the first tap, so a tap that changes the ring cannot
        // disturb the loop over its targets.
        for (const TapTarget& target : ring->targets) buttons.push_back(Canvas::OnScreen(*target.mButtonObj));
        for (const Vector2 button : buttons) TapAt(button);  // else she falls
        if (i != 2) continue;                                // she has begun
        EXPECT_TRUE(she->IsIn("gym_jump_ing"));
        // One pass of the jump animation counts as eight beats, so a normalized time of 0.25 is
        // beat 2.
        EXPECT_LT(OffBeat(BeatOf(*music), she->NormalizedTime() * 8), 0.1f);
        // The remainder folds the distance into -1 to 1 beats. If she is at beat 6.5 and he at 2,
        // the 4.5 between them becomes 0.5, which is half a beat behind her.
        EXPECT_NEAR(std::remainder(she->NormalizedTime() * 8 - friendOfHers->NormalizedTime() * 8, 2), 0.5f, 0.2f);  // he follows her
    }
}

// Also when the next ring comes to the side where the last one was, or one to each side.
TEST_F(Gym, NothingIsSaidOverHerTrampoline) {
    Begin("Easy");
    int words = 0, alike = 0, different = 0;
    // The first 600 rounds tap and the rest let rings pass, so hits and misses both put up words.
    // The first failure ends the loop, or it would be reported again in round after round.
    for (int i = 0; i < 1200 && !HasFailure(); ++i) {
        Frames(2);
        for (const Vector2 word : TapAndSeeWords(i < 600 ? 0.75f : 0)) {  // soon enough to be cool, and then none
            ++words;
            EXPECT_GT(std::abs(word.x), 250);
        }
        for (const Ref<DoubleTapRing>& two : Object::FindAll<DoubleTapRing>()) {
            // Gives the word now shown for one of the two targets, or null while it has none. A
            // pair is compared only when both have theirs.
            const auto said = [&](size_t one) {
                const TapTarget& target = two->targets[one];
                for (const Ref<Object>& word : {target.mScorePerfect, target.mScoreCool, target.mScoreGood, target.mScoreMiss})
                    if (word->ActiveSelf()) return word;
                return Ref<Object>();
            };
            const Ref<Object> one = said(0), other = said(1);
            if (!one || !other) continue;
            // Measured separately across and up, in screen pixels. Different words 320 apart
            // across pass at the same height; 200 across and 20 up do not.
            const Vector2 apart = glm::abs(Canvas::OnScreen(*one) - Canvas::OnScreen(*other));
            const bool same = one->Name() == other->Name();
            // Two words that are the same may lie on each other, and are read as one. None is half behind the other one.
            EXPECT_TRUE(apart.x > 300 || apart.y > 50 || (same && glm::length(apart) < 1))
                << one->Name() << ", " << other->Name() << ": " << apart.x << ", " << apart.y;
            ++(same ? alike : different);
        }
    }
    // Without these counts the test would also pass if no word, or no pair of one kind, had ever
    // been seen.
    EXPECT_GT(words, 60);
    EXPECT_GT(alike, 0);
    EXPECT_GT(different, 0);
}

TEST_F(Gym, ThreeMissesMakeHerFallAndSheGoesOn) {
    Begin("Wow");
    // The flag has to be up first, otherwise finding it down after the fall would prove nothing.
    ASSERT_TRUE(RunUntil([] { return Data().isCanCreateGymBtn; }));
    const auto animator = GamePlayerDressController::Instance()->mCharacterController->selfAnimator;
    KiwaSignals::GymMissSignal.Dispatch();
    KiwaSignals::GymMissSignal.Dispatch();
    // Two misses get time to show that they are not enough; the third is sent only then.
    RunFor(2);
    EXPECT_FALSE(animator->IsIn("gym_jump_drop"));
    KiwaSignals::GymMissSignal.Dispatch();
    ASSERT_TRUE(RunUntil([&] { return animator->IsIn("gym_jump_drop"); }, 4));  // at the end of her four jumps
    EXPECT_FALSE(Data().isCanCreateGymBtn);
    ASSERT_TRUE(RunUntil([] { return Data().isCanCreateGymBtn; }, 3.3f));
}

TEST_F(Gym, ABreakStopsTheTimeAndTheBackKeyKnowsWhatIsMeant) {
    Enter(GameSceneID::Gym);
    const auto manager = Object::FindAny<GYMSceneManager>();
    manager->HandleBackButtonPress();  // only asks
    // The speed can still be chosen, which shows that the back key has not left the venue.
    TapWhenReady("Faster");
    TapWhenReady("Start");
    RunFor(1);
    manager->OnFocused(false);
    EXPECT_EQ(Time::Scale(), 0);
    // Getting the focus back does not start the time again; only the Play button in the break box
    // does.
    manager->OnFocused(true);
    EXPECT_EQ(Time::Scale(), 0);
    Tap("Break/Box/Buttons/Play");
    EXPECT_EQ(Time::Scale(), 1);
    manager->HandleBackButtonPress();
    EXPECT_EQ(Time::Scale(), 0);
    Tap("Break/Box/Buttons/Home");
    // Home has to set the time going as well, or the next scene would stand still.
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(Arrived(GameSceneID::MainScene));
}

TEST_F(Gym, SheTrainsInSportsClothesAndKeepsHerOwn) {
    const Ref<GameCharacterController> she = GamePlayerDressController::Instance()->CreateMainCharacter(true);
    const auto seen = [&] {
        std::set<std::string> names;
        for (const Ref<SkinnedRenderer>& part : she->object->AllBelow<SkinnedRenderer>(false)) names.insert(part->object->Name());
        return names;
    };
    for (const char* const id : {"skirts_005_1", "headdress_005_1"}) she->RequestNewClothByClothAssetData(id, false);
    // Her outfit is noted only when the requested clothes are on her and nothing is still being
    // dressed; otherwise the comparison at the end would use a half-dressed set.
    ASSERT_TRUE(RunUntil([&] { return she->IsAllClothReady() && !she->IsProcessCloth(); }));
    const std::set<std::string> own = seen();
    // A copy, so it still holds the old list if the gym changes the record.
    const std::vector<std::string> record = Record().Data().characterRecordList;

    Enter(GameSceneID::Gym);
    EXPECT_TRUE(RunUntil([&] { return !seen().contains("skirts_005") && seen().contains("towel_004"); }));
    EXPECT_FALSE(she->headdress->Active());  // it sits on her own hair, which may be much higher
    EXPECT_EQ(Record().Data().characterRecordList, record);
    Enter(GameSceneID::MainScene);
    EXPECT_TRUE(she->headdress->Active());
    EXPECT_EQ(seen(), own);
}

TEST_F(Gym, NobodyComesAnyMoreWhenSheLeaves) {
    const auto guest = [] { return Object::Find("GymFriend"); };
    GameMainController::EnterScene(GameSceneID::Gym);
    ASSERT_TRUE(RunUntil([&] { return static_cast<bool>(guest()); }));
    GameData::Instance().endSceneSignal.Dispatch(GameSceneID::MainScene);  // he is not dressed yet
    // Leaves time for dressing that was under way to finish, which must not bring him back.
    RunFor(1);
    EXPECT_FALSE(guest());
}

TEST_F(Gym, AResultPanelShowsHowItWentAndLeadsToTheDoctor) {
    Enter(GameSceneID::Gym);
    // The numbers are set before the panel is added, because the view takes its texts from this
    // state.
    Data().GYMMaxCombooNum = 12;
    Data().GYMPerfectNum = 7;
    Data().GYMScoreNum = 1480;
    GameApplication::Instance()->GetModalityManager().Add(std::make_shared<AppModalHandle>("UITemplates/GYMResultPanel"), true, false);
    RunFor(0.5f);
    const Ref<GYMResultView> view = Object::FindAny<GYMResultView>();
    EXPECT_EQ(view->txtTime->text + " " + view->txtCal->text + " " + view->txtScore->text, "12 7 1480");
    Tap("GYMResultPanel(Clone)/Box/Buttons/Next");
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::Clinic);
}

}  // namespace
