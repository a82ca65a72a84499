#include "engine/draw/Image.h"

#include <png.h>
#include <zlib.h>

#include <csetjmp>
#include <cstdio>

#include <jpeglib.h>

#include "engine/draw/Pvr.h"
#include "engine/io/Files.h"

namespace engine {

int bytesPerPixel(PixelFormat format)
{
    switch (format) {
        case PixelFormat::rgba8888:
            return 4;
        case PixelFormat::rgb888:
            return 3;
        case PixelFormat::gray8:
            return 1;
        default:
            return 2;
    }
}

// --- png

// Stands right after the header chunk of pictures whose colours were written multiplied by alpha.
static const std::string& multipliedMark()
{
    static const std::string mark = [] {
        std::string chunk("tEXtalpha\0multiplied", 20);
        const auto crc = crc32(0, reinterpret_cast<const Bytef*>(chunk.data()), uInt(chunk.size()));
        chunk.insert(0, std::string("\0\0\0\x10", 4));
        for (int shift : {24, 16, 8, 0}) chunk += char(crc >> shift);
        return chunk;
    }();
    return mark;
}
static constexpr size_t kAfterHeader = 33;

static std::optional<Image> decodePng(std::string_view bytes)
{
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return {};
    const bool alpha = png.format & PNG_FORMAT_FLAG_ALPHA;
    Image image{int(png.width), int(png.height), alpha ? PixelFormat::rgba8888 : PixelFormat::rgb888, {}};
    png.format = alpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;  // else those of 16 bits that name no colour space come out too bright
    if (isPictureSize(png.width, png.height)) {
        image.pixels.resize(PNG_IMAGE_SIZE(png));
        if (png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) {
            if (!bytes.substr(kAfterHeader).starts_with(multipliedMark())) image.multiplyByAlpha();
            return image;
        }
    }
    png_image_free(&png);
    return {};
}

bool Image::savePng(const std::string& path) const
{
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(width);
    png.height = png_uint_32(height);
    png.format = format == PixelFormat::rgba8888 ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels.data(), 0, nullptr)) return false;
    bytes.resize(size);
    if (format == PixelFormat::rgba8888) bytes.insert(kAfterHeader, multipliedMark());
    return writeFile(path, bytes);
}

// --- jpg

struct JpegTrouble {
    jpeg_error_mgr manager;
    std::jmp_buf back;
};

// Each scan goes over the whole picture: an encoder makes about ten, a bad file may hold a hundred thousand.
static void limitScans(j_common_ptr info)
{
    if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > 100) info->err->error_exit(info);
}

static bool decodeJpeg(std::string_view bytes, Image& image)
{
    jpeg_decompress_struct jpeg;
    JpegTrouble trouble;
    jpeg.err = jpeg_std_error(&trouble.manager);
    trouble.manager.error_exit = [](j_common_ptr info) { longjmp(reinterpret_cast<JpegTrouble*>(info->err)->back, 1); };
    trouble.manager.output_message = [](j_common_ptr) {};
    jpeg_progress_mgr progress{limitScans, 0, 0, 0, 0};
    if (setjmp(trouble.back)) {  // nothing with a destructor stands between here and the calls below
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg_create_decompress(&jpeg);
    jpeg.progress = &progress;
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    if (!isPictureSize(jpeg.image_width, jpeg.image_height)) {
        jpeg_destroy_decompress(&jpeg);
        return false;
    }
    jpeg.out_color_space = JCS_RGB;
    jpeg_start_decompress(&jpeg);
    image.width = int(jpeg.output_width), image.height = int(jpeg.output_height);
    image.format = PixelFormat::rgb888;
    image.pixels.resize(size_t(image.width) * image.height * 3);
    while (jpeg.output_scanline < jpeg.output_height) {
        auto row = reinterpret_cast<unsigned char*>(image.pixels.data()) + size_t(jpeg.output_scanline) * image.width * 3;
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
    jpeg_destroy_decompress(&jpeg);
    return true;
}

// --- all kinds

std::optional<Image> Image::decode(std::string_view bytes)
{
    if (bytes.starts_with("\x89PNG")) return decodePng(bytes);
    if (bytes.starts_with("CCZ!")) {
        std::optional<std::string> pvr = inflateCcz(bytes);
        return pvr ? decodePvr(std::move(*pvr)) : std::nullopt;
    }
    if (Image image; bytes.starts_with("\xff\xd8"))
        return decodeJpeg(bytes, image) ? std::optional(std::move(image)) : std::nullopt;
    return decodePvr(std::string(bytes));
}

std::optional<Image> Image::load(std::string_view file)
{
    std::optional<std::string> bytes = files().read(file);
    return bytes ? decode(*bytes) : std::nullopt;
}

bool Image::isOpaque() const
{
    size_t at = 0;  // of a byte that holds alpha, in these bits
    int alpha = 0;
    switch (format) {
        case PixelFormat::rgba8888:
            at = 3, alpha = 255;
            break;
        case PixelFormat::grayAlpha88:
            at = 1, alpha = 255;
            break;
        case PixelFormat::rgba4444:
            alpha = 15;
            break;
        case PixelFormat::rgba5551:
            alpha = 1;
            break;
        default:
            return !pixels.empty();
    }
    const size_t pixel = size_t(bytesPerPixel(format));
    while (at < pixels.size() && (pixels[at] & alpha) == alpha) at += pixel;
    return !pixels.empty() && at >= pixels.size();
}

void Image::multiplyByAlpha()
{
    auto* bytes = reinterpret_cast<uint8_t*>(pixels.data());
    if (format == PixelFormat::rgba8888)
        for (uint8_t* p = bytes; p < bytes + pixels.size(); p += 4)
            for (int i = 0; i < 3; ++i) p[i] = uint8_t(p[i] * (p[3] + 1) >> 8);
    if (format == PixelFormat::grayAlpha88)
        for (uint8_t* p = bytes; p < bytes + pixels.size(); p += 2) p[0] = uint8_t(p[0] * (p[1] + 1) >> 8);
    if (format == PixelFormat::rgba4444)  // little-endian: blue and alpha, then red and green
        for (uint8_t* p = bytes; p < bytes + pixels.size(); p += 2) {
            const int alpha = p[0] & 15;
            auto part = [&](int value) { return (value & 15) * alpha / 15; };
            p[1] = uint8_t(part(p[1] >> 4) << 4 | part(p[1]));
            p[0] = uint8_t(part(p[0] >> 4) << 4 | alpha);
        }
    if (format == PixelFormat::rgba5551)
        for (uint8_t* p = bytes; p < bytes + pixels.size(); p += 2)
            if (!(p[0] & 1)) p[0] = p[1] = 0;
}

// In place: new memory takes longer than all the rest. What a colour loses is spread over its neighbours: plain rounding makes
// stripes of other hues out of every soft glow.
void Image::pack()
{
    if (format != PixelFormat::rgba8888 && format != PixelFormat::rgb888) return;
    static constexpr uint8_t kLift[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};  // before rounding
    const size_t pixel = size_t(bytesPerPixel(format));
    const bool alpha = !isOpaque();
    auto* to = reinterpret_cast<uint8_t*>(pixels.data());
    const uint8_t* from = to;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, from += pixel) {
            const auto part = [lift = kLift[y % 4][x % 4]](int value, int bits) {
                return (value - (value >> bits) + (lift >> (bits - 4))) >> (8 - bits);
            };
            const int value = alpha ? part(from[0], 4) << 12 | part(from[1], 4) << 8 | part(from[2], 4) << 4 | part(from[3], 4)
                                    : part(from[0], 5) << 11 | part(from[1], 6) << 5 | part(from[2], 5);
            *to++ = uint8_t(value), *to++ = uint8_t(value >> 8);
        }
    format = alpha ? PixelFormat::rgba4444 : PixelFormat::rgb565;
    pixels.resize(size_t(width) * size_t(height) * 2);
}

}  // namespace engine
