// Who is found for a service.
#include "core/services/service_resolver.h"
#include "core/tasks/task_queue.h"
#include "harness.h"

using namespace framework;

namespace {

// Virtual bases give Star a single IService although it offers both services, so a pointer to it
// converts without ambiguity.
struct ISinger : virtual IService {};
struct IDancer : virtual IService {};
struct Star : NullService, ISinger, IDancer {};

// Waits a frame first, so that a failure comes while the initializer runs and not while it is
// being made.
Routine Warm(bool good) {
    co_await NextFrame{};
    if (!good) throw std::runtime_error("a sore throat");
}
struct Singer : NullService, ISinger {
    explicit Singer(bool good) : good(good) {}
    TaskPointer GetInitializer(ServiceResolver& resolver) override {
        // Copies the flag into the function, so the task does not depend on the singer.
        return resolver.TaskFactory().FromEnumerableAction([good = good] { return Warm(good); });
    }
    bool good;
};
struct LateSinger : NullService, ISinger {
    // Fails before there is any task, unlike Warm, which fails inside one.
    TaskPointer GetInitializer(ServiceResolver&) override { throw std::runtime_error("missed the bus"); }
};

class Providers : public GameTest {
protected:
    Providers() : resolver(*Object::Create("Work")->Add<TaskQueue>()) { resolver.AddServices<ISinger, IDancer>(); }
    // Every answer to one question.
    std::vector<ISinger*> Ask() {
        // Collects into a vector so that a second answer to the same question would show. The
        // callback holds a reference to this local, so the answer has to come within the ten
        // frames below.
        std::vector<ISinger*> answers;
        resolver.Get<ISinger>([&](TaskEnding ending, ISinger* singer) {
            EXPECT_EQ(ending, singer ? TaskEnding::Done : TaskEnding::Cancelled);
            answers.push_back(singer);
        });
        Frames(10);
        return answers;
    }
    ServiceResolver resolver;
};

// The lowest number is asked first: -1 fails and is logged, then 1 succeeds, and the answer is
// settled before 2 and 3 matter.
TEST_F(Providers, AreAskedInTheirOrder) {
    Star star;
    Singer ill(false), well(true), spare(true);
    resolver.AddProvider(&spare, 2);
    resolver.AddProvider(&well, 1);
    resolver.AddProvider(&ill, -1);
    resolver.AddProvider(&star, 3);
    EXPECT_EQ(Ask(), std::vector<ISinger*>{&well});
    ExpectLogged("a sore throat");
    ExpectLogged("failed to initalize provider Singer for service ISinger");
    EXPECT_EQ(resolver.Get<IDancer>(), &star);
    EXPECT_EQ(resolver.Get<ISinger>(), &well);
    // The failed provider has been dropped. The others are listed as they were added (2, 1, 3),
    // not by their numbers.
    EXPECT_EQ(resolver.Providers(), (std::vector<IService*>{&spare, &well, &star}));
}

// With no provider, or with one whose GetInitializer throws, the caller still gets exactly one
// answer: null, with the ending Cancelled.
TEST_F(Providers, LeaveNobodyWithoutAnAnswer) {
    EXPECT_EQ(Ask(), std::vector<ISinger*>{nullptr});
    LateSinger late;
    resolver.AddProvider(&late);
    EXPECT_EQ(Ask(), std::vector<ISinger*>{nullptr});
    ExpectLogged("missed the bus");
}

}  // namespace
