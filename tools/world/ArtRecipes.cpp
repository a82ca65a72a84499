// The painted part of the package: every list of sandbox/world/art/ and what is made from it.
#include <cmath>

#include "tools/art/Files.h"
#include "tools/art/Shapes.h"
#include "tools/shared/Bytes.h"
#include "tools/sound/Tune.h"
#include "tools/world/Claims.h"
#include "tools/world/Recipes.h"

namespace fs = std::filesystem;

namespace tools {

static std::set<char32_t> lettersIn(const std::vector<fs::path>& files)
{
    std::set<char32_t> letters;
    for (char32_t c = ' '; c < 127; ++c) letters.insert(c);
    for (const fs::path& file : files) {
        const std::string text = readBytes(file);
        for (size_t at = 0; at < text.size();) {
            const auto lead = uint8_t(text[at++]);
            if (lead < 0xc0) continue;
            char32_t letter = lead & (lead < 0xe0 ? 31 : lead < 0xf0 ? 15 : 7);
            while (at < text.size() && (text[at] & 0xc0) == 0x80) letter = letter << 6 | (uint8_t(text[at++]) & 63);
            letters.insert(letter);
        }
    }
    return letters;
}

// A wide picture in strips: "village/128" is village_01, village_02, ..., each 128 points wide.
static Recipe strips(const std::string& folder, const Entry& entry)
{
    const size_t slash = entry.name.find('/');
    const std::string name = folder + entry.name.substr(0, slash);
    const int width = 2 * atoi(entry.name.c_str() + slash + 1), count = int(std::ceil(entry.width * 2 / width));
    std::vector<std::string> products;
    for (int i = 1; i <= count; ++i) products.push_back(name + (i < 10 ? "_0" : "_") + std::to_string(i) + ".pvr.ccz");
    return {products, {}, [=](const fs::path& package) {
                const Pixels whole(paint(entry));
                for (int i = 0; i < count; ++i) {
                    const int left = i * width;
                    writePicture(package / products[size_t(i)],
                                 whole.cut(left, 0, std::min(width, whole.width - left), whole.height));
                }
            }};
}

static Recipe picture(const std::string& folder, const Entry& entry)
{
    const std::string product = folder + entry.name + (entry.name.find('.') == std::string::npos ? ".png" : "");
    return {{product}, {}, [=](const fs::path& package) { writePicture(package / product, Pixels(paint(entry))); }};
}

// An effect of the battles, or a figure's move: a sheet of its own.
static Recipe animation(const Entry& entry)
{
    const std::string name = "s_src/" + entry.name;
    return {{name + ".plist", name + ".pvr.ccz"}, {}, [=](const fs::path& package) {
                writeSheet(package / (name + ".plist"), ".pvr.ccz", {entry});
            }};
}

// The windows show it at about half its size.
constexpr double kBodyPixels = 3.2;

// A figure of the maps: its sheet with every action, its portrait, and a picture of all of it.
static Recipe figure(const Entry& entry)
{
    const std::string sheet = "s_src/" + entry.name + ".plist", icon = "Icon/" + entry.name;
    return {{sheet, "s_src/" + entry.name + ".pvr.ccz", icon + ".png", icon + "_body.png"}, {}, [=](const fs::path& package) {
                writeSheet(package / sheet, ".pvr.ccz", actionsOf(entry));
                writePicture(package / (icon + "_body.png"), Pixels(paint(entry, 0, kBodyPixels)));
                Entry head = entry;
                const bool isAlive = head.layers[0].shape == "ninja" || head.layers[0].shape == "beast";
                if (isAlive) head.width = head.height = 50, head.layers[0].makePortrait();
                writePicture(package / (icon + ".png"), Pixels(paint(head)));
            }};
}

static std::vector<Entry> withMoves(const std::vector<Entry>& figures)
{
    std::vector<Entry> all;
    for (const Entry& figure : figures) {
        for (Entry& move : movesOf(figure)) all.push_back(std::move(move));
        all.push_back(figure);
    }
    return all;
}

// The game finds a frame by its name alone, whatever its sheet.
static void claimFrames(Claims& claims, const std::vector<Entry>& entries)
{
    for (const Entry& entry : entries) {
        if (entry.frames == 0) claims.claim("frame " + entry.name, entry.place);
        for (int i = 1; i <= entry.frames; ++i) claims.claim("frame " + entry.name + "_" + std::to_string(i), entry.place);
    }
}

std::vector<Recipe> artRecipes(const fs::path& art, const std::vector<fs::path>& texts)
{
    const fs::path icons = art / "icons.txt";
    useIcons(icons);
    const std::set<char32_t> letters = lettersIn(texts);
    const std::string allLetters(reinterpret_cast<const char*>(std::u32string(letters.begin(), letters.end()).data()),
                                 letters.size() * 4);

    std::vector<Recipe> all;
    Claims claims;
    for (const auto& file : fs::recursive_directory_iterator(art)) {
        if (file.path().extension() != ".txt" || file.path() == icons) continue;
        const std::string inside = file.path().parent_path().lexically_relative(art), stem = file.path().stem();
        const std::string folder = inside == "." ? "" : inside + "/";
        if (inside == "Sound") {
            for (const Tune& tune : readTunes(file.path())) {
                const std::string product = folder + tune.name + ".m4a";
                all.push_back(
                    {{product}, {}, [=](const fs::path& package) { writeM4a(package / product, play(tune)); }, tune.text});
                claims.claim(product, file.path());
            }
            continue;
        }
        const std::vector<Entry> entries = readList(file.path());
        if (const size_t dot = stem.find('.'); dot != stem.npos) {
            const std::string name = folder + stem.substr(0, dot), kind = stem.substr(dot);
            claimFrames(claims, entries);
            all.push_back({{name + ".plist", name + kind}, {icons, file.path()}, [=](const fs::path& package) {
                               writeSheet(package / (name + ".plist"), kind, entries);
                           }});
            continue;
        }
        for (const Entry& entry : inside == "s_src" ? withMoves(entries) : entries) {
            const bool isFont = entry.layers.at(0).shape == "letters";
            if (isFont) {
                const std::string name = folder + entry.name;
                all.push_back({{name + ".fnt", name + ".png"}, {}, [=](const fs::path& package) {
                                   writeFont(package / (name + ".fnt"), entry, letters);
                               }});
                all.back().detail = allLetters;
            } else if (inside == "s_src" && entry.frames > 0) {
                all.push_back(animation(entry));
                claimFrames(claims, {entry});
            } else if (inside == "s_src") {
                all.push_back(figure(entry));
                claimFrames(claims, actionsOf(entry));
            } else {
                all.push_back(entry.name.find('/') == std::string::npos ? picture(folder, entry) : strips(folder, entry));
            }
            if (!isFont) all.back().sources = {icons};
            all.back().detail += entry.line;
            for (const std::string& product : all.back().products) claims.claim(product, entry.place);
        }
    }
    claims.check();
    return all;
}

}  // namespace tools
