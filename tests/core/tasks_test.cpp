// Tasks, their timing and their endings.
#include "core/logging/core_logger.h"
#include "core/tasks/controller_task.h"
#include "core/tasks/task_queue.h"
#include "harness.h"

using namespace framework;

namespace {
// Counts how often it is made into text.
struct Costly {
    // Points to a counter owned by the test, because the value is copied on its way to the
    // formatter.
    int* times;
};
}  // namespace
template <>
struct fmt::formatter<Costly> {
    constexpr auto parse(auto& text) { return text.begin(); }
    auto format(Costly costly, auto& to) const {
        // Counting here shows whether a message was put into words at all, not merely whether it
        // was printed.
        ++*costly.times;
        return fmt::format_to(to.out(), "dear");
    }
};

namespace {

// Waits between steps but not after the last, so n steps take n - 1 frames. Each step is noted
// before the wait, which makes the first visible as soon as the routine starts.
Routine Steps(int count, std::vector<int>* done = nullptr) {
    for (int step = 1; step <= count; ++step) {
        if (done) done->push_back(step);
        if (step < count) co_await NextFrame{};
    }
}
// Throws in the same iteration as the last step, so FailAt(3) fails in iteration 3.
Routine FailAt(int step) {
    co_await Steps(step);
    throw std::runtime_error("oh");
}
Routine Forever() {
    for (;;) co_await NextFrame{};
}

class Tasks : public GameTest {
protected:
    // With autoStart off, queued tasks wait for ManualStart, so a test can line up all of them
    // first.
    Tasks() : queue(*Object::Create("Queue")->Add<TaskQueue>()) { queue.autoStart = false; }

    // How it ended, and after how many frames.
    struct Ended {
        // Empty as long as the task has not reported an ending, which some tests expect to the
        // last.
        std::optional<TaskEnding> ending;
        int frames = 0;
        bool operator==(const Ended&) const = default;
    };
    // A negative timeout means none. atMost bounds the loop for tasks that do not end, and a task
    // that ends inside Start counts 0 frames.
    Ended Run(const TaskPointer& task, float timeout = -1, int atMost = 200) {
        Ended ended;
        task->Start([&](TaskEnding ending) { ended.ending = ending; }, timeout);
        while (!ended.ending && ended.frames < atMost) Frames(), ++ended.frames;
        return ended;
    }
    TaskQueue& queue;
};

TEST_F(Tasks, EndWhenTheirPartsSay) {
    using enum TaskEnding;
    const auto steps = [&](int count) { return queue.FromEnumerableAction([count] { return Steps(count); }); };
    EXPECT_EQ(Run(steps(3)), (Ended{Done, 2}));
    // The waiter takes seconds first, then frames: (0, 2) lasts two frames, and 1.5 seconds are 45
    // frames at thirty a second, with one more making 46.
    EXPECT_EQ(Run(queue.GetWaiter(0, 0)), (Ended{Done, 0}));
    EXPECT_EQ(Run(queue.GetWaiter(0, 2)), (Ended{Done, 2}));
    EXPECT_EQ(Run(queue.GetWaiter(1.5f, 1)), (Ended{Done, 46}));
    EXPECT_EQ(Run(queue.TaskFactory::Parallelize({})), (Ended{Done, 0}));
    // Neither part waits by itself; the two frames are what the sequence spends, one for each
    // part.
    EXPECT_EQ(Run(queue.Serialize({steps(1), steps(1)})), (Ended{Done, 2}));
    // One second is 30 frames, and the timeout is noticed in the frame after: 31.
    EXPECT_EQ(Run(queue.FromEnumerableAction([] { return Forever(); }), 1), (Ended{Timeout, 31}));
    const TaskPointer cancelled = queue.FromEnumerableAction([] { return Forever(); });
    // Cancelled before it starts, so Start reports the ending at once and the routine does not
    // run.
    cancelled->Cancel();
    EXPECT_EQ(Run(cancelled), (Ended{Cancelled, 0}));
    // Handle drives the task to its end within the call, without any frames passing.
    EXPECT_EQ(steps(5)->Handle(), Done);
}

TEST_F(Tasks, StandStillWithTheGame) {
    // At scale 0 the timeout of a plain task does not advance, and Run gives up after 200 frames.
    // The timeout of a serialized task still runs out, so its clock does not follow the scale.
    Time::SetScale(0);
    EXPECT_EQ(Run(queue.FromEnumerableAction([] { return Forever(); }), 1).ending, std::nullopt);
    EXPECT_EQ(Run(queue.Serialize({queue.FromEnumerableAction([] { return Forever(); })}), 1).ending, TaskEnding::Timeout);
}

TEST_F(Tasks, ReportErrorsByTheirRule) {
    EXPECT_EQ(Run(queue.FromEnumerableAction(EnumerableAction::Create([] { return FailAt(3); }, 1, "paint"))).ending, TaskEnding::Exception);
    ExpectLogged("Error:                  Tasks:exception raised by task [paint] during iteration #3: oh");
    // Under Raise the error passes the task by and gets logged, and the callback hears of no
    // ending at all.
    queue.exceptionHandling = ExceptionHandling::Raise;
    EXPECT_EQ(Run(queue.FromEnumerableAction([] { return FailAt(2); })).ending, std::nullopt);
    ExpectLogged("oh");
}

TEST_F(Tasks, QueueRunsOneAfterAnother) {
    CoreLogger::SetEnabled(true);
    std::vector<int> done;
    queue.Enqueue([&] { done.push_back(10); }, "first");
    queue.EnqueueRoutine([&] { return Steps(2, &done); }, "second");
    queue.Parallelize([] { return false; }, 0.5f, "never");
    queue.Enqueue([&] { done.push_back(20); }, "last");
    EXPECT_EQ(queue.Count(), 4);
    queue.ManualStart();
    // ManualStart works at once: the first task is done and the second has taken its first step
    // before any frame passes.
    EXPECT_EQ(done, (std::vector{10, 1}));
    RunFor(1);
    // The condition stays false, so the third task runs into its half second. A timeout counts as
    // an ending, and the queue goes on to the last task.
    EXPECT_EQ(done, (std::vector{10, 1, 2, 20}));
    EXPECT_TRUE(Logged("Queue:done with task never, result: Timeout"));
    EXPECT_EQ(queue.Count(), 0);
}

// Compares frame numbers: the next task must begin in the very frame in which the one before it
// ended, whether that was finished or timed out.
TEST_F(Tasks, QueueLosesNoFrameBetweenTwo) {
    int64_t ended = 0, begun = 0;
    const auto end = [&](TaskEnding) { ended = Time::Frame(); };
    const auto begin = [&] { begun = Time::Frame(); };
    queue.EnqueueRoutine([] { return Steps(3); }, "works")->Done.Add(end);
    queue.Enqueue(begin, "next");
    queue.ManualStart();
    Frames(5);
    EXPECT_EQ(begun, ended);
    // The queue has run empty but is still started, so new tasks begin without another
    // ManualStart.
    queue.Parallelize([] { return false; }, 0.2f, "never")->Done.Add(end);
    queue.Enqueue(begin, "next");
    Frames(10);
    EXPECT_EQ(begun, ended);
}

TEST_F(Tasks, LoggerKeepsToItsThresholds) {
    CoreLogger::LogNotice("Anybody", "a {0}", 1);
    EXPECT_TRUE(Logged("0:Notice:                  Anybody:a 1"));
    // From here on the module lets errors through and drops warnings and notes.
    CoreLogger::SetThreshold("Tasks", CoreLogger::Severity::Error);
    CoreLogger::LogWarning(LoggerModules::Tasks, "quiet");
    CoreLogger::LogInfo("Tasks", "quiet");
    int written = 0;
    CoreLogger::LogWarning("Tasks", "{}", Costly{&written});
    // Below the threshold the arguments are not even formatted, so a dropped message costs no
    // text.
    EXPECT_EQ(written, 0);
    CoreLogger::LogError("Tasks", "{}", Costly{&written});
    EXPECT_EQ(written, 1);
    ExpectLogged("dear");
    EXPECT_FALSE(Logged("quiet"));
    // The limit is 100 modules. module93 is the first to be refused, so seven were registered
    // before the loop and module0 to module92 filled the rest.
    for (int i = 0; i < 100; ++i) CoreLogger::RegisterModule("module" + std::to_string(i));
    ExpectLogged("unable to register module module93 - too many modules already!");
    ExpectLogged("unable to register module");
    EXPECT_EQ(CoreLogger::Modules().size(), 100u);
    // A failed assertion does both: it throws and it logs.
    EXPECT_THROW(Debugger::Assert(false, "must not be"), std::runtime_error);
    ExpectLogged("must not be");
    EXPECT_EQ(CoreLogger::Severity::ParseSeverity("warning"), 100);
}

}  // namespace
