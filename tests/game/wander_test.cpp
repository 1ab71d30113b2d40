// A child taps and drags whatever she sees. Whatever she did, nothing fails, and the device's back key leads to the title page.
//
// `WANDERS=100 build/tests --gtest_filter='*Wander*'` sends a hundred of them.
#include <cstdlib>
#include <random>

#include "engine/button.h"
#include "game/venues/venue.h"
#include "presentation/kit/id_buttons.h"
#include "presentation/kit/kiwa_button.h"

using namespace game;

namespace {

class Wander : public VenueTest, public testing::WithParamInterface<int> {
protected:
    int Chance(int below) { return static_cast<int>(chance_() % static_cast<unsigned>(below)); }
    Vector2 AnyPlace() { return {Chance(Screen::Width()), Chance(Screen::Height())}; }

    // Mostly something that looks as if it wanted to be touched.
    Vector2 Choose() {
        std::vector<Ref<Object>> things;
        const auto add = [&](const auto& found) {
            for (const auto& one : found) things.push_back(one->object);
        };
        add(Object::FindAll<KiwaButton>());
        add(Object::FindAll<GameUIButtonView>());
        add(Object::FindAll<Button>());
        if (things.empty() || Chance(4) == 0) return AnyPlace();
        const Vector2 place = Canvas::OnScreen(*things[static_cast<size_t>(Chance(static_cast<int>(things.size())))]);
        return place.x > 0 && place.y > 0 && place.x < static_cast<float>(Screen::Width()) && place.y < static_cast<float>(Screen::Height()) ? place : AnyPlace();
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
            Release();
            if (Chance(3) == 0) RunFor(0.1f * static_cast<float>(1 + Chance(30)));
        }
    }

    bool AtTheTitle() {
        return Levels::Name() == "CoverPage" && GameMainController::Instance()->SceneTranstionFinished();
    }

private:
    std::mt19937 chance_{static_cast<unsigned>(GetParam())};
};

constexpr GameSceneID places[] = {GameSceneID::MainScene, GameSceneID::Map,        GameSceneID::Dress,      GameSceneID::Home, GameSceneID::MakeUp,
                                  GameSceneID::Spa,       GameSceneID::Clinic,     GameSceneID::HairSalon,  GameSceneID::Restaurant,
                                  GameSceneID::Gym,       GameSceneID::Photo,      GameSceneID::CoverShoot, GameSceneID::Dance, GameSceneID::Show};

int HowMany() {
    const char* const wanted = std::getenv("WANDERS");
    return wanted ? std::atoi(wanted) : static_cast<int>(std::size(places));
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
    // Some buttons tell the log that they were touched.
    for (const char* const news : {"OnClickEvent", "MyStatusType.Video", "ProfileEditName", "Show Item Tip", "StopVideoAndBack", "isPlayingRecord",
                                   "pAnimState", "Photo_ScreenShot", "textureFromFileAtPath", "Left ", "Middle ", "Right "})
        if (Logged(news)) ExpectLogged(news);
}

INSTANTIATE_TEST_SUITE_P(Children, Wander, testing::Range(1, 1 + HowMany()));

}  // namespace
