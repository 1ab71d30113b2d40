// The tools for callers outside the game's daily code.
#include <thread>

#include "core/toolkit/asset_utils.h"
#include "core/toolkit/better_list.h"
#include "core/toolkit/caches.h"
#include "core/toolkit/debug_settings.h"
#include "core/toolkit/motion_utils.h"
#include "core/toolkit/range.h"
#include "core/toolkit/reflection.h"
#include "core/toolkit/routine_queue.h"
#include "core/toolkit/thread_dispatchers.h"
#include "core/toolkit/tree_utils.h"
#include "core/toolkit/weak_references.h"
#include "harness.h"

namespace framework {

struct TestOptions {
    int stars = 3;
    bool music = true;
    // Naming the fields is what lets the JSON below set them; a field left out of the JSON keeps
    // its default.
    static void Describe(auto& type) { FIELDS(type, stars, music); }
};
class TestData : public ModuleDebugData<TestData, TestOptions> {};
struct IVoice {
    virtual ~IVoice() = default;
    virtual std::string Say() const = 0;
    static void Describe(auto&) {}
};
struct LoudVoice : IVoice {
    // The default lets the factory make a voice without arguments as well as with a number.
    explicit LoudVoice(int times = 1) : times(times) {}
    int times;
    std::string Say() const override { return std::string(static_cast<size_t>(times), '!'); }
    static void Describe(auto& type) { type.template Base<IVoice>(); }
};
// Registration during static initialization is how the tests below find these classes by name or
// by base.
const Registered<TestData> testData;
const Registered<LoudVoice> loudVoice;
// Makes the constructor taking an int available to the factory, which then matches arguments by
// type.
const Constructor<LoudVoice, int> loudVoiceTimes;

// Writes its letter twice with a frame in between, so the text shows both the order of routines
// and whether two overlapped. The string must outlive the routine.
static Routine Write(std::string* to, char letter) {
    *to += letter;
    co_await NextFrame{};
    *to += letter;
}

class Toolkit : public GameTest {};

TEST_F(Toolkit, SettingsAreOverriddenByName) {
    // The settings group has not been created yet, so there is nothing to ask and the failure is
    // logged.
    EXPECT_EQ(TestData::SettingsInstance(), nullptr);
    ExpectLogged("can NOT create singleton [TestData]");
    DebugSettings& group = *DebugSettings::Instance();
    EXPECT_FALSE(group.isEnabled);
    // The key is the full type name, and its value is a string that holds JSON of its own, hence
    // the escaped quotes.
    SettingsUtil::OverrideFromJson(group, R"({"framework::TestData": "{\"settings\": {\"stars\": 5}}"})");
    const TestOptions* const options = TestData::SettingsInstance();
    ASSERT_TRUE(options);
    EXPECT_EQ(options->stars, 5);
    EXPECT_TRUE(options->music);
    // The override has already added this module, and a second of the same type is refused.
    EXPECT_FALSE(group.AddModule(std::make_shared<TestData>()));
    EXPECT_ANY_THROW(SettingsUtil::OverrideFromJson(group, R"({"framework::Nobody": "{}"})"));
}

TEST_F(Toolkit, OtherThreadsHandTheirWorkBack) {
    const auto dispatcher = Object::Create("Back")->Add<EngineThreadUpdateDispatcher>();
    const auto late = Object::Create("Late")->Add<EngineThreadEndOfFrameDispatcher>();
    std::vector<int> done;
    std::thread([&] {
        EXPECT_FALSE(dispatcher->IsOnThread());
        for (int i = 0; i < 100; ++i) dispatcher->Enqueue([&, i] { done.push_back(i); });
        dispatcher->Enqueue([&] { throw std::runtime_error("lost the beat"); });
        dispatcher->Enqueue([&] { dispatcher->Enqueue([&] { done.push_back(-1); }); });
        // Joined before any check, so the other thread is finished and "done" is used by one
        // thread at a time. That it is still empty shows that nothing ran over there.
        late->Enqueue([&] { done.push_back(-2); });
    }).join();
    EXPECT_TRUE(done.empty());
    Frames();
    // 100 numbers plus the -2 of the late dispatcher. The job that throws is logged and does not
    // stop the ones behind it, and a job queued by a running job waits for a later frame, or there
    // would be 102.
    EXPECT_EQ(done.size(), 101u);
    EXPECT_EQ(done.back(), -2);
    ExpectLogged("lost the beat");
    Frames(2);
    EXPECT_EQ(done.back(), -1);
}

TEST_F(Toolkit, TreesKnowTheirCommonAncestors) {
    const Ref<Object> root = Load(R"({"objects": [{"name": "R", "children": [{"name": "A", "children": [{"name": "C"}]}, {"name": "B"}]}]})");
    const Ref<Object> a = root->Child("A"), b = root->Child("B"), c = a->Child("C");
    std::string path;
    for (const auto& object : TreeUtils::GetEulerianPath(*root)) path += object->Name();
    // A node is written on arrival and again after each child: R A C A R B R. The ancestor of two
    // nodes is the highest one between their places in such a path.
    EXPECT_EQ(path, "RACARBR");
    const LCAFinder finder(*root);
    EXPECT_EQ(finder.FindLCA(c, b), root);
    // A node counts as its own ancestor, so a child and its parent give the parent.
    EXPECT_EQ(finder.FindLCA(c, a), a);
    EXPECT_EQ(finder.FindLCA({c, a, b}), root);
    // An object outside the tree has no common ancestor with it, and the answer is null.
    EXPECT_EQ(finder.FindLCA(c, Object::Create("Stranger")), nullptr);
    const TreeSnapshot snapshot(*root);
    EXPECT_EQ(snapshot["A"]->Children().Count(), 1);
    EXPECT_EQ(snapshot["nobody"], nullptr);
    EXPECT_EQ(TreeOperations::Clone(a, true)->Name(), "A");
}

TEST_F(Toolkit, CachesKeepWhatIsWanted) {
    std::vector<int> gone;
    int made = 0;
    // Takes a function that makes a value, one that clears it away, and a capacity of 3.
    MapCache<int, int> cache([&](int key) { return ++made, key * 10; }, [&](int& value) { gone.push_back(value); }, 3);
    // Retained by the second argument, so it cannot be cleared away until Release.
    cache.Get(1, true);
    cache.Get(2);
    cache.Get(3);
    Frames(30);
    cache.Get(2);
    cache.Get(4);
    EXPECT_EQ(gone, std::vector{30});  // 1 is retained, 2 is asked for more often
    cache.Release(1);
    Frames();
    cache.Get(5);
    // With 1 released, room for 5 is made by clearing 1. Five keys were made once each, because
    // the second question for 2 was answered from the cache.
    EXPECT_EQ(gone, (std::vector{30, 10}));
    EXPECT_EQ(made, 5);
    // The clearing function would follow a null pointer here, so the cache must drop an empty
    // value without calling it.
    MapCache<int, std::shared_ptr<int>> empty([](int) { return nullptr; }, [](std::shared_ptr<int>& value) { ++*value; }, 1);
    empty.Get(1);
    Frames();
    empty.Get(2);  // there is nothing to clear away
    EXPECT_EQ(empty.Count(), 1);

    WeakDelegateEvent<std::function<void()>> event;
    int called = 0;
    auto stays = std::make_shared<std::function<void()>>([&] { ++called; });
    auto goes = std::make_shared<std::function<void()>>([&] { called += 10; });
    event.Add(stays);
    event.Add(goes);
    // The event does not own its handlers, so this was the last owner; Invoke skips the handler,
    // and its 10 is missing from the count.
    goes.reset();
    event.Invoke();
    EXPECT_EQ(called, 1);

    GameBetterList<int> list;
    list.Add(7);
    list.Clear();
    // Clear sets the size to 0 but leaves the buffer: 0 * 100 + 32 places + the old 7 still at
    // index 0 make 39.
    EXPECT_EQ(list.size * 100 + static_cast<int>(list.buffer.size()) + list[0], 39);
}

TEST_F(Toolkit, ClassesAreFoundByWhatTheyAre) {
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProvider()->Say(), "!");
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProviderNamed("LoudVoice", 3)->Say(), "!!!");
    // 3.5 is a double and no constructor takes one, so the result is null instead of a voice with
    // a rounded number.
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProviderNamed("LoudVoice", 3.5), nullptr);
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProviderNamed("Whisper"), nullptr);
    EXPECT_EQ(ReflectionUtils::FindTypes("LoudVoice").size(), 1u);
}

TEST_F(Toolkit, CopyShippedFilesWhole) {
    EXPECT_FALSE(AssetUtils::CopyStreamingAssetsFile("no such file", folder + "/copy"));
    // A missing source must not leave an empty copy behind.
    EXPECT_FALSE(Files::Exists(folder + "/copy"));
    const std::string shipped = "assets_config/Basic_Body.json";
    EXPECT_TRUE(AssetUtils::CopyStreamingAssetsFile(shipped, folder + "/copy"));
    EXPECT_EQ(Files::Read(folder + "/copy"), Files::ReadShipped(shipped));
    // The source exists, but the target folder does not and is not created; this failure is
    // logged.
    EXPECT_FALSE(AssetUtils::CopyStreamingAssetsFile(shipped, folder + "/no/folder"));
    ExpectLogged("Basic_Body.json could not be copied");
}

TEST_F(Toolkit, RunRoutinesInARow) {
    std::string done;
    const Ref<CorontineHandler> queue = CorontineMgr::Instance().GenCorontineHandler();
    for (const char letter : {'a', 'b', 'c'}) queue->PushIEnumerator(Write(&done, letter));
    // Pushing returns a number by which a waiting routine can be taken out again, so no "d"
    // appears later.
    queue->RemoveIEnumerator(queue->PushIEnumerator(Write(&done, 'd')));
    queue->CorontineStart([&] { done += "."; });
    // A row that has started takes no more routines and answers 0.
    EXPECT_EQ(queue->PushIEnumerator(Write(&done, 'e')), 0);
    // The pause works between routines: "a" finishes its second half, and "b" does not begin.
    queue->CorontinePause(true);
    Frames(3);
    EXPECT_EQ(done, "aa");
    queue->CorontinePause(false);
    Frames(4);
    EXPECT_EQ(done, "aabbcc.");
    EXPECT_TRUE(queue->End() && !queue->IsRunning());
    CorontineMgr::Instance().RemoveCorontineHandler(queue);
    // Handlers are reused, and the one just given back is lent out again. It must have forgotten
    // its routines and its callback, or the start below would add another full stop.
    EXPECT_EQ(CorontineMgr::Instance().GenCorontineHandler(), queue);
    queue->CorontineStart();
    EXPECT_EQ(done, "aabbcc.");
}

// Whoever gives a row back at its end may be lent the same one for what comes next.
TEST_F(Toolkit, RunTheNextRowFromTheEndOfOne) {
    std::string done;
    CorontineMgr& rows = CorontineMgr::Instance();
    Ref<CorontineHandler> queue = rows.GenCorontineHandler();
    queue->PushIEnumerator(Write(&done, 'a'));
    // Captures the handle by reference, because the callback replaces it while the old row is
    // still ending.
    queue->CorontineStart([&] {
        rows.RemoveCorontineHandler(queue);
        queue = rows.GenCorontineHandler();
        queue->PushIEnumerator(Write(&done, 'b'));
        queue->CorontineStart();
    });
    Frames(1);
    // All in one frame: the second "a", the end of the row, and the first "b" of the next.
    EXPECT_EQ(done, "aab");
    // The ending of the old row must not mark the new one as finished, although both may use the
    // same handler.
    EXPECT_TRUE(queue->IsRunning());
    EXPECT_EQ(queue->PushIEnumerator(Write(&done, 'c')), 0);
    Frames(1);
    EXPECT_EQ(done, "aabb");
    EXPECT_FALSE(queue->IsRunning());
}

TEST(Numbers, HaveRanges) {
    EXPECT_EQ(Range(Vector2(5, 1)).Current(), 1);
    Range range(10, 20, 30);
    // The current value 30 is held to the maximum of 20.
    EXPECT_EQ(range.Current(), 20);
    // (15 - 10) / (20 - 10) is 0.5, while 25 lies beyond the end and is held to 1.
    EXPECT_EQ(range.Percentage(15), 0.5f);
    EXPECT_EQ(range.Percentage(25), 1);
    // A zero is written as nothing, and a fraction loses its leading zero.
    EXPECT_EQ(Range(0, 0.5f).ToString(), "[Min -  , Max - .5]");
    // The ends change places as well as signs, so the minimum stays the smaller: 10 to 20 becomes
    // -20 to -10.
    range.Negate();
    EXPECT_EQ(range.ToString(), "[Min - -20 , Max - -10]");
    // Whole turns are taken off with the sign kept, but a multiple of 360 ends at 360 or -360 and
    // not at 0: 725 becomes 5, 720 becomes 360.
    const std::pair<float, float> angles[] = {{725, 5}, {720, 360}, {360, 360}, {-361, -1}, {-360, -360}};
    for (const auto& [angle, clamped] : angles) EXPECT_EQ(GeomUtils::ClampDegrees(angle), clamped);
}

}  // namespace framework
