/*
 * Turns painted cairo surfaces into the bytes of picture files. Pixels copies a surface into
 * 32-bit words, with alpha in the top byte and the colours multiplied by it, and writePicture
 * passes them to encode, which chooses the format by the end of the file's name. The formats
 * stack: pvr puts a header before plain pixels, while ccz and lzma pack whatever bytes they are
 * given. A whole file is built in memory before it is written.
 */
#include <cstdio>

#include <jpeglib.h>  // wants cstdio before it
#include <lzma.h>
#include <png.h>
#include <zlib.h>

#include <cstring>

#include "tools/art/Files.h"
#include "tools/shared/Bytes.h"

namespace tools {

Pixels::Pixels(const Brush& brush)
    : Pixels(cairo_image_surface_get_width(brush.surface()), cairo_image_surface_get_height(brush.surface()))
{
    // Cairo may hold drawing back, so without the flush the memory read below could lack the last
    // strokes.
    cairo_surface_flush(brush.surface());
    const int stride = cairo_image_surface_get_stride(brush.surface());
    for (int y = 0; y < height; ++y) {
        // Row by row, because cairo's stride can be wider than four bytes a pixel.
        memcpy(row(y), cairo_image_surface_get_data(brush.surface()) + ptrdiff_t(y) * stride, size_t(width) * 4);
    }
}

// Nothing clips the rectangle, so it has to lie inside the picture.
Pixels Pixels::cut(int x, int y, int w, int h) const
{
    Pixels part(w, h);
    for (int i = 0; i < h; ++i) memcpy(part.row(i), row(y + i) + x, size_t(w) * 4);
    return part;
}

namespace {
void put(std::string& to, uint32_t value, int bytes = 4)  // little-endian
{
    for (int i = 0; i < bytes; ++i) to += char(value >> (8 * i));
}

// Red, green, blue, alpha; the colours divided by alpha again unless they should stay as they are.
std::string rgba(const Pixels& pixels, bool multiplied)
{
    std::string bytes(pixels.data.size() * 4, '\0');
    auto* to = reinterpret_cast<uint8_t*>(bytes.data());
    for (const uint32_t pixel : pixels.data) {
        const uint32_t alpha = pixel >> 24;
        // Alpha 0 would divide by zero, and at 255 the division changes nothing.
        const bool isPlain = multiplied || alpha == 255 || alpha == 0;  // most are
        for (const int shift : {16, 8, 0}) {
            // With alpha 128 a stored 64 becomes (64 * 255 + 64) / 128 = 128; half of alpha is
            // added to round. The limit of 255 catches a colour greater than its alpha.
            const uint32_t value = pixel >> shift & 255;
            *to++ = uint8_t(isPlain ? value : std::min(255u, (value * 255 + alpha / 2) / alpha));
        }
        *to++ = uint8_t(alpha);
    }
    return bytes;
}

std::string png(const Pixels& pixels)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(pixels.width), image.height = png_uint_32(pixels.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    const std::string colors = rgba(pixels, false);
    // An upper bound; the write below puts the true size into it, and the string is cut to that.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, colors.data(), 0, nullptr))
        throw std::runtime_error(image.message);
    bytes.resize(size);
    return bytes;
}

std::string jpg(const Pixels& pixels)
{
    jpeg_compress_struct packer;
    jpeg_error_mgr errors;
    packer.err = jpeg_std_error(&errors);
    jpeg_create_compress(&packer);
    // Given a null buffer, libjpeg allocates the memory itself and leaves it to the caller, hence
    // the free at the end.
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&packer, &bytes, &size);
    packer.image_width = JDIMENSION(pixels.width), packer.image_height = JDIMENSION(pixels.height);
    // The fourth byte is skipped, so alpha is lost; the colours stay multiplied, as if the picture
    // lay on black. The colour space has to be set before jpeg_set_defaults, which reads it.
    packer.input_components = 4, packer.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&packer);
    jpeg_set_quality(&packer, 90, TRUE);
    jpeg_start_compress(&packer, TRUE);
    std::string colors = rgba(pixels, true);
    while (packer.next_scanline < packer.image_height) {
        JSAMPROW row = reinterpret_cast<JSAMPROW>(colors.data()) + size_t(packer.next_scanline) * packer.image_width * 4;
        jpeg_write_scanlines(&packer, &row, 1);
    }
    jpeg_finish_compress(&packer);
    std::string result(reinterpret_cast<char*>(bytes), size);
    jpeg_destroy_compress(&packer);
    free(bytes);
    return result;
}

std::string pvr(const Pixels& pixels)  // version 3, 8 bits a channel
{
    std::string bytes = "PVR\3";
    put(bytes, 2);  // colours are multiplied by alpha
    bytes += "rgba\10\10\10\10";
    for (const uint32_t field : {0u, 0u, uint32_t(pixels.height), uint32_t(pixels.width), 1u, 1u, 1u, 1u, 0u})
        put(bytes, field);
    return bytes + rgba(pixels, true);
}

std::string ccz(const std::string& data)
{
    uLongf size = compressBound(data.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()), data.size(), 1);
    packed.resize(size);
    // The length is given because the text holds zeros and would end at the first. The size after
    // it has its high byte first, unlike in put.
    std::string bytes("CCZ!\0\0\0\1\0\0\0\0", 12);
    for (const int shift : {24, 16, 8, 0}) bytes += char(data.size() >> shift);
    return bytes + packed;
}

std::string lzma(const std::string& data)  // five bytes of properties, then the bare stream
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, 1);
    const lzma_filter filters[] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
    std::string bytes(data.size() + data.size() / 8 + 1000, '\0');
    auto* out = reinterpret_cast<uint8_t*>(bytes.data());
    // The properties fill the first five bytes; the raw encoder goes on from here and moves size
    // to the end of what it wrote.
    size_t size = 5;
    if (lzma_properties_encode(&filters[0], out) != LZMA_OK ||
        lzma_raw_buffer_encode(filters, nullptr, reinterpret_cast<const uint8_t*>(data.data()), data.size(), out, &size,
                               bytes.size()) != LZMA_OK) {
        throw std::runtime_error("LZMA cannot pack this");
    }
    bytes.resize(size);
    return bytes;
}

std::string encode(const std::string& name, const Pixels& pixels)
{
    std::string head;
    if (name.ends_with(".pvr.ccz")) return ccz(pvr(pixels));
    // Has to come before the plain .zav, which such a name ends with too.
    if (name.ends_with(".pvr.zav")) {
        const std::string data = pvr(pixels);
        put(head, uint32_t(data.size()));
        return head + lzma(data);
    }
    if (name.ends_with(".zav")) {
        const std::string data = rgba(pixels, false);
        put(head, uint32_t(pixels.width)), put(head, uint32_t(pixels.height));
        put(head, 8, 1), put(head, 6);  // bits a channel; with alpha
        put(head, uint32_t(data.size()));
        return head + lzma(data);
    }
    if (name.ends_with(".pvr")) return pvr(pixels);
    if (name.ends_with(".jpg")) return jpg(pixels);
    if (name.ends_with(".png")) return png(pixels);
    throw std::runtime_error(name + ": no such kind of picture");
}
}  // namespace

void writePicture(const std::filesystem::path& file, const Pixels& pixels)
{
    writeBytes(file, encode(file.filename().string(), pixels));
}

}  // namespace tools
