#include "engine/draw/Font.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <map>

#include "engine/base/Log.h"

#include <tinyxml.h>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_MULTIPLE_MASTERS_H
#include FT_STROKER_H

namespace engine {

struct Faces {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::vector<FT_Face> all;  // asked in this order for each character
};

static constexpr int kRegular = 400;  // of weights from 100 on

// Where Chinese characters may be, the best first: a file, and which of its faces. Every maker of phones has a font of his own;
// the phone's list names it, but also files that lack the characters or are not there.
static std::vector<std::pair<std::string, int>> chineseFonts(const std::string& system)
{
    std::vector<std::pair<std::string, int>> fonts;
    TiXmlDocument list;
    list.LoadFile(system + "/etc/fonts.xml");
    const TiXmlElement* family = TiXmlHandle(list.RootElement()).FirstChild("family").ToElement();
    for (; family; family = family->NextSiblingElement("family")) {
        const char* language = family->Attribute("lang");
        if (!language || !std::string_view(language).starts_with("zh")) continue;
        for (auto* font = family->FirstChildElement("font"); font; font = font->NextSiblingElement("font")) {
            int face = 0, weight = kRegular;
            font->QueryIntAttribute("index", &face);
            font->QueryIntAttribute("weight", &weight);
            if (weight == kRegular && font->GetText()) fonts.emplace_back(system + "/fonts/" + font->GetText(), face);
        }
    }
    fonts.emplace_back("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", 0);  // desktop
    std::error_code absent;
    for (const auto& file : std::filesystem::directory_iterator(system + "/fonts", absent)) fonts.emplace_back(file.path(), 0);
    return fonts;
}

static std::string systemFolder()
{
    const char* root = std::getenv("ANDROID_ROOT");
    return root ? root : "/system";
}

// Null when it cannot be read.
static FT_Face openRegular(FT_Library library, const std::string& file, int index = 0)
{
    FT_Face face;
    if (FT_New_Face(library, file.c_str(), index, &face) != 0) return nullptr;
    FT_Fixed regular = kRegular << 16;  // a font of all weights may begin with the thinnest
    FT_Set_Var_Design_Coordinates(face, 1, &regular);
    return face;
}

static Faces& faces()
{
    static Faces* one = [] {
        auto* faces = new Faces;
        FT_Init_FreeType(&faces->library);
        FT_Stroker_New(faces->library, &faces->stroker);
        const std::string system = systemFolder(), latin = system + "/fonts/Roboto-Regular.ttf";
        FT_Face face;
        if (FT_New_Face(faces->library, latin.c_str(), 0, &face) == 0) faces->all.push_back(face);
        char32_t sought = U'们';
        for (const auto& [file, index] : chineseFonts(system)) {
            face = openRegular(faces->library, file, index);
            if (!face) continue;
            if (FT_Get_Char_Index(face, sought) == 0) {
                FT_Done_Face(face);
                continue;
            }
            faces->all.push_back(face);
            sought = U'한';  // a maker's own font may lack it, and much else that players put into their names
            if (FT_Get_Char_Index(face, sought) != 0) break;
        }
        if (faces->all.empty()) log("No font is installed");
        return faces;
    }();
    return *one;
}

// One more of the phone's fonts, for symbols, emoji and foreign scripts. They are many, so each is opened when none before it
// has what is sought. False when there is none left.
static bool openAnother()
{
    std::error_code absent;
    static std::filesystem::directory_iterator files(systemFolder() + "/fonts", absent);
    while (files != std::filesystem::directory_iterator()) {
        FT_Face face = openRegular(faces().library, files->path());
        files.increment(absent);
        if (!face) continue;
        const bool isLayered = FT_HAS_COLOR(face) && FT_IS_SCALABLE(face);  // the phone has the same emoji as pictures
        if (!isLayered && !(face->style_flags & (FT_STYLE_FLAG_BOLD | FT_STYLE_FLAG_ITALIC)))
            return faces().all.push_back(face), true;
        FT_Done_Face(face);
    }
    return false;
}

// Null when no font has it.
static FT_Face faceWith(char32_t character)
{
    std::vector<FT_Face>& all = faces().all;
    for (size_t i = 0; i < all.size() || openAnother(); ++i)
        if (FT_Get_Char_Index(all[i], character) != 0) return all[i];
    return nullptr;
}

bool isInvisible(char32_t c)
{
    return c < ' ' || (c >= 0x7f && c < 0xa0) || (c >= 0x200b && c <= 0x200f) || (c >= 0x202a && c <= 0x202e) ||
           (c >= 0x2060 && c <= 0x206f) || (c >= 0xfe00 && c <= 0xfe0f) || c == 0xfeff || (c >= 0x1f3fb && c <= 0x1f3ff);
}

// --- the shared textures

class Atlas {
public:
    // Grows with every fresh start: then all glyphs are drawn anew. Labels keep the textures of theirs.
    int generation() const { return generation_; }

    Font::Glyph add(const Image& image)
    {
        if (x_ + image.width + 1 > kSide) x_ = 0, y_ += std::exchange(rowHeight_, 0);
        if (!page_ || y_ + image.height + 1 > kSide) turnPage();
        Font::Glyph glyph{page_, Rect(float(x_), float(y_), float(image.width), float(image.height))};
        page_->paint(x_, y_, image);
        x_ += image.width + 1;
        rowHeight_ = std::max(rowHeight_, image.height + 1);
        return glyph;
    }
    bool holds(int width, int height) const { return width < kSide && height < kSide; }

private:
    static constexpr int kSide = 1024, kMostPages = 8;

    void turnPage()
    {
        if (++pages_ > kMostPages) ++generation_, pages_ = 1;
        page_ = make<Texture>(Image{kSide, kSide, PixelFormat::grayAlpha88, std::string(kSide * kSide * 2, '\0')});
        x_ = y_ = rowHeight_ = 0;
    }
    Ref<Texture> page_;
    int x_ = 0, y_ = 0, rowHeight_ = 0, pages_ = 0, generation_ = 0;
};

static Atlas& atlas()
{
    static auto* one = new Atlas;
    return *one;
}

// --- fonts

static constexpr float kLargest = 512;  // pixels; a layout may ask for any, and a glyph takes memory and time by the square

static void setSize(FT_Face face, float pixels) { FT_Set_Char_Size(face, 0, FT_F26Dot6(pixels * 64), 72, 72); }

Font::Font(float pixels, float outline)
    : pixels_(pixels), outline_(outline), lineHeight_(std::ceil(pixels * 1.2f)), ascent_(std::ceil(pixels * 0.95f))
{
    if (faces().all.empty()) return;
    FT_Face face = faces().all.front();
    setSize(face, pixels);
    lineHeight_ = float(face->size->metrics.height >> 6);
    ascent_ = float(face->size->metrics.ascender >> 6);
}

Font::Glyph Font::glyph(char32_t character)
{
    if (generation_ != atlas().generation()) glyphs_.clear();
    auto known = glyphs_.find(character);
    if (known == glyphs_.end()) {
        Glyph glyph = draw(character);
        if (generation_ != atlas().generation()) glyphs_.clear();
        known = glyphs_.emplace(character, std::move(glyph)).first;
    }
    generation_ = atlas().generation();
    return known->second;
}

// Screens are not linear: a stroke that covers half a pixel would give a quarter of the light, and small red or purple letters
// would fade on a dark ground.
static char brightened(uint8_t coverage) { return char(std::lround(255 * std::pow(coverage / 255.f, 0.65f))); }

// It is a coloured picture of one size. What is light in it is written in the colour of the text.
static Font::Glyph drawEmoji(FT_Face face, char32_t character, float pixels)
{
    if (FT_Select_Size(face, 0) || FT_Load_Char(face, character, FT_LOAD_COLOR)) return {};
    const FT_GlyphSlot drawn = face->glyph;
    const FT_Bitmap& bitmap = drawn->bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    const float scale = pixels / float(face->size->metrics.y_ppem);
    const auto lightAt = [&](float x, float y) {
        const uint8_t* color = bitmap.buffer + int(y / scale) * bitmap.pitch + int(x / scale) * 4;
        return std::max({color[0], color[1], color[2]});
    };
    Image image{int(float(bitmap.width) * scale), int(float(bitmap.rows) * scale), PixelFormat::grayAlpha88, {}};
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            int light = 0;
            for (int i = 0; i < 16; ++i) light += lightAt(float(x) + float(i % 4) / 4, float(y) + float(i / 4) / 4);
            image.pixels.append(2, char(light / 16));
        }
    Font::Glyph glyph;
    if (!image.pixels.empty() && atlas().holds(image.width, image.height)) glyph = atlas().add(image);
    glyph.offset = {float(drawn->bitmap_left) * scale, std::round(float(drawn->bitmap_top) * scale)};
    glyph.advance = std::round(float(drawn->advance.x >> 6) * scale);
    return glyph;
}

Font::Glyph Font::draw(char32_t character) const
{
    if (isInvisible(character)) return {};  // the font would draw a box
    FT_Face face = faceWith(character);
    if (faces().all.empty()) return {.advance = pixels_ / 2};
    if (!face) {
        logFault("No installed font has U+%04X", unsigned(character));
        face = faces().all.front();
    }
    if (!FT_IS_SCALABLE(face)) return outline_ > 0 ? Glyph{} : drawEmoji(face, character, pixels_);
    setSize(face, pixels_);
    FT_Glyph outline;
    if (FT_Load_Char(face, character, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) || FT_Get_Glyph(face->glyph, &outline))
        return {};
    Glyph glyph;
    const float advance = float((face->glyph->advance.x + 32) >> 6);
    if (outline_ > 0) {
        FT_Stroker_Set(faces().stroker, FT_Fixed(outline_ * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&outline, faces().stroker, false, true);
    }
    if (FT_Glyph_To_Bitmap(&outline, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(outline);
        const FT_Bitmap& bitmap = drawn->bitmap;
        Image image{int(bitmap.width), int(bitmap.rows), PixelFormat::grayAlpha88, {}};
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x) image.pixels.append(2, brightened(bitmap.buffer[y * bitmap.pitch + x]));
        if (!image.pixels.empty() && atlas().holds(image.width, image.height)) glyph = atlas().add(image);
        glyph.offset = {float(drawn->left), float(drawn->top)};
    }
    FT_Done_Glyph(outline);
    glyph.advance = advance;
    return glyph;
}

Font& font(float pixels, float outline)
{
    static auto* fonts = new std::map<std::pair<float, float>, Font>;
    pixels = std::clamp(pixels, 1.f, kLargest);
    return fonts->try_emplace({pixels, outline}, pixels, outline).first->second;
}

}  // namespace engine
