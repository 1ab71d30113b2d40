// Where letters stand. Lines are written with "|" between them.
#include "engine/text.h"

#include "harness.h"

using namespace engine;

namespace {

class TextTest : public GameTest {
protected:
    // Loads a new canvas at each call and finds the text by name. Whoever calls it again in one
    // test has to destroy the old canvas first, or there would be two objects called Text.
    Text& Make(std::string text, Vector2 room, std::string language = "en") {
        Load(R"({"objects": [{"name": "Canvas", "Canvas": {}, "children": [{"name": "Text", "Text": {}}]}]})");
        Text& made = *Object::Find("Text")->Get<Text>();
        made.text = std::move(text);
        made.language = std::move(language);
        made.object->SetSize(room);
        return made;
    }
    // Finds the breaks from where the letters stand: when the box of a letter has another y than
    // the one before, a new line has begun. Box numbers are used as places in the raw text, so
    // this works only for texts without tags.
    static std::string Lines(const Text& text) {
        // One entry per letter instead of per byte, so that Korean, Japanese and Chinese can be
        // counted like English.
        const std::u32string letters = ToLetters(text.text);
        std::u32string lines;
        float y = 0;
        for (int i = 0; i < text.Count(); ++i) {
            const float next = text.Boxes(i, 1).at(0).position.y;
            if (i && next != y) lines += U'|';
            y = next;
            lines += letters[static_cast<size_t>(i)];
        }
        return ToUtf8(lines);
    }
};

TEST_F(TextTest, LinesBreakWhereTheLanguageAllows) {
    struct Case {
        const char *text, *language;
        float width;
        const char* lines;
    };
    // Spaces and line ends stay on the line that they close. A word too long for any line is cut
    // between letters. In the Chinese case 子 would still fit on the second line, but goes down
    // with the ！, which may not begin a line; the Japanese bracket moves down to what it opens.
    const Case cases[] = {
        {"Pick a dress for the big show", "en", 200, "Pick a dress |for the big |show"},
        {"well-known words", "en", 110, "well-|known |words"},
        {"one\ntwo", "en", 300, "one\n|two"},
        {"Pneumonoultramicroscopic", "en", 150, "Pneumonoultra|microscopic"},
        {"크고 멋진 공연을 위해", "ko", 160, "크고 멋진 |공연을 위해"},
        {"服を、えらんで（はやく）ね。", "ja", 140, "服を、|えらんで|（はや|く）ね。"},
        {"ファンは さいごまで みたいな!", "ja", 220, "ファンは |さいごまで |みたいな!"},
        {"挑选一条裙子！", "zh", 110, "挑选一|条裙|子！"},
    };
    for (const Case& one : cases) {
        Text& text = Make(one.text, {one.width, 300}, one.language);
        text.align = Text::Align::Left;
        EXPECT_EQ(Lines(text), one.lines);
        // Takes the canvas away together with its text, so that the next case finds its own.
        text.object->Parent()->Destroy();
        Frames();
    }
}

TEST_F(TextTest, WhatIsTooLongGetsSmaller) {
    Text& text = Make("Dance!", {300, 60});
    text.size = 42;
    // One line is 1.25 times the size high: 42 * 1.25 = 52.5.
    EXPECT_NEAR(text.SetSize().y, 52.5f, 0.01f);
    const float width = text.SetSize().x;
    text.object->SetSize({width * 0.7f, 60});
    // The text shrinks to fit, but no more than needed: it must still fill most of the narrower
    // room.
    EXPECT_LE(text.SetSize().x, width * 0.7f);
    EXPECT_GT(text.SetSize().x, width * 0.6f);
    // What the text would like to have does not depend on its room. The full size comes back with
    // the room, so shrinking does not change the size that was set.
    EXPECT_NEAR(text.WantedSize().x, width, 0.01f);
    text.object->SetSize({300, 60});
    EXPECT_NEAR(text.SetSize().x, width, 0.01f);
}

TEST_F(TextTest, KnowsWhereItsLettersAre) {
    Text& text = Make("A <color=blue>link\nover two</color> lines, <b>2 < 3</b>", {600, 200});
    // Tags and their brackets are not counted, the line end is, and so is the lone < between 2 and
    // 3: 7 + 8 + 8 + 5 = 28.
    EXPECT_EQ(text.Count(), 28);
    // Letters 2 to 14 are the blue ones. They stand on two lines, so there are two boxes, the
    // upper one first.
    const std::vector<Rect> boxes = text.Boxes(2, 13);
    ASSERT_EQ(boxes.size(), 2u);
    EXPECT_GT(boxes[0].position.y, boxes[1].position.y);
    // The second line begins at letter 7 and its blue part is eight letters long, so its centre is
    // four letters on, at 11.
    EXPECT_EQ(text.PlaceAt(boxes[1].Center()), 7 + 4);
    text.tags = false;
    EXPECT_GT(text.Count(), 40);
    // Ж takes two bytes but is one letter, and the byte that is no valid UTF-8 counts as one
    // letter too.
    text.text = "Ж\xff!";  // broken bytes
    EXPECT_EQ(text.Count(), 3);
}

TEST_F(TextTest, CountingNumbersStandStill) {
    Text& text = Make("111", {300, 60});
    text.font = FontRole::Display;
    const float narrow = text.SetSize().x;
    // Gives each digit the same width, so a running counter does not shake: 111 and 888 become
    // exactly equally wide.
    text.digitWidth = 0.66f;
    const float width = text.SetSize().x;
    EXPECT_GT(width, narrow);
    text.text = "888";
    EXPECT_EQ(text.SetSize().x, width);
    text.digitWidth = 0;
    const float numbers = text.SetSize().x;
    text.language = "ja";  // numbers look alike everywhere
    EXPECT_EQ(text.SetSize().x, numbers);
}

}  // namespace
