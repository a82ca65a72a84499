#pragma once
// Pictures in memory. File kinds: .png, .jpg, .pvr (versions 2 and 3, uncompressed), .pvr.ccz; what a file is, its first
// bytes say. The packed forms .zav and .pvr.zav: see Packed.h.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class PixelFormat { rgba8888, rgb888, rgba4444, rgba5551, rgb565, grayAlpha88, gray8 };

inline constexpr int kMostSide = 16384;  // larger than any phone's textures

int bytesPerPixel(PixelFormat format);

// Top row first; colours are multiplied by alpha.
struct Image {
    int width = 0, height = 0;
    PixelFormat format = PixelFormat::rgba8888;
    std::string pixels;

    static std::optional<Image> load(std::string_view file);  // any thread
    static std::optional<Image> decode(std::string_view bytes);

    // With 8 bits a channel only. The colours are written as they are, with a mark by which load() gives the same pixels back.
    bool savePng(const std::string& path) const;

    bool isOpaque() const;  // it has pixels, none of them transparent
    void multiplyByAlpha();
    void pack();  // 8 bits a channel to 16 bits a pixel: four a channel, or more when nothing is transparent
};

}  // namespace engine
