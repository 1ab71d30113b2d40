// Singletons, settings, threads, trees, caches and tuples.
#include <thread>

#include "core/containers/better_list.h"
#include "core/containers/caches.h"
#include "core/containers/tuple.h"
#include "core/containers/weak_references.h"
#include "core/runtime/debug_settings.h"
#include "core/runtime/thread_dispatchers.h"
#include "core/util/encoding.h"
#include "core/util/tree_utils.h"
#include "harness.h"
#include "kernel/services/reflection.h"

namespace framework {

// A judge for each run, and what she was told.
class TestJudge : public BehaviourDefaultSingleton<TestJudge>, public ISingletonCreateHandler, public IBehaviourSingletonDestroyHandler {
public:
    int created = 0;
    static void Describe(auto&) {}
    void OnSingletonCreated() override { ++created; }
    void OnSingletonDestroy() override { Log::Info("the judge leaves"); }
};
struct TestOptions {
    int stars = 3;
    bool music = true;
    static void Describe(auto& type) { type.Field("stars", &TestOptions::stars).Field("music", &TestOptions::music); }
};
class TestData : public ModuleDebugData<TestData, TestOptions> {};
struct IVoice {
    virtual ~IVoice() = default;
    virtual std::string Say() const = 0;
    static void Describe(auto&) {}
};
struct LoudVoice : IVoice {
    explicit LoudVoice(int times = 1) : times(times) {}
    int times;
    std::string Say() const override { return std::string(static_cast<size_t>(times), '!'); }
    static void Describe(auto& type) { type.template Base<IVoice>(); }
};
const Registered<TestData> testData;
const Registered<LoudVoice> loudVoice;
const Constructor<LoudVoice, int> loudVoiceTimes;

class Runtime : public GameTest {};

TEST_F(Runtime, SingletonsAreMadeOnceARun) {
    const Ref<TestJudge> judge = TestJudge::Instance();
    ASSERT_TRUE(judge);
    EXPECT_EQ(judge->object->Name(), "_Singleton_TestJudge");
    EXPECT_EQ(judge->created, 1);
    Object::Create("Second")->Add<TestJudge>();
    Frames();
    ExpectLogged("TestJudge->DestroyDuplicate: destroy self [Second] because instance [_Singleton_TestJudge] ALREADY exists.");
    EXPECT_EQ(Object::Find("Second"), nullptr);
    EXPECT_EQ(TestJudge::Instance(), judge);
    judge->object->Destroy();
    Frames();
    EXPECT_TRUE(Logged("the judge leaves"));
    EXPECT_EQ(TestJudge::Instance(), nullptr);
    Object::Create("Another")->Add<TestJudge>();  // a level may bring a new one
    EXPECT_EQ(TestJudge::Instance()->object->Name(), "Another");
    Start();
    EXPECT_EQ(TestJudge::Instance()->object->Name(), "_Singleton_TestJudge");
}

TEST_F(Runtime, SettingsAreOverriddenByName) {
    EXPECT_EQ(TestData::SettingsInstance(), nullptr);
    ExpectLogged("can NOT create singleton [TestData]");
    DebugSettings& group = *DebugSettings::Instance();
    EXPECT_FALSE(group.isEnabled);
    SettingsUtil::OverrideFromJson(group, R"({"framework::TestData": "{\"settings\": {\"stars\": 5}}"})");
    const TestOptions* const options = TestData::SettingsInstance();
    ASSERT_TRUE(options);
    EXPECT_EQ(options->stars, 5);
    EXPECT_TRUE(options->music);
    EXPECT_FALSE(group.AddModule(std::make_shared<TestData>()));
    EXPECT_ANY_THROW(SettingsUtil::OverrideFromJson(group, R"({"framework::Nobody": "{}"})"));
}

TEST_F(Runtime, OtherThreadsHandTheirWorkBack) {
    const auto dispatcher = Object::Create("Back")->Add<EngineThreadUpdateDispatcher>();
    const auto late = Object::Create("Late")->Add<EngineThreadEndOfFrameDispatcher>();
    std::vector<int> done;
    std::thread([&] {
        EXPECT_FALSE(dispatcher->IsOnThread());
        for (int i = 0; i < 100; ++i) dispatcher->Enqueue([&, i] { done.push_back(i); });
        dispatcher->Enqueue([&] { throw std::runtime_error("lost the beat"); });
        dispatcher->Enqueue([&] { dispatcher->Enqueue([&] { done.push_back(-1); }); });
        late->Enqueue([&] { done.push_back(-2); });
    }).join();
    EXPECT_TRUE(done.empty());
    Frames();
    EXPECT_EQ(done.size(), 101u);
    EXPECT_EQ(done.back(), -2);
    ExpectLogged("lost the beat");
    Frames(2);
    EXPECT_EQ(done.back(), -1);
}

TEST_F(Runtime, TreesKnowTheirCommonAncestors) {
    const Ref<Object> root = Load(R"({"objects": [{"name": "R", "children": [{"name": "A", "children": [{"name": "C"}]}, {"name": "B"}]}]})");
    const Ref<Object> a = root->Child("A"), b = root->Child("B"), c = a->Child("C");
    std::string path;
    for (const auto& object : TreeUtils::GetEulerianPath(*root)) path += object->Name();
    EXPECT_EQ(path, "RACARBR");
    const LCAFinder finder(*root);
    EXPECT_EQ(finder.FindLCA(c, b), root);
    EXPECT_EQ(finder.FindLCA(c, a), a);
    EXPECT_EQ(finder.FindLCA({c, a, b}), root);
    EXPECT_EQ(finder.FindLCA(c, Object::Create("Stranger")), nullptr);
    const TreeSnapshot snapshot(*root);
    EXPECT_EQ(snapshot["A"]->Children().Count(), 1);
    EXPECT_EQ(snapshot["nobody"], nullptr);
    EXPECT_EQ(TreeOperations::Clone(a, true)->Name(), "A");
}

TEST_F(Runtime, CachesKeepWhatIsWanted) {
    std::vector<int> gone;
    int made = 0;
    MapCache<int, int> cache([&](int key) { return ++made, key * 10; }, [&](int& value) { gone.push_back(value); }, 3);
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
    EXPECT_EQ(gone, (std::vector{30, 10}));
    EXPECT_EQ(made, 5);

    WeakDelegateEvent<std::function<void()>> event;
    int called = 0;
    auto stays = std::make_shared<std::function<void()>>([&] { ++called; });
    auto goes = std::make_shared<std::function<void()>>([&] { called += 10; });
    event.Add(stays);
    event.Add(goes);
    goes.reset();
    event.Invoke();
    EXPECT_EQ(called, 1);

    GameBetterList<int> list;
    list.Add(7);
    list.Clear();
    EXPECT_EQ(list.size * 100 + static_cast<int>(list.buffer.size()) + list[0], 39);
}

TEST_F(Runtime, ClassesAreFoundByWhatTheyAre) {
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProvider()->Say(), "!");
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProviderNamed("LoudVoice", 3)->Say(), "!!!");
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProviderNamed("LoudVoice", 3.5), nullptr);
    EXPECT_EQ(ReflectiveFactory<IVoice>::CreateProviderNamed("Whisper"), nullptr);
    EXPECT_EQ(ReflectionUtils::FindTypes("LoudVoice").size(), 1u);
}

TEST(Tuples, GoItemByItem) {
    const auto a = Tuple<>::Create(1, std::string("b")), b = Tuple<>::Create(1, std::string("c"));
    EXPECT_TRUE(a < b && a != b && a == Tuple<>::Create(1, std::string("b")));
    EXPECT_EQ(a.ToString(), "(1, b)");
    const auto eight = Tuple<>::Create(1, 2, 3, 4, 5, 6, 7, 8);
    EXPECT_EQ(eight.ToString(), "(1, 2, 3, 4, 5, 6, 7, 8)");
    EXPECT_EQ(eight.Rest().Item1(), 8);
    const auto identity = [](int item) { return item; };
    EXPECT_EQ(Tuple<>::Create(1, 2).GetHashCode(identity), 35);  // 1 * 33 ^ 2
    EXPECT_LT(Tuple<>::Create(1, 5).CompareTo(Tuple<>::Create(1, 9), [](int x, int y) { return x - y; }), 0);
}

TEST(Encodings, TravelSafely) {
    const std::pair<const char*, const char*> cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe", "//4="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Base64::Encode(bytes), text);
        EXPECT_EQ(Base64::Decode(text), bytes);
    }
    for (const char* const broken : {"Zg=", "Z", "Zg==Zg==", "Z?=="}) EXPECT_FALSE(Base64::Decode(broken)) << broken;
    EXPECT_EQ(Url::Escape("a b&c=\xc3\xa9/?"), "a+b%26c%3D%C3%A9%2F%3F");
    EXPECT_EQ(Url::Plain("2026-01-02T03:04:05Z"), "2026-01-02T03:04:05Z");
    EXPECT_EQ(Url::Plain("1/../admin?x"), "1%2F..%2Fadmin%3Fx");
}

}  // namespace framework
