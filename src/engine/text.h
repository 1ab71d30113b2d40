// Words on a canvas, in the languages of the game.
//
// The language decides the typeface. Lines break between words, in Chinese and Japanese between letters where that is
// allowed. A text that does not fit its rectangle is set smaller, down to `smallest`; on an object without a size it has
// no limits. All fields may be written at any time. Within the text `<color=#ff8800>...</color>` and `<b>...</b>` change the look.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/font.h"
#include "engine/image.h"

namespace engine {

class Text : public Graphic {
public:
    enum class Align { Left, Center, Right };
    enum class Vertical { Top, Middle, Bottom };

    Text();
    std::string text;
    float size = 32;  // height of an em, in units
    float smallest = 20;
    FontRole font = FontRole::Text;
    Align align = Align::Center;
    Vertical vertical = Vertical::Middle;
    bool wraps = true;
    bool tags = true;
    float lineHeight = 1.25f;  // in em, and so are these:
    float outline = 0;         // width of the line round the letters; half of it is seen
    float digitWidth = 0;      // for numbers that count: all digits take so much room; 0.66 suits
    float spacing = 0;         // more room between two letters
    Color outlineColor{0.263f, 0.125f, 0.310f, 1};
    Color foot{0, 0, 0, 0};  // letters change to it from their heads down; one without alpha: they don't
    std::string language;    // of this text, if not the game's

    static void Describe(auto& type) {
        type.template Base<Graphic>();
        FIELDS(type, text, size, smallest, font, align, vertical, wraps, tags, lineHeight, outline, digitWidth, spacing, outlineColor, foot,
               language);
    }

    // "en", "zh_hans", "pt-BR" ...: of all texts from now on; the device's until somebody says another one.
    static void SetLanguage(std::string_view code);
    static std::string_view Language();

    // Letters are counted as they are shown, without tags.
    int Count() const;
    // Where letters stand, one rectangle for each line that they touch; around the object's pivot.
    std::vector<Rect> Boxes(int first, int count) const;
    // Between which letters a point lies: 0 is before the first one.
    int PlaceAt(Vector2 point) const;
    // The room that the text takes as it is set now, and the one it would take without any limit.
    Vector2 SetSize() const;
    Vector2 WantedSize() const;

    void OnCreated() override;
    void Paint(Painter& painter, float alpha) override;

private:
    // What the letters' places depend on.
    struct Asked {
        std::string text, language;
        Vector2 room{0};
        float size = 0, smallest = 0, lineHeight = 0, digitWidth = 0, spacing = 0;
        FontRole font{};
        Align align{};
        Vertical vertical{};
        bool wraps = false, tags = false;
        bool operator==(const Asked&) const = default;
    };
    struct Letter {
        char32_t sign;
        uint32_t glyph;
        float advance;  // in em, like the next two
        float shift;    // of a digit in its cell
        float kerning;  // to the letter before
        Color color;    // with alpha 0: the text's own
        bool bold;
        Vector2 pen{0};  // in units, on the line's foot
    };
    struct Line {
        int first, end;  // with the spaces or the line break at its end
        float left = 0, top = 0;
    };
    struct Quad {
        Texture* page;
        Rect place, part;
        Color color;
        bool outline;
        float foot;  // of its line
    };

    bool IsAsked() const;
    void Arrange() const;
    void Read() const;
    bool BreakLines(float width) const;  // false if a word had to be cut
    void Balance(float widest) const;
    float Width(Line line) const;
    void Place() const;
    void MakeQuads() const;
    float LineStep() const { return lineHeight * setAt_; }

    mutable Asked asked_;
    mutable std::vector<Letter> letters_;
    mutable std::vector<Line> lines_;
    mutable std::vector<Quad> quads_;
    mutable Typeface* face_ = nullptr;
    mutable float setAt_ = 0;      // the size that fits
    mutable bool spaced_ = false;  // Japanese for small children: words stand apart and stay whole
    // What the quads were made for.
    mutable int pixels_ = 0;
    mutable uint32_t pages_ = 0;
    mutable float drawnOutline_ = 0, detail_ = 1;
};

template <>
struct Names<FontRole> {
    static constexpr std::pair<std::string_view, FontRole> list[] = {{"text", FontRole::Text}, {"display", FontRole::Display}};
};
template <>
struct Names<Text::Align> {
    static constexpr std::pair<std::string_view, Text::Align> list[] = {
        {"left", Text::Align::Left}, {"center", Text::Align::Center}, {"right", Text::Align::Right}};
};
template <>
struct Names<Text::Vertical> {
    static constexpr std::pair<std::string_view, Text::Vertical> list[] = {
        {"top", Text::Vertical::Top}, {"middle", Text::Vertical::Middle}, {"bottom", Text::Vertical::Bottom}};
};

// UTF-8 to letters and back; broken bytes become U+FFFD.
std::u32string ToLetters(std::string_view text);
std::string ToUtf8(std::u32string_view letters);

}  // namespace engine
