// Trees of JSON values: what is missing reads as nothing, what was not touched keeps its text, and numbers stay what they are.
#include <sstream>

#include "core/toolkit/observable_data.h"
#include "engine/json.h"
#include "harness.h"

using namespace framework;

namespace {

// Goes through Save, which writes from the values, whereas ToString may hand back the text that
// was parsed.
std::string Written(const DataElement& element) {
    std::ostringstream bytes;
    element.Save(bytes);
    return bytes.str();
}

TEST(Elements, ReadAndWriteJson) {
    struct Case {
        const char *read, *written;
    };
    // A repeated key keeps its first place and takes its last value. Save leaves nulls out of
    // arrays but keeps them in objects. 18446744073709551615 is 2^64 - 1, too large for a signed
    // 64-bit integer, and must come through without rounding. Whatever follows the first complete
    // value is ignored.
    for (const auto& [read, written] : {Case{R"({"a": 1, "b": true, "a":2})", R"({"a": 2, "b": true})"},
                                        {"[1, null, -2.50, 100.0]", "[1, -2.5, 100]"},
                                        {R"({"none":null})", R"({"none": null})"},
                                        {R"(["a \"b\" \\ c"])", R"(["a \"b\" \\ c"])"},
                                        {"[18446744073709551615]", "[18446744073709551615]"},
                                        {"{} and more", "{}"}}) {
        const auto parsed = DataElement::Parse(read);
        EXPECT_EQ(parsed->ToString(), read);
        EXPECT_EQ(Written(*parsed), written);
    }
    EXPECT_THROW(DataElement::Parse("[1, "), JsonError);
    EXPECT_TRUE(DataElement::Parse("null")->IsNull());
}

TEST(Elements, ForgiveQuestionsForWhatIsMissing) {
    const auto root = DataElement::Parse(R"({"small": 7, "text": " 8 ", "half": "2.5", "large": 1099511627776, "none": null})");
    // Each step of the chain starts from something missing, so At has to give an answer that can
    // itself be asked again, for a key as well as for an index.
    const auto nothing = root->At("who")->At("knows")->At(3);
    EXPECT_TRUE(nothing->IsNull());
    // Missing text reads as "" and a missing number as 0, which joined make "0". ToBool on the
    // element itself is strict and throws.
    EXPECT_EQ(TextOf(nothing) + std::to_string(IntOf(nothing)), "0");
    EXPECT_THROW(nothing->ToBool(), CastError);
    // A key that holds null is still a key: ContainsKey tells it apart from a missing one, At does
    // not.
    EXPECT_TRUE(root->ContainsKey("none") && !root->At("none"));
    EXPECT_EQ(HeldOf<Uri>(root->At("none")).text, "http://0.0.0.0/");

    // 7 plus the text " 8 ", whose spaces are skipped, gives 15.
    EXPECT_EQ(IntOf(root->At("small")) + IntOf(root->At("text")), 15);
    EXPECT_EQ(root->At("half")->ToDouble(), 2.5);
    EXPECT_THROW(root->At("half")->ToInt(), CastError);
    // 1099511627776 is 2^40, beyond a 32-bit int, so ToInt throws instead of cutting it short.
    EXPECT_THROW(root->At("large")->ToInt(), CastError);
    EXPECT_EQ(root->At("large")->ToLong(), int64_t{1} << 40);
}

TEST(Elements, KeepTheirTextUntilTheyChange) {
    const std::string text = R"({"a":{"b":1}})";
    const auto root = std::dynamic_pointer_cast<DataObject>(DataElement::Parse(text));
    // This changes the inner object behind the root's back; the root goes on returning its parsed
    // text until it is changed itself.
    std::dynamic_pointer_cast<DataObject>(root->At("a"))->Set("b", nullptr);
    EXPECT_EQ(root->ToString(), text) << "a change further down is not its own";
    // Merge fills in what is missing: "a" exists and keeps its object instead of becoming 5, "c"
    // is added. That changes the root, so its text is made anew and now shows the null set
    // earlier.
    root->Merge(DataElement::Parse(R"({"a": 5, "c": 3})"));
    EXPECT_EQ(root->ToString(), R"({"a": {"b": null}, "c": 3})");
    EXPECT_THROW(root->Add("c", nullptr), std::invalid_argument);
}

TEST(Elements, AreMadeOfPlainValues) {
    // 1e300 * 1e10 overflows to infinity, for which JSON has no number, so it is written as a
    // string.
    const std::map<std::string, std::vector<double>> notes{{"high", {0.1, 1e300 * 1e10}}, {"low", {}}};
    EXPECT_EQ(DataElement::ToDataElement(notes)->ToString(), R"({"high": [0.1, "Infinity"], "low": []})");
    // Widened to a double, 0.1f would read 0.10000000149011612; the short form has to survive.
    EXPECT_EQ(DataElement::ToDataElement(0.1f)->ToString(), "0.1");
    EXPECT_TRUE(DataElement::ToDataElement(std::monostate())->IsNull() ||
                DataElement::ToDataElement(std::monostate())->GetDataType() == DataType::Null);
    const auto day = DataElement::ToDataElement(*DateTime::Parse("2026-12-23T07:08:09"));
    // A date is held as an object: ToString refuses it, while Save writes it as a quoted string.
    EXPECT_THROW(day->ToString(), std::logic_error);
    EXPECT_EQ(Written(*day), "\"12/23/2026 07:08:09\"");
    EXPECT_EQ(day->Held<DateTime>().ToString(), "12/23/2026 07:08:09");

    ObservableDataArray list;
    list.Add(day);
    list.Insert(0, nullptr);
    std::string heard;
    {
        Tracked ear;
        // Subscribed after Add and Insert, so those two changes are not heard.
        list.Subscribe(&ear, [&](DataElement& sender, CollectionAction action, const auto& items, const auto&) {
            heard += fmt::format("{} {} {}", sender.Count(), static_cast<int>(action), items.size());
        });
        // "2 3 1" is the list's two elements (the null counts), the number of Replace, and one
        // item handed over.
        list.InvokeHandlers(CollectionAction::Replace, {day});
    }
    // The ear went out of scope and took its subscription along, so Reset adds nothing to the
    // text.
    list.InvokeHandlers(CollectionAction::Reset, {});
    EXPECT_EQ(heard, "2 3 1");
    EXPECT_TRUE(list.Remove(day) && !list.Remove(day));
}

}  // namespace
