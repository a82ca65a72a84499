/*
 * Packs many small pictures into one texture and writes the text that tells where each lies:
 * writeSheet a plist of frames, writeFont a description of letters. Both collect Pieces, let pack
 * place them and join them into a texture, save that through writePicture and then write the text.
 * Piece i belongs to frame or letter i, so the two lists have to grow together and pack must not
 * reorder the pieces.
 */
#include <algorithm>
#include <cmath>
#include <cstring>
#include <numeric>
#include <sstream>

#include "tools/art/Files.h"
#include "tools/art/Shapes.h"
#include "tools/shared/Bytes.h"

namespace tools {

namespace {
struct Piece {
    Pixels pixels;
    // Set by pack; the first pixel of the picture itself, inside the border that repeats its edge.
    int x = 0, y = 0;  // in the texture
};

constexpr int kGap = 2;  // a pixel of each neighbour: smooth scaling looks beyond the edge

// Places the pieces in rows, tall ones first, and paints them into one texture. Equal ones share a place: who has no battles
// stands in all his actions alike.
Pixels pack(std::vector<Piece>& pieces)
{
    // Pointers are sorted instead of the pieces, whose order the callers rely on. They stay valid
    // because the vector does not grow here.
    std::vector<Piece*> order;
    std::vector<std::pair<Piece*, const Piece*>> twins;
    double area = 0;
    int width = 64;
    for (Piece& piece : pieces) {
        const auto equal = std::ranges::find_if(order, [&](Piece* known) { return known->pixels == piece.pixels; });
        if (equal != order.end()) {
            twins.emplace_back(&piece, *equal);
            continue;
        }
        order.push_back(&piece);
        // The width doubles from 64 until the widest piece fits and it reaches the root of the
        // area plus a tenth: an area of 100000 asks for 332 and gets 512.
        area += double(piece.pixels.width + kGap) * (piece.pixels.height + kGap);
        while (width < piece.pixels.width + kGap) width *= 2;
    }
    while (width < std::sqrt(area * 1.1)) width *= 2;
    // Stable, so pieces of equal height keep their order and the same input gives the same
    // texture.
    std::stable_sort(order.begin(), order.end(), [](auto* a, auto* b) { return a->pixels.height > b->pixels.height; });
    int x = 0, y = 0, tall = 0;
    for (Piece* piece : order) {
        // An empty row has room for any piece, as the width was chosen for the widest.
        if (x + piece->pixels.width + kGap > width) x = 0, y += tall, tall = 0;
        // One pixel of the gap lies before the piece and one after it, for the repeated edge.
        piece->x = x + 1, piece->y = y + 1;
        x += piece->pixels.width + kGap;
        tall = std::max(tall, piece->pixels.height + kGap);
    }
    // Only now do the pieces they equal have their places.
    for (const auto& [piece, known] : twins) piece->x = known->x, piece->y = known->y;
    // The height is rounded up to a multiple of 4: 61 becomes 64.
    Pixels texture(width, (y + tall + 3) / 4 * 4);
    for (const auto& [pixels, left, top] : pieces) {
        // Rows -1 and height are clamped to the first and last row, and the two writes at the ends
        // repeat the outer columns, which fills the corners too. The clamp needs a picture at
        // least one pixel high.
        for (int row = -1; row <= pixels.height; ++row) {  // the edge once more around it
            const uint32_t* from = pixels.row(std::clamp(row, 0, pixels.height - 1));
            uint32_t* to = texture.row(top + row) + left;
            memcpy(to, from, size_t(pixels.width) * 4);
            to[-1] = from[0], to[pixels.width] = from[pixels.width - 1];
        }
    }
    return texture;
}

// The part that is not empty. Animations have much air around them.
Box seen(const Pixels& pixels)
{
    // The bounds start inside out, so right stays below left unless a visible pixel is found.
    // right and low are one past the last such pixel.
    int left = pixels.width, right = 0, top = pixels.height, low = 0;
    for (int y = 0; y < pixels.height; ++y) {
        for (int x = 0; x < pixels.width; ++x) {
            if (!(pixels.row(y)[x] >> 24)) continue;
            left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y), low = std::max(low, y + 1);
        }
    }
    // A wholly empty frame still yields one pixel, so that there is something to cut and place.
    return right > left ? Box{double(left), double(top), double(right - left), double(low - top)} : Box{0, 0, 1, 1};
}
}  // namespace

void writeSheet(const std::filesystem::path& plist, const std::string& kind, const std::vector<Entry>& entries)
{
    struct Frame {
        std::string name;
        Box seen;
        int width, height;
    };
    std::vector<Frame> frames;
    std::vector<Piece> pieces;
    for (const Entry& entry : entries) {
        // An entry with 0 frames is a still picture: painted once at time 0, left untrimmed and
        // named without a number.
        for (int i = 0; i < std::max(1, entry.frames); ++i) {
            // Time stays below 1: four frames are painted at 0, 0.25, 0.5 and 0.75, so a loop does
            // not show its start twice.
            const Pixels whole(paint(entry, entry.frames ? double(i) / entry.frames : 0));
            const Box part = entry.frames ? seen(whole) : Box{0, 0, double(whole.width), double(whole.height)};
            frames.push_back(
                {entry.frames ? entry.name + "_" + std::to_string(i + 1) : entry.name, part, whole.width, whole.height});
            pieces.push_back({whole.cut(int(part.x), int(part.y), int(part.w), int(part.h))});
        }
    }
    const Pixels texture = pack(pieces);
    const std::string name = plist.stem().string();
    writePicture(std::filesystem::path(plist).replace_filename(name + kind), texture);

    std::ostringstream out;
    const auto pair = [&](const char* key, double x, double y) {
        out << "<key>" << key << "</key><string>{" << x << "," << y << "}</string>";
    };
    out << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n<key>frames</key>\n<dict>\n";
    for (size_t i = 0; i < frames.size(); ++i) {
        const auto& [frame, part, width, height] = frames[i];
        out << "<key>" << frame << ".png</key><dict><key>frame</key><string>{{" << pieces[i].x << "," << pieces[i].y << "},{"
            << part.w << "," << part.h << "}}</string>";
        // From the middle of the whole to the middle of the part. In a picture of 100 x 100, a
        // part at 10, 20 that measures 40 x 40 gets -20, 10.
        pair("offset", part.x + part.w / 2 - width / 2., height / 2. - part.y - part.h / 2);  // y goes up
        out << "<key>rotated</key><false/><key>sourceColorRect</key><string>{{" << part.x << "," << part.y << "},{" << part.w
            << "," << part.h << "}}</string>";
        pair("sourceSize", width, height);
        out << "</dict>\n";
    }
    out << "</dict>\n<key>metadata</key>\n<dict><key>format</key><integer>2</integer>";
    pair("size", texture.width, texture.height);
    // Only the name in the plist changes: for .pvr.zav the texture is written under that ending
    // but listed as .pvr.ccz.
    const std::string shown = kind.ends_with("zav") ? (kind == ".zav" ? ".png" : ".pvr.ccz") : kind;  // packed ones stand in
    out << "<key>textureFileName</key><string>" << name + shown << "</string></dict>\n</dict>\n</plist>\n";
    writeBytes(plist, out.str());
}

// The first byte tells the length and each further one carries six bits: U+00E9 becomes C3 A9.
static std::string utf8(char32_t c)
{
    if (c < 0x80) return {char(c)};
    if (c < 0x800) return {char(0xc0 | c >> 6), char(0x80 | (c & 63))};
    if (c < 0x10000) return {char(0xe0 | c >> 12), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
    return {char(0xf0 | c >> 18), char(0x80 | (c >> 12 & 63)), char(0x80 | (c >> 6 & 63)), char(0x80 | (c & 63))};
}

void writeFont(const std::filesystem::path& font, const Entry& entry, const std::set<char32_t>& characters)
{
    const Layer& look = entry.layers.at(0);
    const double size = entry.height, edge = look.number("edge", size / 12), space = look.number("space", 0);
    const Paint top = look.color(0, "cream"), bottom = look.color(1, "yellow"), rim = look.color(2, "darkwood");
    // Where the line has a text, only its characters are made. Searching by bytes is enough,
    // because no UTF-8 character begins inside another.
    const std::string only = look.text();
    if (look.shape != "letters") throw Mistake(entry.place, "a font's line is: name 12x12 letters colours...");
    look.checkAllRead();

    struct Letter {
        char32_t code;
        int advance, width;
    };
    // The rim reaches edge points beyond the letter, which is twice that in pixels; one more pixel
    // is spare. Size 12 with edge 1 gives a margin of 3 and a height of 30 + 6 = 36.
    const int margin = int(std::ceil(edge * 2)) + 1, height = int(std::ceil(size * 2 * 1.22)) + 2 * margin;
    const double baseline = margin + size * 2 * 0.95;
    std::vector<Letter> letters;
    std::vector<Piece> pieces;
    // Serves only for measuring, since a letter's own brush cannot be made before its width is
    // known.
    const Brush ruler(1, 1);
    for (const char32_t code : characters) {
        const std::string letter = utf8(code);
        if (!only.empty() && only.find(letter) == only.npos) continue;
        cairo_text_extents_t extents;
        {
            const Letters font(*ruler, size);
            cairo_text_extents(*ruler, letter.c_str(), &extents);
        }
        // Ink may reach beyond the advance, and a space has an advance but no ink, so the larger
        // of the two counts.
        const int width = int(std::ceil(std::max(extents.x_advance, extents.width + extents.x_bearing) * 2)) + 2 * margin;
        // A brush is measured in points and has two pixels to each, so the sizes and positions in
        // pixels are halved here and below.
        const Brush brush(width / 2., height / 2.);
        {
            const Letters font(*brush, size);
            cairo_move_to(*brush, margin / 2., baseline / 2);
            cairo_text_path(*brush, letter.c_str());
        }
        // The rim goes first and the filling covers its inner half; the path is kept for both.
        if (edge > 0) brush.stroke(rim, edge * 2, true);
        // One gradient for the whole line, not for each letter's own height
        cairo_pattern_t* down = cairo_pattern_create_linear(0, baseline / 2 - size * 0.85, 0, baseline / 2 + size * 0.1);
        cairo_pattern_add_color_stop_rgb(down, 0, top.r, top.g, top.b);
        cairo_pattern_add_color_stop_rgb(down, 1, bottom.r, bottom.g, bottom.b);
        cairo_set_source(*brush, down);
        cairo_fill_preserve(*brush);
        // A thin line in the same gradient makes the letter a little bolder.
        cairo_set_line_width(*brush, size / 32);
        cairo_stroke(*brush);
        cairo_pattern_destroy(down);
        letters.push_back({code, int(std::lround((extents.x_advance + space) * 2 + edge)), width});
        pieces.push_back({Pixels(brush)});
    }
    const Pixels texture = pack(pieces);
    const std::string name = font.stem().string();
    writePicture(std::filesystem::path(font).replace_filename(name + ".png"), texture);

    const int line = int(std::lround(size * 2 * 1.22 + edge * 2));
    std::ostringstream out;
    out << "info face=\"" << name << "\" size=" << size * 2 << " bold=0 italic=0 unicode=1 padding=0,0,0,0 spacing=0,0\n";
    out << "common lineHeight=" << line << " base=" << lround(size * 1.9) << " scaleW=" << texture.width
        << " scaleH=" << texture.height << " pages=1 packed=0\npage id=0 file=\"" << name
        << ".png\"\nchars count=" << letters.size() << "\n";
    for (size_t i = 0; i < letters.size(); ++i) {
        // The offsets take back the margin around each letter: with size 12 and edge 1, xoffset is
        // 1 - 3 = -2 and yoffset is (31 - 36) / 2 = -2.
        out << "char id=" << uint32_t(letters[i].code) << " x=" << pieces[i].x << " y=" << pieces[i].y
            << " width=" << letters[i].width << " height=" << height << " xoffset=" << lround(edge / 2) - margin
            << " yoffset=" << (line - height) / 2 << " xadvance=" << letters[i].advance << " page=0 chnl=0\n";
    }
    writeBytes(font, out.str());
}

}  // namespace tools
