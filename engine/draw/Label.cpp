#include "engine/draw/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Font.h"

namespace engine {

static constexpr float kSmallest = 6.5f;  // points; what is smaller cannot be read on a phone

Label::Label(std::string text, float fontSize) : text_(std::move(text)), fontSize_(fontSize)
{
    setAnchor({0.5f, 0.5f});
    measure();
}

void Label::setText(std::string text)
{
    if (text == text_) return;
    text_ = std::move(text);
    measure();
}

void Label::setFontSize(float size)
{
    fontSize_ = size;
    measure();
}

void Label::setBox(Size box)
{
    box_ = box;
    measure();
}

void Label::setAlign(Align align, VAlign vertical)
{
    align_ = align;
    vertical_ = vertical;
    measure();
}

void Label::setShadow(Point offset, Color color, int opacity, float blur)
{
    shadow_ = offset;
    shadowColor_ = color;
    shadowOpacity_ = opacity;
    blur_ = blur;
}

void Label::setOutline(float width, Color color)
{
    outline_ = width;
    outlineColor_ = color;
    measure();
}

// Everything in pixels, two to a point, so that characters stand on whole ones.
void Label::measure()
{
    const std::u32string text = fromUtf8(text_);
    Font& plain = font(fontSize_ * 2);
    std::vector<Font::Glyph> glyphs;
    std::vector<float> widths;
    for (char32_t c : text) {
        glyphs.push_back(plain.glyph(c));
        widths.push_back(glyphs.back().advance);
    }
    std::vector<TextLine> lines = breakLines(text, widths, box_.width * 2);
    float pixel = 0.5f;  // in points: less, where the box has no room for the lines
    while (box_.height > 0 && lines.size() > 1 && plain.lineHeight() * float(lines.size()) * pixel > box_.height &&
           fontSize_ * 2 * pixel > kSmallest) {
        pixel *= 0.95f;
        lines = breakLines(text, widths, box_.width / pixel);
    }

    Size size{0, plain.lineHeight() * float(lines.size())};
    for (const TextLine& line : lines) size.width = std::max(size.width, line.width);
    const float room = box_.height > 0 ? box_.height / pixel - size.height : 0;
    if (box_.width > 0) size.width = box_.width / pixel;
    if (box_.height > 0) size.height = box_.height / pixel;
    setSize(size * pixel);

    characters_.clear();
    outlines_.clear();
    auto place = [pixel](std::vector<CharacterPicture>& to, const Font::Glyph& glyph, Point pen) {
        if (!glyph.texture) return;
        const Point corner = pen + glyph.offset - Point{0, glyph.source.size.height};
        to.push_back({glyph.texture, {corner * pixel, glyph.source.size * pixel}, glyph.source});
    };
    const float down = vertical_ == VAlign::top ? 0 : vertical_ == VAlign::center ? room / 2 : room;
    Point pen{0, std::round(size.height - down - plain.ascent())};
    for (const TextLine& line : lines) {
        const float free = size.width - line.width;
        pen.x = std::round(align_ == Align::left ? 0 : align_ == Align::center ? free / 2 : free);
        for (size_t i = line.begin; i < line.end; ++i) {
            place(characters_, glyphs[i], pen);
            if (outline_ > 0) place(outlines_, font(fontSize_ * 2, outline_ * 2).glyph(text[i]), pen);
            pen.x += widths[i];
        }
        pen.y -= plain.lineHeight();
    }
}

// A soft one is drawn four times, around its place: as dark as a hard one only where all four lie.
void Label::drawShadow(Renderer& renderer) const
{
    const auto& characters = outline_ > 0 ? outlines_ : characters_;
    const float darkness = shadowOpacity_ / 255.f, side = blur_ / 2;
    if (side == 0) return drawCharacters(renderer, characters, {shadowColor_, shownOpacity() * darkness}, shadow_);
    const float quarter = 1 - std::pow(1 - darkness, 0.25f);
    for (const Point aside : {Point{-side, 0}, {side, 0}, {0, -side}, {0, side}})
        drawCharacters(renderer, characters, {shadowColor_, shownOpacity() * quarter}, shadow_ + aside);
}

void Label::draw(Renderer& renderer)
{
    const float opacity = shownOpacity();
    if (shadowOpacity_ > 0) drawShadow(renderer);
    drawCharacters(renderer, outlines_, {outlineColor_, opacity});
    drawCharacters(renderer, characters_, {color(), opacity});
}

}  // namespace engine
