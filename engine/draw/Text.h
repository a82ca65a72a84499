#pragma once
// What all kinds of text share: UTF-8, breaking into lines, drawing pictures of characters.
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"

#include <span>
#include <string>
#include <vector>

namespace engine {

enum class Align { left, center, right };
enum class VAlign { top, center, bottom };

std::u32string fromUtf8(std::string_view text);  // a broken sequence becomes U+FFFD

struct TextLine {
    size_t begin = 0, end = 0;  // characters; without the blanks around a break
    float width = 0;
};

// Breaks at line ends and, unless `most` is 0, where a line would become wider: between words, or beside a Chinese character,
// but not before a closing mark. `widths`: of each character.
std::vector<TextLine> breakLines(const std::u32string& text, std::span<const float> widths, float most);

struct CharacterPicture {
    Ref<Texture> texture;
    Rect place;   // points, in the label
    Rect source;  // pixels of the texture, from its upper left
};

void drawCharacters(Renderer& renderer, std::span<const CharacterPicture> characters, Shade shade, Point offset = {});

}  // namespace engine
