/*
 * Turns a UTF-8 string into placed and coloured glyph rectangles and paints them. The layout runs
 * in Arrange: letters are read and measured in em, broken into lines, tried at smaller sizes until
 * they fit, then given places in canvas units. Paint and the methods that answer questions about
 * the layout go through Arrange first, so they can be called in any order and after any change of
 * a field. The results are kept in mutable members, so even const calls may rewrite them. Paint
 * builds its rectangles from that layout, and again only when pixel size, glyph pages or outline
 * have changed.
 */
#include "engine/text.h"

#include <algorithm>

#include "engine/device.h"
#include "engine/engine.h"

namespace engine {

namespace {
const Registered<Text> registered;
PerRun<std::string> gameLanguage;

// Bold is used twice, for the advance in Read and for the picture in MakeQuads; both need the same
// value, or fat letters would not match their spacing.
constexpr float Bold = 0.05f, CapHeight = 0.72f;  // em

bool Among(char32_t sign, std::u32string_view signs) { return signs.find(sign) != std::u32string_view::npos; }

// Chinese and Japanese break between letters; Korean breaks between words.
bool IsEastern(char32_t sign) {
    // Hangul syllables (0xac00 to 0xd7a3) lie between the first two ranges and are left out, which
    // is why Korean only breaks at spaces and dashes.
    return (sign >= 0x2e80 && sign < 0xa4d0) || (sign >= 0xf900 && sign < 0xfb00) || (sign >= 0xff00 && sign < 0xfff0) || sign >= 0x20000;
}
// Japanese writes foreign words in these: they stay whole.
bool IsKatakana(char32_t sign) { return sign >= 0x30a0 && sign < 0x3100; }
// Hiragana and katakana together; Read and BreakLines use it to find words that are set apart by
// spaces.
bool IsKana(char32_t sign) { return sign >= 0x3041 && sign < 0x3100; }
bool MayBegin(char32_t sign) {
    return !Among(sign, U"、。，．！？：；）」』】〉》”’・…‥々ー～ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ!),.:;?]}%");
}
bool MayEnd(char32_t sign) { return !Among(sign, U"（「『【〈《“‘([{"); }

// Whether a line may end after `left`.
bool MayBreak(char32_t left, char32_t right) {
    // Of several spaces in a row only the last allows a break, so a line that is broken here does
    // not begin with a space.
    if (left == U' ') return right != U' ';
    if (right == U' ') return false;
    // A dash before a digit holds on to it: "-5" and "3-4" stay whole, "well-known" may break
    // after the dash.
    if (left == U'-' || left == U'–' || left == U'—') return right > U'9' || right < U'0';
    if (IsKatakana(left) && IsKatakana(right)) return false;
    return (IsEastern(left) || IsEastern(right)) && MayEnd(left) && MayBegin(right);
}

// Japanese reads best when lines end with a phrase: most begin with another script than they end.
bool EndsPhrase(char32_t left, char32_t right) {
    // Only hiragana counts as soft. In 猫が好き the place before が is no phrase end, since a particle
    // follows, but the one before 好 is.
    const auto soft = [](char32_t sign) { return sign >= 0x3041 && sign < 0x30a0; };
    return !IsEastern(left) || !soft(right) || Among(left, U"、。，！？：；）」』】〉》…を");
}

// A tag at the beginning of the text: its length, and what it changes.
constexpr Color NoColor{0, 0, 0, 0};
// A length of 0 means that there is no tag, and the "<" is then shown like any other letter.
struct Tag {
    size_t length = 0;
    enum { Colors, Bolds, BoldEnds } kind = Colors;
    Color color = NoColor;
};
// Expects "<" as the first letter. Tags are not nested: "</color>" gives NoColor, so the text goes
// back to its own colour and not to that of an outer tag.
Tag ReadTag(std::u32string_view text) {
    // The search for ">" ends after 40 letters, so a lone "<" in a long text costs little and does
    // not swallow what follows.
    const size_t end = text.substr(0, 40).find(U'>');
    if (end == std::u32string_view::npos) return {};
    const std::string name = ToUtf8(text.substr(1, end - 1));
    Color color;
    if (name == "b") return {end + 1, Tag::Bolds};
    if (name == "/b") return {end + 1, Tag::BoldEnds};
    if (name == "/color") return {end + 1, Tag::Colors};
    if (name.starts_with("color=") && Color::Parse(std::string_view(name).substr(6), color)) return {end + 1, Tag::Colors, color};
    return {};
}

}  // namespace

// A sequence that breaks off gives one U+FFFD and uses up only the bytes that belonged to it; the
// next byte is read as a new beginning.
std::u32string ToLetters(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        const auto first = static_cast<uint8_t>(text[i++]);
        // The number of bytes that must follow. -1 marks a byte that cannot begin a letter;
        // `found` stays 0 then, the two differ, and U+FFFD is added.
        const int more = first < 0x80 ? 0 : first < 0xc2 || first > 0xf4 ? -1 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : 3;
        // Keeps the payload bits of the first byte. For C3 A9 one byte follows: C3 & 1F is 3, and
        // 3 << 6 | 29 gives E9, "é".
        char32_t letter = more > 0 ? first & (0x3f >> more) : first;
        int found = 0;
        while (found < more && i < text.size() && (text[i] & 0xc0) == 0x80) letter = letter << 6 | (text[i++] & 0x3f), ++found;
        letters += found == more ? letter : U'\ufffd';
    }
    return letters;
}

std::string ToUtf8(std::u32string_view letters) {
    std::string text;
    for (const char32_t c : letters) {
        const auto add = [&](char32_t bits) { text += static_cast<char>(bits); };
        if (c < 0x80) add(c);
        else if (c < 0x800) add(0xc0 | c >> 6), add(0x80 | (c & 0x3f));
        else if (c < 0x10000) add(0xe0 | c >> 12), add(0x80 | (c >> 6 & 0x3f)), add(0x80 | (c & 0x3f));
        else add(0xf0 | c >> 18), add(0x80 | (c >> 12 & 0x3f)), add(0x80 | (c >> 6 & 0x3f)), add(0x80 | (c & 0x3f));
    }
    return text;
}

Text::Text() {
    color = {0.263f, 0.125f, 0.310f, 1};
    touches = false;
}

void Text::OnCreated() {
    // A size of 0 means no limit to Arrange, so a text on an object without a size is neither
    // wrapped nor made smaller.
    if (!object->MakeRect().sized) object->SetSize({0, 0});
}

void Text::SetLanguage(std::string_view code) { *gameLanguage = code; }
// The device is asked at the first need and the answer is kept. The view points into gameLanguage,
// so whoever needs it beyond the next SetLanguage must copy it, as Arrange does.
std::string_view Text::Language() {
    if (gameLanguage->empty()) *gameLanguage = Device::Language();
    return *gameLanguage;
}

// Compares field by field, so that an unchanged text copies no strings. A new field that moves
// letters must be added here, in Asked and in Arrange, where the values stand in the order of
// Asked's members. Colours and outline are missing because they move nothing.
bool Text::IsAsked() const {
    const std::string_view spoken = language.empty() ? Language() : std::string_view(language);
    return asked_.text == text && asked_.language == spoken && asked_.room == object->Size() && asked_.size == size && asked_.smallest == smallest &&
           asked_.lineHeight == lineHeight && asked_.digitWidth == digitWidth && asked_.spacing == spacing && asked_.font == font &&
           asked_.align == align && asked_.vertical == vertical && asked_.wraps == wraps && asked_.tags == tags;
}

void Text::Arrange() const {
    if (face_ && IsAsked()) return;
    asked_ = {text,
              std::string(language.empty() ? Language() : std::string_view(language)),
              object->Size(),
              size,
              smallest,
              lineHeight,
              digitWidth,
              spacing,
              font,
              align,
              vertical,
              wraps,
              tags};
    Read();
    const Vector2 room = asked_.room;
    setAt_ = size;
    while (true) {
        // Lines are measured in em, so the room is divided by the size: 320 units at size 32 are
        // 10 em.
        bool fits = BreakLines(wraps && room.x > 0 ? room.x / setAt_ : 1e9f);
        // BreakLines only reports cut words. Without wrapping, or with a single letter wider than
        // the room, the widths themselves have to be checked.
        if (fits && room.x > 0)
            for (const Line& line : lines_) fits = fits && Width(line) * setAt_ <= room.x + 0.01f;
        // The last line counts as one em and not as a full step: two lines at size 32 and line
        // height 1.25 need (1.25 + 1) * 32 = 72 units.
        const float height = (static_cast<float>(lines_.size() - 1) * lineHeight + 1) * setAt_;
        // At `smallest` the loop ends whether the text fits or not; what is too long then sticks
        // out of the rectangle.
        if ((fits && (room.y <= 0 || height <= room.y + 0.01f)) || setAt_ <= smallest) break;
        // Rounding down makes each step a real one and gives whole sizes above `smallest`: 32, 30,
        // 28, 26 and so on.
        setAt_ = std::max(smallest, std::floor(setAt_ * 0.96f));
    }
    if (align == Align::Center && lines_.size() > 1 && wraps && room.x > 0) Balance(room.x / setAt_);
    Place();
    // Paint uses at least 8 pixels, so 0 never matches and the quads are made anew for the new
    // places.
    pixels_ = 0;
}

// Lines in the middle look best alike: as narrow as they get without another line.
void Text::Balance(float widest) const {
    const size_t count = lines_.size();
    // Halves the range five times. `wide` is a width known to keep the number of lines, `narrow`
    // one taken as too small; from 10 em the search ends within about 0.16 em of the limit.
    float narrow = widest / 2, wide = widest;
    for (int step = 0; step < 5; ++step) {
        const float middle = (narrow + wide) / 2;
        (BreakLines(middle) && lines_.size() == count ? wide : narrow) = middle;
    }
    // The last width tried may have failed and left its lines behind, so the good one is set once
    // more.
    BreakLines(wide);
}

void Text::Read() const {
    letters_.clear();
    const std::u32string all = ToLetters(text);
    Color colored = NoColor;
    bool bold = false;
    for (size_t i = 0; i < all.size(); ++i) {
        if (tags && all[i] == U'<')
            if (const Tag tag = ReadTag(std::u32string_view(all).substr(i)); tag.length) {
                if (tag.kind == Tag::Colors) colored = tag.color;
                else bold = tag.kind == Tag::Bolds;
                // One less than the length, because the loop itself steps over the last letter of
                // the tag.
                i += tag.length - 1;
                continue;
            }
        // Other control characters, such as tabs and carriage returns, are dropped here and do not
        // count as letters in any index.
        if (all[i] >= U' ' || all[i] == U'\n') letters_.push_back({all[i], 0, 0, 0, 0, colored, bold, {}});
    }
    std::u32string shown;
    for (const Letter& letter : letters_) shown += letter.sign;
    spaced_ = false;
    for (size_t i = 2; i < shown.size(); ++i) spaced_ |= IsKana(shown[i - 2]) && shown[i - 1] == U' ' && IsKana(shown[i]);
    // The typeface is chosen for the letters that are really shown, so this has to come after the
    // tags are taken out and before anything is measured.
    face_ = &Typeface::For(asked_.language, font, shown);
    // The letter to kern against. It is null after a line break and after a digit in a cell, since
    // kerning there would shift the columns of numbers.
    const Letter* last = nullptr;
    for (Letter& letter : letters_) {
        if (letter.sign == U'\n') {
            last = nullptr;
            continue;
        }
        const Typeface::Letter found = face_->Find(letter.sign);
        letter.glyph = found.glyph;
        letter.advance = found.advance + (letter.bold ? Bold : 0);
        const bool inCell = digitWidth > 0 && letter.sign >= U'0' && letter.sign <= U'9';
        if (inCell) {
            // Centres the digit in its cell: one 0.56 em wide in a cell of 0.66 moves by 0.05. The
            // pen stays at the cell's edge, and only MakeQuads adds the shift.
            letter.shift = (digitWidth - letter.advance) / 2;
            letter.advance = digitWidth;
        } else if (last) letter.kerning = face_->Kerning(last->glyph, letter.glyph);
        if (&letter != letters_.data()) letter.kerning += spacing;
        last = inCell ? nullptr : &letter;
    }
}

// Fills each line as far as it goes, with `width` in em. Returns false if a word had to be cut,
// which makes Arrange try a smaller size and Balance a wider line.
bool Text::BreakLines(float width) const {
    lines_.clear();
    const int count = static_cast<int>(letters_.size());
    bool whole = true;
    // `first` begins the current line, `breakAt` is the last allowed break and `phraseAt` the last
    // one after a phrase. Values not beyond `first` belong to earlier lines and mean that there is
    // none yet.
    int first = 0, breakAt = 0, phraseAt = 0;
    float x = 0, phraseEnd = 0;
    for (int i = 0; i < count; ++i) {
        const Letter& letter = letters_[i];
        if (letter.sign == U'\n') {
            lines_.push_back({first, i + 1});
            first = breakAt = i + 1;
            x = 0;
            continue;
        }
        const bool inWord = spaced_ && i > first && IsKana(letters_[i - 1].sign) && IsKana(letter.sign);
        if (i > first && !inWord && MayBreak(letters_[i - 1].sign, letter.sign)) {
            breakAt = i;
            if (EndsPhrase(letters_[i - 1].sign, letter.sign)) phraseAt = i, phraseEnd = x;
        }
        x += letter.advance + (i > first ? letter.kerning : 0);
        // Spaces may hang over the edge, as Width leaves them out at the end. The first letter is
        // taken however wide it is; otherwise a narrow width would never get past it.
        if (x <= width || letter.sign == U' ' || i == first) continue;
        // A phrase break wins only if it fills more than half of the line: of 10 em, one at 6 is
        // taken, one at 4 is passed over for the later break.
        if (phraseAt > first && phraseEnd * 2 > width) breakAt = phraseAt;
        if (breakAt <= first) {
            breakAt = i;
            whole = false;
        }
        lines_.push_back({first, breakAt});
        first = breakAt;
        // Goes back to the break, as the letters behind it must be measured again from the start
        // of the new line.
        i = first - 1;
        x = 0;
    }
    // Added even if it is empty, so there is at least one line for an empty text, and a last one
    // after a final line break. Arrange and PlaceAt count on that.
    lines_.push_back({first, count});
    return whole;
}

// In em. Spaces at the end are left out, so they don't push centred or right-aligned lines aside;
// the first letter's kerning is ignored, as in BreakLines and Place.
float Text::Width(Line line) const {
    while (line.end > line.first && letters_[line.end - 1].sign <= U' ') --line.end;
    float width = 0;
    for (int i = line.first; i < line.end; ++i) width += letters_[i].advance + (i > line.first ? letters_[i].kerning : 0);
    return width;
}

void Text::Place() const {
    const Rect rect = object->LocalRect();
    const float step = LineStep(), height = step * static_cast<float>(lines_.size());
    float top = rect.Center().y + height / 2;
    if (vertical == Vertical::Top) top = rect.Max().y;
    if (vertical == Vertical::Bottom) top = rect.Min().y + height;
    for (Line& line : lines_) {
        // Negative if the line is wider than the rectangle: centred lines then stick out equally
        // on both sides, and on an object of size 0 they lie around its point.
        const float spare = rect.size.x - Width(line) * setAt_;
        line.top = top;
        line.left = rect.Min().x + (align == Align::Left ? 0 : align == Align::Right ? spare : spare / 2);
        // Puts the foot of the letters where the typeface's middle falls on the middle of the
        // line's step.
        Vector2 pen(line.left, top - step / 2 - face_->Middle() * setAt_);
        // Spaces and line breaks at the end get a pen too, because Boxes and PlaceAt read it.
        for (int i = line.first; i < line.end; ++i) {
            Letter& letter = letters_[i];
            if (i > line.first) pen.x += letter.kerning * setAt_;
            letter.pen = pen;
            pen.x += letter.advance * setAt_;
        }
        top -= step;
    }
}

// Lines round the letters lie below all letters.
void Text::MakeQuads() const {
    quads_.clear();
    for (const bool line : {true, false}) {
        if (line && outline <= 0) continue;
        for (const Letter& letter : letters_) {
            if (letter.sign <= U' ') continue;
            const GlyphPicture picture = GlyphPictures::Get(*face_, letter.glyph, pixels_, letter.bold ? Bold : 0, line ? outline : 0);
            if (!picture.page) continue;
            const Vector2 pen = letter.pen + Vector2(letter.shift * setAt_, 0);
            const Rect place{pen + picture.place.position * setAt_, picture.place.size * setAt_};
            quads_.push_back({picture.page, place, picture.part, letter.color, line, pen.y});
        }
    }
    // Remembered after the pictures were fetched, so pages added by this very call do not make
    // Paint start again.
    pages_ = GlyphPictures::Count();
    drawnOutline_ = outline;
    GlyphPictures::Upload();
}

void Text::Paint(Painter& painter, float alpha) {
    if (text.empty() || color.a * alpha <= 0) return;
    Arrange();
    const Matrix& world = object->World();
    const Vector3 origin(world[3]), x(world[0]), y(world[1]);
    // Texts that are shown larger for good get finer letters; a short jump does not count.
    const float scale = glm::length(y) / Canvas::Unit;
    // Detail only grows, in halves up to 4, and only when exceeded by a fifth: a scale of 1.3
    // gives 1.5, and the next change comes above 1.8. This keeps a moving scale from asking for
    // new glyphs each frame.
    if (scale > detail_ * 1.2f) detail_ = std::min(std::ceil(scale * 2) / 2, 4.f);
    const float wanted = setAt_ * detail_ * static_cast<float>(Screen::Height()) / Canvas::Height;
    const int pixels = std::clamp(static_cast<int>(std::lround(wanted)), 8, 220);
    if (pixels != pixels_ || pages_ != GlyphPictures::Count() || drawnOutline_ != outline) {
        pixels_ = pixels;
        MakeQuads();
    }

    // Shared by all texts to reuse their memory. They are empty at each start because the last
    // quad sends off whatever is left.
    static std::vector<PaintPoint> points;
    static std::vector<uint16_t> indices;
    const uint32_t own = Packed(color.WithAlpha(color.a * alpha)), line = Packed(outlineColor.WithAlpha(outlineColor.a * color.a * alpha));
    for (size_t i = 0; i < quads_.size(); ++i) {
        const Quad& quad = quads_[i];
        const uint32_t tint = quad.outline ? line : quad.color.a > 0 ? Packed(quad.color.WithAlpha(quad.color.a * color.a * alpha)) : own;
        // Mixes by height over the line's foot, only for letters in the text's own colour. At size
        // 32 the full colour is reached 0.72 * 32 = 23.04 units up; whatever hangs below the foot
        // gets `foot` unmixed.
        const auto tintAt = [&](float height) {
            if (foot.a <= 0 || quad.outline || quad.color.a > 0) return tint;
            const Color mixed = Mix(foot, color, std::clamp((height - quad.foot) / (CapHeight * setAt_), 0.f, 1.f));
            return Packed(mixed.WithAlpha(mixed.a * alpha));
        };
        const auto first = static_cast<uint16_t>(points.size());
        const Vector2 a = quad.place.Min(), b = quad.place.Max(), c = quad.part.Min(), d = quad.part.Max();
        const uint32_t low = tintAt(a.y), high = tintAt(b.y);
        points.push_back({origin + x * a.x + y * a.y, c, low});
        points.push_back({origin + x * b.x + y * a.y, {d.x, c.y}, low});
        points.push_back({origin + x * b.x + y * b.y, d, high});
        points.push_back({origin + x * a.x + y * b.y, {c.x, d.y}, high});
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
        // Neighbours on one page go out together. The limit keeps the indices within 16 bits, and
        // the quads keep their order, so outlines stay below the letters.
        if (i + 1 < quads_.size() && quads_[i + 1].page == quad.page && points.size() < 60000) continue;
        painter.Triangles(points, indices, quad.page, Blend::Alpha, material.get());
        points.clear();
        indices.clear();
    }
}

int Text::Count() const {
    Arrange();
    return static_cast<int>(letters_.size());
}

std::vector<Rect> Text::Boxes(int first, int count) const {
    Arrange();
    std::vector<Rect> boxes;
    for (const Line& line : lines_) {
        const int from = std::max(first, line.first), end = std::min(first + count, line.end);
        if (from >= end) continue;
        const float left = letters_[from].pen.x, right = letters_[end - 1].pen.x + letters_[end - 1].advance * setAt_;
        boxes.push_back({{left, line.top - LineStep()}, {right - left, LineStep()}});
    }
    return boxes;
}

int Text::PlaceAt(Vector2 point) const {
    Arrange();
    for (const Line& line : lines_) {
        // Lines run from top to bottom, so a point above the text falls to the first line and one
        // below it to the last.
        if (point.y < line.top - LineStep() && &line != &lines_.back()) continue;
        // A letter is passed once the point is beyond its middle. A line break is not passed, so
        // the place stays on the line that was hit.
        const auto before = [&](const Letter& letter) { return letter.sign != U'\n' && letter.pen.x + letter.advance * setAt_ / 2 < point.x; };
        int place = line.first;
        while (place < line.end && before(letters_[place])) ++place;
        return place;
    }
    return 0;
}

Vector2 Text::SetSize() const {
    Arrange();
    float width = 0;
    for (const Line& line : lines_) width = std::max(width, Width(line) * setAt_);
    return {width, LineStep() * static_cast<float>(lines_.size())};
}

// Measures at `size` and breaks only at line breaks, whatever lines Arrange has made. The loop
// goes one past the last letter to close the last line, so an empty text still has the height of
// one: 1.25 * 32 = 40.
Vector2 Text::WantedSize() const {
    Arrange();
    float width = 0, height = 0;
    for (int first = 0, i = 0; i <= static_cast<int>(letters_.size()); ++i) {
        if (i < static_cast<int>(letters_.size()) && letters_[i].sign != U'\n') continue;
        width = std::max(width, Width({first, i}) * size);
        height += lineHeight * size;
        first = i + 1;
    }
    return {width, height};
}

}  // namespace engine
