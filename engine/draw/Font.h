#pragma once
// Characters of the installed fonts at one size, drawn once and kept in large shared textures.
#include "engine/draw/Texture.h"

#include <unordered_map>

namespace engine {

class Font {
public:
    struct Glyph {
        Ref<Texture> texture;  // null: nothing to see
        Rect source;           // pixels, from the upper left of the texture
        Point offset;          // from the pen to the glyph's upper left corner; pixels, y up
        float advance = 0;     // pixels
    };

    // With an outline the glyph is that much wider on each side; it belongs behind the plain one.
    Font(float pixels, float outline);
    Glyph glyph(char32_t character);
    float lineHeight() const { return lineHeight_; }  // pixels, as all here
    float ascent() const { return ascent_; }

private:
    Glyph draw(char32_t character) const;
    float pixels_, outline_, lineHeight_, ascent_;
    std::unordered_map<char32_t, Glyph> glyphs_;
    int generation_ = 0;
};

// "\r" and the like, joiners, direction marks, and what chooses the look or the skin of the emoji before it.
bool isInvisible(char32_t character);

Font& font(float pixels, float outline = 0);  // none is larger than 512 pixels

}  // namespace engine
