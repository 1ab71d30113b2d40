// Lists, dictionaries, texts, numbers and colours.
#include "core/runtime/rx_prefs.h"
#include "core/toolkit/camera_utils.h"
#include "core/toolkit/color_utils.h"
#include "core/toolkit/object_extensions.h"
#include "core/util/collection_extensions.h"
#include "core/util/value_extensions.h"
#include "harness.h"

using namespace framework;
using Strings = StringExtensions;
using Lists = ICollectionExtensions;

namespace {

TEST(Dictionaries, AnswerForMissingKeys) {
    DefaultingDictionary<std::string, int> points(7);
    points.Set("b", 1);
    points.Set("a", 2);
    points.Set("b", 3);
    EXPECT_EQ(points["b"] + points["nobody"], 10);
    EXPECT_FALSE(points.AddIfMissing("a", 9));
    EXPECT_THROW(points.Add("a", 9), std::invalid_argument);
    EXPECT_TRUE(points.Remove("b"));
    points.Add("b", 4);
    std::string order;
    auto copy = points;
    points.Clear();
    for (const auto& [key, value] : copy) order += key + std::to_string(value);
    EXPECT_EQ(order, "a2b4");
    EXPECT_EQ(copy["b"], 4);

    int made = 0;
    AutoDictionary<int, int> squares([&](int key) { return ++made, key * key; });
    EXPECT_EQ(squares[3] + squares[3], 18);
    EXPECT_EQ(made, 1);
    Index<int, int> lists;
    lists[1].push_back(5);
    EXPECT_EQ(lists[1].size() + lists[2].size(), 1u);
    const DictionaryMapper<std::string, std::string> same([](const std::string& key) { return key; });
    EXPECT_EQ(same["Hub"], "Hub");
    EXPECT_EQ(same.Count(), 0);
}

TEST(Collections, AreAskedAndPrinted) {
    const std::vector numbers{3, 1, 2, 1};
    const std::vector<std::string> words{"a1", "b1", "a2"};
    EXPECT_EQ(Lists::ArrayString(numbers), "[3,1,2,1]");
    EXPECT_EQ(Lists::ArrayString(words), "[a1,b1,a2]");
    EXPECT_EQ(Lists::ArrayString(std::vector<int>{}), "[]");
    EXPECT_EQ(Lists::ArrayString(static_cast<const std::vector<int>*>(nullptr)), "null");
    EXPECT_EQ(EnumerableExtensions::FirstIndex(numbers, [](int number) { return number == 1; }), 1);
    EXPECT_EQ(EnumerableExtensions::FirstIndex(numbers, [](int number) { return number == 9; }), -1);
    EXPECT_EQ(EnumerableExtensions::Max(std::vector<int>{}), std::numeric_limits<int>::min());
    EXPECT_EQ(EnumerableExtensions::CalculateHash(std::vector{1, 2}), 33);
    const auto letter = [](const std::string& word) { return word[0]; };
    EXPECT_EQ(EnumerableExtensions::SelectDistinct(words, letter), (std::vector<std::string>{"a1", "b1"}));
    const auto byLetter = EnumerableExtensions::ToDefaultingDictionary(words, letter);
    EXPECT_EQ(byLetter['a'] + byLetter['z'], "a2");
    EXPECT_EQ(DictionaryExtensions::Minus(byLetter, AutoDictionary<char, int>()).Count(), 2);

    auto shuffled = IListExtensions::Shuffle(numbers);
    std::ranges::sort(shuffled);
    EXPECT_EQ(shuffled, (std::vector{1, 1, 2, 3}));
    EXPECT_THROW(IListExtensions::GetRandomItem(std::vector<int>{}), std::out_of_range);
    const OrderedEnumerable<std::string> byDigit(words, [](const auto& a, const auto& b) { return a[1] - b[1]; });
    EXPECT_EQ(byDigit.ThenByDescending(letter).ToList(), (std::vector<std::string>{"b1", "a1", "a2"}));
}

TEST(Texts, AreCutAndShortened) {
    EXPECT_EQ(Strings::SSubstring("abcdef", 3), "abc... TRUNCATED");
    EXPECT_EQ(Strings::SSubstring("abcdef", 6), "abcdef");
    EXPECT_EQ(Strings::SSubstring("été", 2), "ét... TRUNCATED");
    EXPECT_EQ(Strings::SSubstring("a😀b", 2), "a... TRUNCATED");
    EXPECT_EQ(Strings::ToByteArray("a😀é"), "a??");
    EXPECT_EQ(Strings::ToTitle("the girl's BEST été"), "The Girl's Best Été");
    const std::pair<int, const char*> counts[] = {{-5000, "-5000"},    {999, "999"},        {1500, "1.500K"},    {12345, "12.3K"},
                                                  {999999, "1000.0K"}, {2500000, "2.500M"}, {45600000, "45.6M"}, {2000000000, "2.000G"}};
    for (const auto& [count, text] : counts) EXPECT_EQ(Strings::KiloFormat(count), text);
    EXPECT_EQ(StringLoggingExtensions::Bold(StringLoggingExtensions::Colored("Energy", Colors::red)), "<b><color=red>Energy</color></b>");
}

TEST(Numbers, HaveSpread) {
    EXPECT_EQ(DoubleExtensions::StandardDeviation({2, 4, 4, 4, 5, 5, 7, 9}), 2);
    EXPECT_TRUE(ObjectExtensions::IsNumber(0));
    EXPECT_FALSE(ObjectExtensions::IsNumber('0') || ObjectExtensions::IsNumber(true) || ObjectExtensions::IsNumber("12"));
}

TEST(Colours, BecomeTextAndHues) {
    EXPECT_EQ(ColorExtensions::ToHex({1, 0.5f, 0, 1}), "FF8000");
    EXPECT_EQ(ColorUtils::HexToColor("FF800080"), (Color{1, 128 / 255.f, 0, 128 / 255.f}));
    EXPECT_THROW(ColorUtils::HexToColor("red"), std::invalid_argument);
    const std::pair<Color, float> hues[] = {{{0.5f, 0.5f, 0.5f}, 0}, {{0, 1, 0}, 120}, {{0, 0, 1}, 240}, {{1, 0, 0}, 360}};
    for (const auto& [color, hue] : hues) EXPECT_EQ(ColorUtils::GetHue(color), hue);
    EXPECT_EQ(ColorUtils::ColorFromHSV(360, 1, 1), (Color{1, 0, 0}));
    EXPECT_EQ(ColorUtils::ColorFromHSV(210, 0.5, 0.6), (Color{76 / 255.f, 115 / 255.f, 153 / 255.f}));
}

class Utilities : public GameTest {};

TEST_F(Utilities, FindTheirWayThroughTrees) {
    const Ref<Object> root = Load(R"({"objects": [{"name": "Body", "children": [
        {"name": "Arm", "position": [1, 2, 3], "children": [{"name": "Hand", "layer": 3}]}, {"name": "Hand", "active": false}]}]})");
    const Ref<Object> other = Load(R"({"objects": [{"name": "Other", "children": [{"name": "a", "children": [{"name": "b"}]}, {"name": "c"}]}]})");
    EXPECT_EQ(TransformExtensions::FindNode(*root, "Hand"), nullptr);
    const Ref<Object> hand = TransformExtensions::FindNode(*root, "Hand", true);
    EXPECT_EQ(TransformExtensions::GetPath(*hand), "Body\n\tArm\n\t\tHand\n");
    std::string order;
    for (const auto& object : TransformExtensions::SelectSubtree(*other)) order += object->Name() + " ";
    EXPECT_EQ(order, "Other c a b ");
    TransformExtensions::AlignLocalTo(*other, *root);
    EXPECT_EQ(other->Child("a")->Position(), Vector3(1, 2, 3));
    TransformExtensions::RemoveAllChildren(*root);
    EXPECT_TRUE(TransformExtensions::GetChildren(*root).empty());
    EXPECT_EQ(ComponentUtils::CreateComponentObject<Camera>()->object->Name(), "Camera");
}

TEST_F(Utilities, SizeAndPlaceInterfaceElements) {
    const Ref<Object> element =
        Load(R"({"objects": [{"name": "Panel", "size": [500, 400], "children": [{"name": "List", "at": [10, 20], "size": [100, 50]}]}]})")
            ->Child("List");
    RectTransformExtensions::SetHeight(*element, 80);
    EXPECT_EQ(element->Size(), Vector2(100, 80));
    EXPECT_EQ(Vector2(element->Position()), Vector2(10, 20));
    RectTransformExtensions::SetLeftTopPosition(*element, {0, 0});
    EXPECT_EQ(Vector2(element->Position()), Vector2(50, -40));
}

TEST_F(Utilities, KeepACameraInsideItsScene) {
    const Ref<Camera> camera = Object::Create("Eye")->Add<Camera>();
    camera->orthographic = true;
    camera->size = 5;
    const Ref<Camera> clone = CameraUtils::CloneCamera(*camera);
    EXPECT_EQ(clone->object->Name(), "Eye_clone");
    EXPECT_EQ(clone->size, 5);
    const Edges edges{{-20, 0, 10}, {20, 0, 10}, {0, 8, 10}, {0, -8, 10}};
    camera->object->SetPosition({1, 7, -10});
    CameraUtils::FixCameraToBoundries(*camera, *camera->object, edges, true, true);
    EXPECT_NEAR(glm::distance(camera->object->Position(), Vector3(1, 3, -10)), 0, 1e-4);
}

TEST_F(Utilities, StoreSettings) {
    RXPrefs::SetValue("flag", true);
    EXPECT_EQ(RXPrefs::GetValue("flag", 0), 1);
    RXPrefs::SetValue("flag", 2);
    EXPECT_FALSE(RXPrefs::GetValue("flag", true));
    EXPECT_TRUE(RXPrefs::GetValue("missing", true));
    RXPrefs::SetValue("playerId", "17");
    Start();
    EXPECT_EQ(RXPrefs::GetValue("playerId", "0"), "17");
    EXPECT_EQ(RXPrefs::GetValue("playerId", 5), 5);
}

}  // namespace
