// Singletons, tuples and encodings.
#include "core/runtime/singletons.h"
#include "core/toolkit/tuple.h"
#include "core/util/encoding.h"
#include "harness.h"

namespace framework {

// A judge for each run, and what she was told.
class TestJudge : public BehaviourDefaultSingleton<TestJudge>, public ISingletonCreateHandler, public IBehaviourSingletonDestroyHandler {
public:
    // Counts calls of the creation handler, so that a second one on the same instance would be
    // noticed.
    int created = 0;
    static void Describe(auto&) {}
    void OnSingletonCreated() override { ++created; }
    void OnSingletonDestroy() override { Log::Info("the judge leaves"); }
};

class Runtime : public GameTest {};

// Follows one singleton through two runs: made on first request, defended against a duplicate,
// destroyed, replaced by hand, and made afresh after Start.
TEST_F(Runtime, SingletonsAreMadeOnceARun) {
    const Ref<TestJudge> judge = TestJudge::Instance();
    ASSERT_TRUE(judge);
    EXPECT_EQ(judge->object->Name(), "_Singleton_TestJudge");
    EXPECT_EQ(judge->created, 1);
    // The newcomer gives way: it destroys its own object during the next frame, and the first
    // instance stays.
    Object::Create("Second")->Add<TestJudge>();
    Frames();
    ExpectLogged("TestJudge->DestroyDuplicate: destroy self [Second] because instance [_Singleton_TestJudge] ALREADY exists.");
    EXPECT_EQ(Object::Find("Second"), nullptr);
    EXPECT_EQ(TestJudge::Instance(), judge);
    judge->object->Destroy();
    Frames();
    EXPECT_TRUE(Logged("the judge leaves"));
    // Once destroyed, the singleton is not made again on request in the same run, so callers must
    // expect null here.
    EXPECT_EQ(TestJudge::Instance(), nullptr);
    Object::Create("Another")->Add<TestJudge>();  // a level may bring a new one
    EXPECT_EQ(TestJudge::Instance()->object->Name(), "Another");
    // A new run forgets both the destruction and the instance brought by hand, and Instance makes
    // its own again.
    Start();
    EXPECT_EQ(TestJudge::Instance()->object->Name(), "_Singleton_TestJudge");
}

TEST(Tuples, GoItemByItem) {
    const auto a = Tuple<>::Create(1, std::string("b")), b = Tuple<>::Create(1, std::string("c"));
    // The first items are equal, so the second ones decide: "b" comes before "c".
    EXPECT_TRUE(a < b && a != b && a == Tuple<>::Create(1, std::string("b")));
    EXPECT_EQ(a.ToString(), "(1, b)");
    const auto eight = Tuple<>::Create(1, 2, 3, 4, 5, 6, 7, 8);
    EXPECT_EQ(eight.ToString(), "(1, 2, 3, 4, 5, 6, 7, 8)");
    // Seven items are held directly and the eighth sits in a nested tuple, which ToString
    // flattens.
    EXPECT_EQ(eight.Rest().Item1(), 8);
    const auto identity = [](int item) { return item; };
    // 33 is binary 100001, and xor with 2 gives 100011, which is 35.
    EXPECT_EQ(Tuple<>::Create(1, 2).GetHashCode(identity), 35);  // 1 * 33 ^ 2
    // The first items differ by 0, the second by 5 - 9 = -4, and that sign is the result.
    EXPECT_LT(Tuple<>::Create(1, 5).CompareTo(Tuple<>::Create(1, 9), [](int x, int y) { return x - y; }), 0);
}

TEST(Encodings, TravelSafely) {
    // One byte needs two padding signs, two bytes need one, three need none. The last pair reaches
    // the "/" of the standard alphabet.
    const std::pair<const char*, const char*> cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe", "//4="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Base64::Encode(bytes), text);
        EXPECT_EQ(Base64::Decode(text), bytes);
    }
    // In turn: padding that is too short, a lone character, data after the padding, and a
    // character outside the alphabet.
    for (const char* const broken : {"Zg=", "Z", "Zg==Zg==", "Z?=="}) EXPECT_FALSE(Base64::Decode(broken)) << broken;
    // Escape turns a space into "+" and writes each UTF-8 byte of é on its own.
    EXPECT_EQ(Url::Escape("a b&c=\xc3\xa9/?"), "a+b%26c%3D%C3%A9%2F%3F");
    EXPECT_EQ(Url::Plain("2026-01-02T03:04:05Z"), "2026-01-02T03:04:05Z");
    // Plain leaves colons as they are but escapes "/" and "?", so a value can neither add path
    // segments nor start a query.
    EXPECT_EQ(Url::Plain("1/../admin?x"), "1%2F..%2Fadmin%3Fx");
}

}  // namespace framework
