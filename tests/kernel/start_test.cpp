// The start of the application, from the first scene to the opening one.
#include "engine/levels.h"
#include "engine/touch.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace framework;

namespace {

class Start : public GameTest {
protected:
    bool RunToTitle() {
        Levels::Load("Start");
        return RunUntil([] { return Levels::Name() == "CoverPage"; });
    }
};

TEST_F(Start, ResolvesStartsAndOpensAgainAndAgain) {
    for (int run = 1; run <= 3; ++run) {
        ASSERT_TRUE(RunToTitle());
        const auto application = Object::FindAny<GameApplication>();
        EXPECT_EQ(application->object->FindBelow("GameRoot")->Parent()->Name(), "Contexts");
        EXPECT_TRUE(application->ContextServicesInitDone);
        EXPECT_EQ(Settings::Int("TimesLaunched"), run);
        GameTest::Start();
    }
}

}  // namespace
