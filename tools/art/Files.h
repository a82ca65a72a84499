#pragma once
// Writes what was painted in the forms that the game reads: pictures, packed textures, sheets, bitmap fonts.
#include <set>

#include "tools/art/List.h"

namespace tools {

// Pixels as Cairo has them: 32 bits, colours multiplied by alpha.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> data;

    Pixels(int width, int height) : width(width), height(height), data(size_t(width) * size_t(height)) {}
    explicit Pixels(const Brush& brush);
    uint32_t* row(int y) { return data.data() + size_t(y) * size_t(width); }
    const uint32_t* row(int y) const { return data.data() + size_t(y) * size_t(width); }
    Pixels cut(int x, int y, int width, int height) const;
    bool operator==(const Pixels&) const = default;
};

// The name's end says how: .png, .jpg, .pvr, .pvr.ccz, .zav, .pvr.zav.
void writePicture(const std::filesystem::path& file, const Pixels& pixels);

// NAME.plist with its frames, and their texture beside it: `kind` is ".png", ".pvr.ccz", ...
void writeSheet(const std::filesystem::path& plist, const std::string& kind, const std::vector<Entry>& entries);

// NAME.fnt and NAME.png: the characters as the entry's first layer says, its height the letters' size in points.
void writeFont(const std::filesystem::path& font, const Entry& entry, const std::set<char32_t>& characters);

}  // namespace tools
