// A child taps and drags whatever she sees on a tablet, where there is the least room, also with two fingers, and now and then somebody
// calls. Whatever she did, nothing fails, no button lies under another thing for long, and the device's back key leads to the title page,
// where the game's time goes on.
//
// `WANDERS=100 build/tests --gtest_filter='*Wander*'` sends a hundred of them.
#include <cstdlib>
#include <random>

#include "engine/button.h"
#include "engine/time.h"
#include "engine/window.h"
#include "game/venues/venue.h"
#include "presentation/kit/id_buttons.h"
#include "presentation/kit/kiwa_button.h"

using namespace game;

namespace {

class Tablet : public VenueTest {
protected:
    Tablet() : VenueTest(1024) {}
    // What lies behind it cannot be touched, and is not meant to be.
    static bool Shields(const Object& thing) {
        const Ref<Canvas> canvas = Canvas::Above(thing);
        return !canvas || thing.Size().x >= canvas->Root()->Size().x;
    }
    // Whatever else hears a finger, but for toys: they lead nowhere and may wait behind a bubble.
    static std::vector<Ref<Object>> Buttons() {
        std::vector<Ref<Object>> buttons;
        for (const Ref<Component>& one : Object::FindAll<Component>())
            if (one->GetType().hooks & (HookPointerClick | HookPointerDown) && one->GetType().name != "Plaything" && !Shields(*one->object))
                buttons.push_back(one->object);
        return buttons;
    }

    // What takes the taps that are meant for a button. None if it gets them, or if nothing there is to be touched just now.
    static Ref<Object> Cover(const Object& button) {
        const Vector2 place = Canvas::OnScreen(button);
        std::vector<Touchable*> above;
        Ref<Object> hit = Canvas::TopmostAt(place);
        const Ref<Object> cover = hit;
        for (; hit && !hit->IsBelow(&button) && !Shields(*hit); hit = Canvas::TopmostAt(place))
            for (Component* const component : hit->Components())
                if (Touchable* const touchable = component->GetType().touchable ? component->GetType().touchable(component) : nullptr;
                    touchable && touchable->touches) {
                    touchable->touches = false;
                    above.push_back(touchable);
                }
        for (Touchable* const one : above) one->touches = true;
        return hit && hit->IsBelow(&button) && !(hit == cover) ? cover : nullptr;
    }
    static std::string Covered() {
        for (const Ref<Object>& button : Buttons())
            if (!button->GetAbove<Mask>())  // lists can be moved
                if (const Ref<Object> cover = Cover(*button)) return button->Name() + " under " + cover->Name();
        return "";
    }
};

class Wander : public Tablet, public testing::WithParamInterface<int> {
protected:
    int Chance(int below) { return static_cast<int>(chance_() % static_cast<unsigned>(below)); }
    Vector2 AnyPlace() { return {Chance(Screen::Width()), Chance(Screen::Height())}; }

    // Mostly something that looks as if it wanted to be touched.
    Vector2 Choose() {
        const std::vector<Ref<Object>> things = Buttons();
        if (things.empty() || Chance(4) == 0) return AnyPlace();
        const Vector2 place = Canvas::OnScreen(*things[static_cast<size_t>(Chance(static_cast<int>(things.size())))]);
        return place.x > 0 && place.y > 0 && place.x < static_cast<float>(Screen::Width()) && place.y < static_cast<float>(Screen::Height())
                   ? place
                   : AnyPlace();
    }

    void Away() {
        for (const Uint32 type : {SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERFOREGROUND}) {
            Tell(type);
            Frames();
        }
    }

    void Play(int steps) {
        for (int i = 0; i < steps; ++i) {
            const Vector2 from = Choose();
            PressAt(from);
            if (Chance(3) == 0) {  // tools want to be carried to her, and to stay a while
                const Vector2 her = Vector2(Screen::Width(), Screen::Height()) * 0.5f + Vector2(Chance(200) - 100, Chance(400) - 200);
                Move((Chance(3) ? her : AnyPlace()) - from, 0, 8);
                if (Chance(2)) RunFor(1);
            }
            if (Chance(6) == 0) {
                PressAt(Choose(), 1);
                Release(1);
            }
            if (Chance(30) == 0) Away();
            Release();
            if (Chance(3) == 0) RunFor(0.1f * static_cast<float>(1 + Chance(30)));
            const std::string covered = Covered();
            EXPECT_TRUE(covered.empty() || RunUntil([&] { return Covered() != covered; }, 8)) << "in " << Levels::Name() << " lies " << covered;
        }
    }

    bool AtTheTitle() { return Levels::Name() == "CoverPage" && GameMainController::Instance()->SceneTranstionFinished(); }

private:
    std::mt19937 chance_{static_cast<unsigned>(GetParam())};
};

constexpr GameSceneID places[] = {GameSceneID::MainScene,  GameSceneID::Map, GameSceneID::Dress,  GameSceneID::Home,
                                  GameSceneID::MakeUp,     GameSceneID::Spa, GameSceneID::Clinic, GameSceneID::HairSalon,
                                  GameSceneID::Restaurant, GameSceneID::Gym, GameSceneID::Photo,  GameSceneID::CoverShoot,
                                  GameSceneID::Dance,      GameSceneID::Show};

int HowMany() {
    const char* const wanted = std::getenv("WANDERS");
    return wanted ? std::atoi(wanted) : static_cast<int>(std::size(places));
}

// Where a star is no end: she goes on there, beside what leads her on.
TEST_F(Tablet, NothingLiesUnderTheNextButton) {
    for (const GameSceneID place : {GameSceneID::Dress, GameSceneID::MakeUp, GameSceneID::Spa, GameSceneID::Home}) {
        Enter(place);
        const auto scene = Object::FindAny<GameSceneManagerBase>();
        for (const Ref<Object>& way : {scene->nextButton, scene->bubble})
            if (way) way->SetActive(true);
        RunFor(4);
        EXPECT_EQ(Covered(), "") << Levels::Name();
    }
}

TEST_P(Wander, AlwaysLeadsHome) {
    Record().Set(&GameRecordData::showTimes, 3);  // the first one has to be danced to its end
    Enter(places[static_cast<size_t>(GetParam()) % std::size(places)]);
    Play(60);
    for (int i = 0; i < 30 && !AtTheTitle(); ++i) {
        PressBack();
        RunFor(2);
        for (const char* const leave : {"Buttons/Go", "Buttons/Home"})
            if (Object::Find(leave)) Tap(leave);
    }
    EXPECT_TRUE(AtTheTitle()) << "she is stuck in " << Levels::Name();
    EXPECT_EQ(Time::Scale(), 1);
    // Some buttons tell the log that they were touched.
    for (const char* const news :
         {"OnClickEvent", "MyStatusType.Video", "ProfileEditName", "Show Item Tip", "StopVideoAndBack", "isPlayingRecord", "pAnimState",
          "Photo_ScreenShot", "textureFromFileAtPath", "Photo1", "Photo2", "Photo3", "Left ", "Middle ", "Right "})
        if (Logged(news)) ExpectLogged(news);
}

INSTANTIATE_TEST_SUITE_P(Children, Wander, testing::Range(1, 1 + HowMany()));

}  // namespace
