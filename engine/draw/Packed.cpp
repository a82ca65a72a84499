#include "engine/draw/Packed.h"

#include <lzma.h>
#include <zlib.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>

#include "engine/draw/Pvr.h"
#include "engine/io/Files.h"

namespace engine {

static uint32_t number(std::string_view bytes, size_t at)
{
    uint32_t value;
    std::memcpy(&value, bytes.data() + at, sizeof value);  // little-endian, as all our machines
    return value;
}

static constexpr size_t kPiece = 1 << 18;  // unpacked at a time

// `packed`: five bytes of properties, then the stream. It may end with a mark or without one.
static std::optional<std::string> unpack(std::string_view packed, uint32_t size)
{
    if (packed.size() < 5 || size > kMostUnpacked) return {};
    const auto* in = reinterpret_cast<const uint8_t*>(packed.data());
    lzma_filter filters[] = {{LZMA_FILTER_LZMA1, nullptr}, {LZMA_VLI_UNKNOWN, nullptr}};
    if (lzma_properties_decode(&filters[0], nullptr, in, 5) != LZMA_OK) return {};
    std::string data;
    data.reserve(size);  // no more than the right to it: a piece takes memory when it is unpacked
    lzma_stream stream = LZMA_STREAM_INIT;
    lzma_ret result = lzma_raw_decoder(&stream, filters);
    std::free(filters[0].options);
    stream.next_in = in + 5;
    stream.avail_in = packed.size() - 5;
    while (result == LZMA_OK && stream.total_out < size) {
        data.resize(std::min<size_t>(size, stream.total_out + kPiece));
        stream.next_out = reinterpret_cast<uint8_t*>(data.data()) + stream.total_out;
        stream.avail_out = data.size() - stream.total_out;
        result = lzma_code(&stream, LZMA_RUN);  // an error at the second call that finds nothing left to read
    }
    data.resize(stream.total_out);
    lzma_end(&stream);
    if (result != LZMA_OK && result != LZMA_STREAM_END && result != LZMA_BUF_ERROR) return {};
    return data;
}

static std::optional<std::string> unpackTexture(std::string_view file)
{
    std::optional<std::string> bytes = files().read(file);
    if (!bytes || bytes->size() < 9) return {};
    return unpack(std::string_view(*bytes).substr(4), number(*bytes, 0));
}

std::optional<Image> readPackedTexture(std::string_view file)
{
    std::optional<std::string> pvr = unpackTexture(file);
    return pvr ? decodePvr(std::move(*pvr)) : std::nullopt;
}

// Two bytes a pixel, four bits a channel, as the other pictures have them.
static std::string widen(std::string_view pixels)
{
    std::string wide;
    wide.reserve(pixels.size() * 2);
    for (size_t i = 0; i + 1 < pixels.size(); i += 2)
        for (int value : {pixels[i + 1] >> 4, int(pixels[i + 1]), pixels[i] >> 4, int(pixels[i])})
            wide += char((value & 15) * 17);
    return wide;
}

std::optional<Image> readPackedImage(std::string_view file)
{
    std::optional<std::string> bytes = files().read(file);
    if (!bytes || bytes->size() < 22) return {};
    const uint32_t width = number(*bytes, 0), height = number(*bytes, 4), colorType = number(*bytes, 9);
    const bool alpha = colorType & 4, narrow = colorType == 6 && (*bytes)[8] == 4;
    std::optional<std::string> pixels = unpack(std::string_view(*bytes).substr(17), number(*bytes, 13));
    if (!isPictureSize(width, height)) return {};
    const size_t size = size_t(width) * height * (narrow ? 2 : alpha ? 4 : 3);
    if (!pixels || pixels->size() < size) return {};
    pixels->resize(size);
    Image image{int(width), int(height), alpha ? PixelFormat::rgba8888 : PixelFormat::rgb888, {}};
    image.pixels = narrow ? widen(*pixels) : std::move(*pixels);
    if (!narrow) image.multiplyByAlpha();  // of the narrow ones the colours are taken as they are
    return image;
}

int zavToFile(std::string_view source, const std::string& target, bool isPvr)
{
    if (!isPvr) {
        if (std::optional<Image> image = readPackedImage(source)) image->savePng(target);
        return 1;
    }
    if (!files().exists(source)) return -1;
    if (std::optional<std::string> pvr = unpackTexture(source)) CompressPvrToCCZFile(*pvr, target);
    return 1;
}

int CompressPvrToCCZFile(std::string_view data, const std::string& target)
{
    std::string packed(data.size(), '\0');
    uLongf size = packed.size();
    if (compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()), data.size()) !=
        Z_OK)
        return -1;
    std::string file("CCZ!\0\0\0\1\0\0\0\0", 12);
    for (int shift : {24, 16, 8, 0}) file += char(data.size() >> shift);
    return writeFile(target, file.append(packed, 0, size)) ? 1 : -1;
}

}  // namespace engine
