#pragma once
// Textures in the PVR format, the container that packs them with zlib, and how much any picture file may ask for.
#include "engine/draw/Image.h"

namespace engine {

// What a file says of its picture's size is asked of this before any memory is taken: a phone has room for 4096 x 4096 pixels,
// or as many in another shape.
constexpr bool isPictureSize(uint64_t width, uint64_t height)
{
    return width > 0 && height > 0 && width <= kMostSide && height <= kMostSide && width * height <= 4096 * 4096;
}
inline constexpr size_t kMostUnpacked = 96 << 20;  // the bytes of such a one with all its smaller levels

std::optional<Image> decodePvr(std::string bytes);  // uncompressed pixels only; the largest picture of a row
std::optional<std::string> inflateCcz(std::string_view bytes);

}  // namespace engine
