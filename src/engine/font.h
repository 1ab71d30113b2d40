// Typefaces and their letters as pictures. Only texts use this.
//
// Which face serves is decided by the language and by what a text is for, never letter by letter; only when a face
// lacks a letter (a friend's name in another script) another one takes over the whole text. All lengths are in em.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/math.h"
#include "engine/texture.h"

struct FT_FaceRec_;

namespace engine {

enum class FontRole { Text, Display };

class Typeface {
public:
    static Typeface& For(std::string_view language, FontRole role, std::u32string_view letters);

    struct Letter {
        uint32_t glyph = 0;  // 0 if the face has none
        float advance = 0;
    };
    Letter Find(char32_t letter);
    float Kerning(uint32_t left, uint32_t right) const;
    // Half the height of its letters: on the middle of a button, that lies on the middle.
    float Middle() const { return middle_; }

private:
    friend class GlyphPictures;
    struct Wanted;
    explicit Typeface(const Wanted& wanted);
    static Typeface& Open(const Wanted& wanted);
    bool HasAll(std::u32string_view letters);

    FT_FaceRec_* face_ = nullptr;
    float middle_ = 0.36f, bolder_ = 0;
    std::unordered_map<char32_t, Letter> letters_;
};

struct GlyphPicture {
    Texture* page = nullptr;  // none for a space
    Rect place;               // from the pen, in em
    Rect part;                // of the page, 0..1
};

class GlyphPictures {
public:
    // `pixels` is the height of an em, `bolder` widens the strokes, `outline` is the width of a line round them.
    static GlyphPicture Get(const Typeface& face, uint32_t glyph, int pixels, float bolder, float outline);
    // Before a frame is drawn: when there are very many, all are forgotten, and those in use come back.
    static void Trim();
    // Pictures of an older count are gone.
    static uint32_t Count();
    // Brings new ones to the graphics card.
    static void Upload();
};

}  // namespace engine
