#pragma once
// Textures in the PVR format, and the container that packs them with zlib.
#include "engine/draw/Image.h"

namespace engine {

std::optional<Image> decodePvr(std::string bytes);  // uncompressed pixels only; the largest picture of a row
std::optional<std::string> inflateCcz(std::string_view bytes);

}  // namespace engine
