#include "engine/draw/Pvr.h"

#include <zlib.h>

#include <cstring>

namespace engine {

// The pixel format of version 3: four letters, then the bits of each.
static constexpr uint64_t channels(std::string_view letters, std::initializer_list<int> bits)
{
    uint64_t value = 0;
    int shift = 0;
    for (int count : bits) {
        value |= uint64_t(letters[size_t(shift / 8)]) << shift | uint64_t(count) << (32 + shift);
        shift += 8;
    }
    return value;
}

struct PvrFormat {
    uint32_t version2;  // low byte of its flags
    uint64_t version3;
    PixelFormat format;
};

static constexpr PvrFormat kFormats[] = {
    {0x10, channels("rgba", {4, 4, 4, 4}), PixelFormat::rgba4444},
    {0x11, channels("rgba", {5, 5, 5, 1}), PixelFormat::rgba5551},
    {0x12, channels("rgba", {8, 8, 8, 8}), PixelFormat::rgba8888},
    {0x13, channels("rgb", {5, 6, 5}), PixelFormat::rgb565},
    {0x15, channels("rgb", {8, 8, 8}), PixelFormat::rgb888},
    {0x16, channels("l", {8}), PixelFormat::gray8},
    {0x17, channels("la", {8, 8}), PixelFormat::grayAlpha88},
};

static constexpr size_t kHeader = 52;  // of both versions

template <class T>
static T number(std::string_view bytes, size_t at)  // little-endian, as all our machines
{
    T value;
    std::memcpy(&value, bytes.data() + at, sizeof value);
    return value;
}

// The pixels stay in the file's memory: a sheet has up to 16 MB of them.
static std::optional<Image> picture(std::string& file, size_t start, uint32_t width, uint32_t height, PixelFormat format,
                                    bool multiplied)
{
    const uint64_t size = uint64_t(width) * height * uint64_t(bytesPerPixel(format));
    if (!isPictureSize(width, height) || size > file.size() - start) return {};
    file.erase(0, start).resize(size_t(size));
    Image image{int(width), int(height), format, std::move(file)};
    if (!multiplied) image.multiplyByAlpha();
    return image;
}

std::optional<Image> decodePvr(std::string bytes)
{
    if (bytes.size() < kHeader) return {};
    if (bytes.substr(44, 4) == "PVR!") {
        for (const PvrFormat& known : kFormats)
            if (known.version2 == (number<uint32_t>(bytes, 16) & 0xff))
                return picture(bytes, kHeader, number<uint32_t>(bytes, 8), number<uint32_t>(bytes, 4), known.format, false);
    }
    if (bytes.starts_with("PVR\3")) {
        const uint64_t start = uint64_t(kHeader) + number<uint32_t>(bytes, 48);  // after further data of any size
        const bool multiplied = number<uint32_t>(bytes, 4) & 2;
        for (const PvrFormat& known : kFormats)
            if (known.version3 == number<uint64_t>(bytes, 8) && start <= bytes.size())
                return picture(bytes, size_t(start), number<uint32_t>(bytes, 28), number<uint32_t>(bytes, 24), known.format,
                               multiplied);
    }
    return {};
}

std::optional<std::string> inflateCcz(std::string_view bytes)
{
    auto big = [&](size_t at) { return uint8_t(bytes[at]) << 8 | uint8_t(bytes[at + 1]); };
    if (bytes.size() < 16 || !bytes.starts_with("CCZ!") || big(4) != 0) return {};
    uLongf size = uLongf(big(12)) << 16 | uLongf(big(14));
    if (size > kMostUnpacked || size / 1100 > bytes.size()) return {};  // or more than zlib can pack
    std::string data(size, '\0');
    const auto* packed = reinterpret_cast<const Bytef*>(bytes.data()) + 16;
    if (uncompress(reinterpret_cast<Bytef*>(data.data()), &size, packed, bytes.size() - 16) != Z_OK) return {};
    data.resize(size);
    return data;
}

}  // namespace engine
