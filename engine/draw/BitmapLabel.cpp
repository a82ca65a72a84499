#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/draw/Font.h"
#include "engine/draw/Label.h"
#include "engine/io/Files.h"
#include "engine/io/leadingNumber.h"

namespace engine {

// A .fnt file: lines of a word and "name=value" pairs. Pixels, y down from the top of the line.
struct BitmapFont : Object {
    explicit BitmapFont(std::string_view name);
    struct Character {
        Rect source;
        Point offset;
        float advance = 0;
        Ref<Texture> texture = {};  // null: that of the font
    };
    const std::string file;
    std::string picture;
    Ref<Texture> texture;  // null until it has been read
    float lineHeight = 0;
    std::map<char32_t, Character> characters;
    std::map<std::pair<char32_t, char32_t>, float> kerning;
    Ref<BitmapFont> next;  // that of an update
};

static std::string_view value(std::string_view line, const std::string& name)
{
    const size_t at = line.find(" " + name + "=");
    if (at == line.npos) return {};
    line.remove_prefix(at + name.size() + 2);
    const char end = line.starts_with('"') ? '"' : ' ';
    if (end == '"') line.remove_prefix(1);
    return line.substr(0, line.find_first_of(std::string{end, '\r'}));
}

static float number(std::string_view line, const std::string& name)
{
    return float(leadingNumber(std::string(value(line, name))));
}
static char32_t character(std::string_view line, const std::string& name)
{
    return char32_t(leadingInteger(std::string(value(line, name))));
}

BitmapFont::BitmapFont(std::string_view name) : file(name)
{
    const std::optional<std::string> text = files().read(file);
    std::string_view rest = text ? *text : std::string_view();
    float page = 0;
    while (!rest.empty()) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        if (line.starts_with("common ")) lineHeight = number(line, "lineHeight");
        if (line.starts_with("page ") && picture.empty()) {  // for further ones the installed font stands in
            page = number(line, "id");
            picture = file.substr(0, file.rfind('/') + 1).append(value(line, "file"));
            textures().loadLater(
                this, picture, [this](Ref<Texture> read) { texture = std::move(read); }, true);
        }
        if (line.starts_with("char ") && number(line, "page") == page)
            characters[character(line, "id")] = {
                {number(line, "x"), number(line, "y"), number(line, "width"), number(line, "height")},
                {number(line, "xoffset"), number(line, "yoffset")},
                number(line, "xadvance")};
        if (line.starts_with("kerning "))
            kerning[{character(line, "first"), character(line, "second")}] = number(line, "amount");
    }
    if (characters.empty()) logFault("Cannot read the font %s", file.c_str());
}

// To the font of an update, once its picture has been read; until then the old one is shown.
static bool moveOn(Ref<BitmapFont>& font)
{
    if (!font->next || !font->next->texture) return false;
    font = font->next;
    return true;
}

static std::map<std::string, Ref<BitmapFont>, std::less<>>& fonts()
{
    static auto* all = new std::map<std::string, Ref<BitmapFont>, std::less<>>;
    return *all;
}

static Ref<BitmapFont> bitmapFont(std::string_view file)
{
    auto known = fonts().find(file);
    if (known == fonts().end()) known = fonts().emplace(file, make<BitmapFont>(file)).first;
    while (moveOn(known->second)) continue;
    return known->second;
}

void reloadBitmapFont(std::string_view file)
{
    if (!fonts().contains(file)) return;
    const auto font = bitmapFont(file);
    textures().forget(font->picture);
    font->next = make<BitmapFont>(file);
}

// For a character that a bitmap font lacks: that of the installed font, in the middle of the line.
static BitmapFont::Character standIn(char32_t character, float lineHeight)
{
    Font& installed = font(std::round(lineHeight * 0.75f));
    const Font::Glyph glyph = installed.glyph(character);
    const float baseLine = std::round((lineHeight - installed.lineHeight()) / 2 + installed.ascent());
    return {glyph.source, {glyph.offset.x, baseLine - glyph.offset.y}, glyph.advance, glyph.texture};
}

BitmapLabel::BitmapLabel(std::string text, std::string_view fontFile, float width, Align align)
    : text_(std::move(text)), font_(bitmapFont(fontFile)), width_(width), align_(align)
{
    setAnchor({0.5f, 0.5f});
    measure();
}

BitmapLabel::~BitmapLabel() = default;

void BitmapLabel::setText(std::string text)
{
    if (text == text_) return;
    text_ = std::move(text);
    measure();
}

void BitmapLabel::setFont(std::string_view fontFile)
{
    font_ = bitmapFont(fontFile);
    measure();
}

void BitmapLabel::measure()
{
    const BitmapFont& font = *font_;
    const std::u32string text = fromUtf8(text_);
    std::vector<BitmapFont::Character> found(text.size());
    std::vector<float> widths;
    for (size_t i = 0; i < text.size(); ++i) {
        if (auto known = font.characters.find(text[i]); known != font.characters.end()) {
            found[i] = known->second;
        } else if (text[i] >= ' ' && !font.characters.empty()) {
            logFault("The font %s lacks U+%04X of \"%s\"", font.file.c_str(), unsigned(text[i]), text_.c_str());
            found[i] = standIn(text[i], font.lineHeight);
        }
        auto kerning = i + 1 < text.size() ? font.kerning.find({text[i], text[i + 1]}) : font.kerning.end();
        widths.push_back(found[i].advance + (kerning == font.kerning.end() ? 0 : kerning->second));
    }
    const std::vector<TextLine> lines = breakLines(text, widths, width_ * 2);

    Size size{width_ * 2, font.lineHeight * float(lines.size())};
    if (width_ <= 0)
        for (const TextLine& line : lines) size.width = std::max(size.width, line.width);
    setSize(size * 0.5f);

    characters_.clear();
    float top = size.height;
    for (const TextLine& line : lines) {
        const float free = size.width - line.width;
        float x = std::round(align_ == Align::left ? 0 : align_ == Align::center ? free / 2 : free);
        for (size_t i = line.begin; i < line.end; ++i) {
            const auto& [source, offset, advance, texture] = found[i];
            const Point corner{x + offset.x, top - offset.y - source.size.height};
            if (source.size.width > 0) characters_.push_back({texture, {corner * 0.5f, source.size * 0.5f}, source});
            x += widths[i];
        }
        top -= font.lineHeight;
    }
}

void BitmapLabel::draw(Renderer& renderer)
{
    while (moveOn(font_)) measure();
    if (!font_->texture) return;
    for (CharacterPicture& character : characters_)
        if (!character.texture) character.texture = font_->texture;
    drawCharacters(renderer, characters_, {color(), shownOpacity()});
}

}  // namespace engine
