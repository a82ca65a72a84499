#pragma once
// Pictures and textures packed with LZMA: ".zav" stands in for a picture, ".pvr.zav" for a ".pvr.ccz". Any thread.
#include "engine/draw/Image.h"

namespace engine {

std::optional<Image> readPackedImage(std::string_view file);
std::optional<Image> readPackedTexture(std::string_view file);

// Writes the usual form of a packed file: a picture as ".png", a texture (isPvr) as ".pvr.ccz". Nothing is written when that
// fails. 1, or -1 for a texture that is missing.
int zavToFile(std::string_view source, const std::string& target, bool isPvr);

// 1, or -1 when the packed form would be larger than the texture, or cannot be written.
int CompressPvrToCCZFile(std::string_view data, const std::string& target);

}  // namespace engine
