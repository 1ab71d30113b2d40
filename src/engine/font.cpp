/*
 * Turns letters into pictures on shared texture pages. Typeface::For picks a face for a whole
 * text, asking fontconfig for the file and FreeType for the letters, and Find and Kerning measure
 * in font units turned into em. GlyphPictures::Get draws a glyph the first time it is asked for in
 * a given size and width, and remembers the result. New pictures only reach the graphics card with
 * Upload. Trim empties all pages at once, after which pictures handed out earlier point to
 * textures that are gone; a changed Count tells their holders.
 */
#include "engine/font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>

#include <algorithm>
#include <vector>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/engine.h"
#include "engine/log.h"

namespace engine {

// The family is compared by its address, not by its text: whoever wants the same face again has to
// pass the same constant, or it may be opened twice.
struct Typeface::Wanted {
    const char* family;
    int weight;        // of fontconfig
    float bolder = 0;  // beyond what the family has
    bool operator==(const Wanted&) const = default;
};

namespace {

// Side is the edge of a page in pixels. With MostPages pages in use, the next Trim forgets them
// all.
constexpr int Side = 1024, MostPages = 8;

// The library and the faces are the same for every run of the game.
FT_Library Library() {
    // Made at the first call. If it throws, the next call tries again.
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) throw std::runtime_error("FreeType does not start");
        return made;
    }();
    return library;
}

// Font units differ between faces: 500 units are 0.5 em in a face with 1000 to the em, and about
// 0.24 in one with 2048.
float ToEm(FT_Face face, FT_Pos units) { return static_cast<float>(units) / static_cast<float>(face->units_per_EM); }

}  // namespace

// If no file opens, face_ stays null and the object lives on: Find then gives glyph 0, Kerning 0
// and Get an empty picture.
Typeface::Typeface(const Wanted& wanted) : bolder_(wanted.bolder) {
    FcPattern* const pattern = FcPatternCreate();
    FcPatternAddString(pattern, FC_FAMILY, reinterpret_cast<const FcChar8*>(wanted.family));
    FcPatternAddInteger(pattern, FC_WEIGHT, wanted.weight);
    FcPatternAddBool(pattern, FC_SCALABLE, FcTrue);
    FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);
    FcResult result = FcResultNoMatch;
    // fontconfig answers with the nearest face it has, not only with the wanted one, so the family
    // found is compared with the wish below.
    FcPattern* const found = FcFontMatch(nullptr, pattern, &result);
    FcChar8 *file = nullptr, *family = nullptr;
    int index = 0;
    if (found) {
        FcPatternGetString(found, FC_FILE, 0, &file);
        FcPatternGetString(found, FC_FAMILY, 0, &family);
        FcPatternGetInteger(found, FC_INDEX, 0, &index);
    }
    // The upper half of fontconfig's index names a variation of the face; the lower half is its
    // place in the file. The strings belong to the found pattern, which is why it is destroyed
    // only after the last message.
    const bool opened = file && !FT_New_Face(Library(), reinterpret_cast<const char*>(file), index & 0xffff, &face_);
    if (!opened) Log::Error("there is no typeface \"{}\", nor any other", wanted.family);
    else if (std::string_view(reinterpret_cast<const char*>(family)) != wanted.family)
        Log::Warning("the typeface \"{}\" is missing; {} serves instead", wanted.family, reinterpret_cast<const char*>(family));
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(pattern);
    if (!opened) return;
    // The first of these signs that the face has decides its middle, so a face with Chinese
    // characters is centred on those and not on its H. With a top at 700 of 1000 units and a
    // height of 700, the middle is (700 - 350) / 1000 = 0.35 em. Without any of them the default
    // stays.
    for (const char32_t sign : {U'国', U'한', U'H'}) {
        const FT_UInt glyph = FT_Get_Char_Index(face_, sign);
        if (!glyph || FT_Load_Glyph(face_, glyph, FT_LOAD_NO_SCALE)) continue;
        const FT_Glyph_Metrics& size = face_->glyph->metrics;
        middle_ = ToEm(face_, size.horiBearingY - size.height / 2);
        break;
    }
}

// Faces are kept for good, one that failed to open included, so its error is logged once. The
// pointers keep the references valid while the list grows.
Typeface& Typeface::Open(const Wanted& wanted) {
    static std::vector<std::pair<Wanted, std::unique_ptr<Typeface>>> open;
    for (const auto& [known, face] : open)
        if (known == wanted) return *face;
    open.emplace_back(wanted, std::unique_ptr<Typeface>(new Typeface(wanted)));
    return *open.back().second;
}

// Spaces and control characters need no glyph, so they never send a text to another face.
bool Typeface::HasAll(std::u32string_view letters) {
    return std::ranges::all_of(letters, [this](char32_t letter) { return letter <= U' ' || Find(letter).glyph; });
}

// Takes the face of the language if it has all letters, then the first of the others that does. If
// none does, the first choice returns and some letters stay without a glyph. The loop opens faces
// one by one, so those further back cost nothing until needed.
Typeface& Typeface::For(std::string_view language, FontRole role, std::u32string_view letters) {
    static constexpr Wanted round{"NanumSquareRound", FC_WEIGHT_EXTRABOLD}, roundText{"NanumSquareRound", FC_WEIGHT_BOLD};
    static constexpr Wanted roundBold{"NanumSquareRound", FC_WEIGHT_EXTRABOLD, 0.05f};
    static constexpr Wanted cherry{"Cherry Bomb", FC_WEIGHT_REGULAR}, andika{"Andika", FC_WEIGHT_REGULAR};
    static constexpr Wanted japanese{"M PLUS 1", FC_WEIGHT_BLACK}, japaneseText{"M PLUS 1", FC_WEIGHT_MEDIUM};
    static constexpr Wanted chinese{"Noto Sans CJK SC", FC_WEIGHT_BOLD};
    struct Choice {
        std::string_view language;
        const Wanted &display, &text;
    };
    static constexpr Choice choices[] = {
        {"ru", roundBold, andika}, {"ko", round, roundText}, {"ja", japanese, japaneseText},
        {"zh", chinese, chinese},  {"", cherry, andika},  // all others
    };
    // Numbers look alike in all languages.
    const bool onlyNumbers = letters.find_first_not_of(U"0123456789 +-/:.,%×") == std::u32string_view::npos;
    if (role == FontRole::Display && onlyNumbers) language = "";
    // The beginning of the language decides, so "zh-TW" finds the row "zh". The first match wins,
    // so the order of the rows matters.
    const Choice& own = *std::ranges::find_if(choices, [&](const Choice& one) { return language.starts_with(one.language); });
    Typeface& first = Open(role == FontRole::Display ? own.display : own.text);
    if (first.HasAll(letters)) return first;
    for (const Wanted* other : {role == FontRole::Display ? &round : &andika, &roundText, &japaneseText, &chinese})
        if (Typeface& face = Open(*other); face.HasAll(letters)) return face;
    return first;
}

// Misses are remembered as well, as glyph 0. The advance grows by what the strokes gain, or
// thickened letters would stand too close.
Typeface::Letter Typeface::Find(char32_t letter) {
    if (const auto known = letters_.find(letter); known != letters_.end()) return known->second;
    Letter found;
    if (face_) {
        found.glyph = FT_Get_Char_Index(face_, letter);
        if (!FT_Load_Glyph(face_, found.glyph, FT_LOAD_NO_SCALE)) found.advance = ToEm(face_, face_->glyph->metrics.horiAdvance) + bolder_;
    }
    return letters_[letter] = found;
}

float Typeface::Kerning(uint32_t left, uint32_t right) const {
    if (!face_ || !FT_HAS_KERNING(face_) || !left || !right) return 0;
    FT_Vector by{0, 0};
    FT_Get_Kerning(face_, left, right, FT_KERNING_UNSCALED, &by);
    return ToEm(face_, by.x);
}

// Pictures of letters stand in rows on shared pages.
namespace {

// All that changes the look of a picture must be in here, or two different looks would share one.
// Whole numbers for the widths let nearly equal ones meet in one picture.
struct Key {
    const Typeface* face;
    uint32_t glyph;
    int16_t pixels, bolder, outline;  // the widths in 1/64 of a pixel
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    size_t operator()(const Key& key) const {
        return std::hash<const void*>()(key.face) ^ (key.glyph * 0x9e3779b97f4a7c15ull) ^
               (static_cast<size_t>(key.pixels) << 40 ^ static_cast<size_t>(key.bolder) << 20 ^ static_cast<size_t>(key.outline) << 30);
    }
};

// Only the last page takes new pictures. Each texture stands on its own in memory, so pointers to
// it survive when the list of pages grows.
struct Pages {
    struct Page {
        std::unique_ptr<Texture> texture;
        int x = 0, y = 0, rowHeight = 0;
        // From above to means that nothing waits for Upload.
        int dirtyFrom = Side, dirtyTo = 0;  // rows
    };
    std::vector<Page> pages;
    std::unordered_map<Key, GlyphPicture, KeyHash> known;
    uint32_t count = 1;

    // The height of a row is known only when it is full: at x = 1000 a picture 30 wide does not
    // fit into 1024, so y rises by the tallest picture of the row and x starts at 0. The reference
    // holds until the next page is added.
    Page& RoomFor(int width, int height) {
        if (!pages.empty()) {
            Page& page = pages.back();
            if (page.x + width > Side) {
                page.y += page.rowHeight;
                page.x = page.rowHeight = 0;
            }
            if (page.y + height <= Side) return page;
        }
        Page page;
        page.texture = std::make_unique<Texture>(Side, Side);
        // White everywhere, so that only alpha has to be written for a letter and soft edges do
        // not darken.
        std::ranges::fill(page.texture->Pixels(), Pixel{255, 255, 255, 0});
        pages.push_back(std::move(page));
        return pages.back();
    }
    GlyphPicture Keep(FT_BitmapGlyph drawn, int pixels) {
        const FT_Bitmap& bitmap = drawn->bitmap;
        const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
        // A space has no pixels and gets no page; nor does a picture that would not fit on an
        // empty one.
        if (!width || !height || width + 2 > Side || height + 2 > Side) return {};
        Page& page = RoomFor(width + 2, height + 2);
        const int left = page.x + 1, bottom = page.y + 1;
        const std::span<Pixel> to = page.texture->Pixels();
        // FreeType's first row is the top one, while rows of the page count upwards: y = 0 goes to
        // bottom + height - 1.
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                to[static_cast<size_t>(bottom + height - 1 - y) * Side + left + x].a = bitmap.buffer[y * bitmap.pitch + x];
        page.x += width + 2;
        page.rowHeight = std::max(page.rowHeight, height + 2);
        page.dirtyFrom = std::min(page.dirtyFrom, bottom - 1);
        page.dirtyTo = std::max(page.dirtyTo, bottom + height + 1);
        // One pixel more all round, so that edges stay soft when the picture is scaled.
        const float em = static_cast<float>(pixels), side = Side;
        // With 50 pixels to the em, a bitmap 30 by 40 with left 2 and top 40 is placed at (1, -1)
        // / 50 = (0.02, -0.02), and is 32 by 42 pixels, or 0.64 by 0.84 em.
        return {page.texture.get(),
                {Vector2(drawn->left - 1, drawn->top - height - 1) / em, Vector2(width + 2, height + 2) / em},
                {Vector2(left - 1, bottom - 1) / side, Vector2(width + 2, height + 2) / side}};
    }
};
PerRun<Pages> pages;

struct GlyphDeleter {
    void operator()(FT_BitmapGlyph glyph) const { FT_Done_Glyph(&glyph->root); }
};
using Drawn = std::unique_ptr<FT_BitmapGlyphRec_, GlyphDeleter>;

// Takes the shape.
Drawn Draw(FT_Glyph shape) {
    // On success the old shape is freed and replaced by the bitmap; on failure it is still ours
    // and has to be freed here.
    FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true);
    if (shape->format == FT_GLYPH_FORMAT_BITMAP) return Drawn(reinterpret_cast<FT_BitmapGlyph>(shape));
    FT_Done_Glyph(shape);
    return nullptr;
}

// A line round the letter. Where it is wider than a hole of the letter, its own edges cross and leave the middle empty:
// thinner lines below it fill that.
Drawn Outlined(FT_Glyph shape, FT_Fixed radius) {
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(Library(), &stroker)) return nullptr;
    Drawn all;
    // Each line is an eighth of the radius thinner, but at least one pixel: a radius of 640, ten
    // pixels, gives eight lines from 640 down to 80. The widest comes first because its bitmap has
    // room for the others.
    for (FT_Fixed width = radius; width > 0; width -= std::max<FT_Fixed>(64, radius / 8)) {
        FT_Stroker_Set(stroker, width, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph line = shape;
        // The stroke is a new glyph and the shape stays whole for the next width. If a thinner
        // line fails, those drawn so far still serve.
        if (FT_Glyph_Stroke(&line, stroker, false)) break;
        Drawn drawn = Draw(line);
        if (!drawn) break;
        if (!all) {
            all = std::move(drawn);
            continue;
        }
        const FT_Bitmap &from = drawn->bitmap, &to = all->bitmap;
        // The offsets put both bitmaps on the same pen: with left -5 and top 45 for the widest,
        // and -4 and 44 for this one, its first pixel lands at (1, 1).
        const int right = drawn->left - all->left, down = all->top - drawn->top;
        for (int y = std::max(-down, 0); y < static_cast<int>(from.rows) && y + down < static_cast<int>(to.rows); ++y)
            for (int x = std::max(-right, 0); x < static_cast<int>(from.width) && x + right < static_cast<int>(to.width); ++x) {
                unsigned char& pixel = to.buffer[(y + down) * to.pitch + x + right];
                // The stronger of the two wins; a sum could run over 255 where lines overlap.
                pixel = std::max(pixel, from.buffer[y * from.pitch + x]);
            }
    }
    FT_Stroker_Done(stroker);
    return all;
}

}  // namespace

GlyphPicture GlyphPictures::Get(const Typeface& face, uint32_t glyph, int pixels, float bolder, float outline) {
    // In 1/64 of a pixel: 0.05 em at 40 pixels is 128, two pixels. The type ends just short of 512
    // pixels.
    const auto width = [&](float em) { return static_cast<int16_t>(std::lround(em * static_cast<float>(pixels) * 64)); };
    const Key key{&face, glyph, static_cast<int16_t>(pixels), width(bolder + face.bolder_), width(outline)};
    if (const auto known = pages->known.find(key); known != pages->known.end()) return known->second;
    // The entry is made before drawing, so a glyph that fails is remembered as empty and not tried
    // again until Trim.
    GlyphPicture& picture = pages->known[key];
    // The size belongs to the face, which all sizes share, so it is set before each load.
    if (!face.face_ || FT_Set_Pixel_Sizes(face.face_, 0, static_cast<FT_UInt>(pixels)) ||
        FT_Load_Glyph(face.face_, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return picture;
    if (key.bolder && face.face_->glyph->format == FT_GLYPH_FORMAT_OUTLINE) FT_Outline_Embolden(&face.face_->glyph->outline, key.bolder);
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(face.face_->glyph, &shape)) return picture;
    // The stroker wants a radius, half the width of the line. Draw frees the shape and Outlined
    // leaves it, hence the next line.
    const Drawn drawn = key.outline ? Outlined(shape, key.outline / 2) : Draw(shape);
    if (key.outline) FT_Done_Glyph(shape);
    if (drawn) picture = pages->Keep(drawn.get(), pixels);
    return picture;
}

uint32_t GlyphPictures::Count() { return pages->count; }

void GlyphPictures::Trim() {
    if (!pages.Made() || pages->pages.size() < MostPages) return;
    pages->known.clear();
    pages->pages.clear();
    ++pages->count;
}

// Whole rows go up, from the lowest to the highest touched since the last time; pages without new
// pictures are skipped.
void GlyphPictures::Upload() {
    for (Pages::Page& page : pages->pages) {
        if (page.dirtyFrom >= page.dirtyTo) continue;
        page.texture->Upload(0, page.dirtyFrom, Side, page.dirtyTo - page.dirtyFrom);
        page.dirtyFrom = Side;
        page.dirtyTo = 0;
    }
}

}  // namespace engine
