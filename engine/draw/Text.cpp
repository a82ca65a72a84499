#include "engine/draw/Text.h"

namespace engine {

std::u32string fromUtf8(std::string_view text)
{
    std::u32string characters;
    for (size_t i = 0; i < text.size();) {
        const auto first = uint8_t(text[i]);
        const size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
        char32_t character = length == 1 ? first : first & (0x7f >> length);
        size_t read = 1;
        for (; read < length && i + read < text.size() && uint8_t(text[i + read]) >> 6 == 2; ++read)
            character = character << 6 | (uint8_t(text[i + read]) & 0x3f);
        characters += read == length ? character : U'\uFFFD';
        i += read;
    }
    return characters;
}

static bool isIn(std::u32string_view set, char32_t c) { return set.find(c) != set.npos; }
static bool isWide(char32_t c) { return c >= 0x2e80; }  // Chinese, and the marks that go with it

static bool mayBreakBetween(char32_t left, char32_t right)
{
    if (isIn(U"，。、；：？！）】》」』”’…,.;:?!)]}%", right) || isIn(U"（【《「『“‘([{", left)) return false;
    return left == ' ' || left == '-' || isWide(left) || isWide(right);
}

std::vector<TextLine> breakLines(const std::u32string& text, std::span<const float> widths, float most)
{
    std::vector<TextLine> lines;
    size_t begin = 0, chance = 0;  // where the line may break
    auto finish = [&](size_t end, size_t next) {
        TextLine line{begin, end};
        if (next < text.size() && text[end] != '\n')  // it wraps here
            while (line.end > begin && text[line.end - 1] == ' ') --line.end;
        for (size_t i = line.begin; i < line.end; ++i) line.width += widths[i];
        lines.push_back(line);
        begin = chance = next;
    };
    float width = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\n') {
            finish(i, i + 1);
            width = 0;
            continue;
        }
        if (i > begin && mayBreakBetween(text[i - 1], text[i])) chance = i;
        width += widths[i];
        if (most <= 0 || width <= most || i == begin || text[i] == ' ') continue;
        const size_t next = chance > begin ? chance : i;
        finish(next, next);
        width = 0;
        i = next - 1;
    }
    finish(text.size(), text.size());
    return lines;
}

void drawCharacters(Renderer& renderer, std::span<const CharacterPicture> characters, Shade shade, Point offset)
{
    Transform toWorld = renderer.transform();
    if (toWorld.a == 1 && toWorld.d == 1 && toWorld.b == 0 && toWorld.c == 0) {  // on whole pixels text is sharp
        toWorld.tx = std::round(toWorld.tx * 2) / 2;
        toWorld.ty = std::round(toWorld.ty * 2) / 2;
    }
    for (const CharacterPicture& character : characters) {
        Texture& texture = *character.texture;
        const Rect &place = character.place, &source = character.source;
        Vertex corners[4];
        for (int i = 0; i < 4; ++i) {
            const bool right = i & 1, upper = i & 2;
            const Point at{right ? place.right() : place.left(), upper ? place.top() : place.bottom()};
            const Point pixel{right ? source.right() : source.left(), upper ? source.bottom() : source.top()};
            corners[i] = {toWorld(at + offset), {pixel.x / texture.width(), pixel.y / texture.height()}, shade};
        }
        renderer.quads(&texture, corners);
    }
}

}  // namespace engine
