#include "engine/draw/Image.h"

#include <cstdio>

#include <jpeglib.h>

#include "Pixels.h"
#include "engine/draw/Pvr.h"
#include "engine/io/Files.h"

using namespace engine;

TEST(ImageTest, ReadsUncompressedPvrTextures)
{
    const std::string pixel = "\xc8\x64\x32\x7f";  // 200, 100, 50, half opaque
    const struct {
        const char* what;
        std::string bytes, expected;
    } cases[] = {
        {"2: 8888", pvr2(0x8012, 1, 1, pixel), "6432197f"},
        {"2: 4444", pvr2(0x10, 1, 1, "\x07\xf8"), "0773"},
        {"2: 5551", pvr2(0x11, 2, 1, "\xfe\xff\xff\xff"), "0000ffff"},
        {"2: 565", pvr2(0x13, 1, 1, "\x12\x34"), "1234"},
        {"3: 8888", pvr3("rgba", "\x8\x8\x8\x8", 0, 1, 1, pixel), "6432197f"},
        {"3: 8888, multiplied already", pvr3("rgba", "\x8\x8\x8\x8", 2, 1, 1, pixel), "c864327f"},
        {"3: 888", pvr3({"rgb\0", 4}, {"\x8\x8\x8\0", 4}, 0, 1, 1, "abc"), "616263"},
        {"smaller pictures after the first", pvr2(0x13, 1, 1, "\x12\x34more"), "1234"},
        {"compressed pixels", pvr2(0x19, 1, 1, pixel), "none"},
        {"cut off", pvr2(0x12, 2, 1, pixel), "none"},
        {"no size", pvr2(0x12, 0, 1, pixel), "none"},
        {"a size beyond all memory", pvr2(0x12, -1, -1, pixel), "none"},
        {"further data beyond the end", pvr3("rgba", "\x8\x8\x8\x8", 0, 1, 1, "").replace(48, 4, "\xff\xff\xff\xff"), "none"},
        {"something else", std::string(100, 'x'), "none"},
        {"nothing", "", "none"},
    };
    for (const auto& c : cases) {
        std::optional<Image> image = Image::decode(c.bytes);
        EXPECT_EQ(image ? hex(image->pixels) : "none", c.expected) << c.what;
    }
}

TEST(ImageTest, ASavedPictureComesBackAsItWas)
{
    const std::string file = testing::TempDir() + "saved" + std::to_string(getpid()) + ".png";
    const Image image{2, 1, PixelFormat::rgba8888, std::string("\x64\x32\x19\x7f\0\0\0\0", 8)};
    ASSERT_TRUE(image.savePng(file));
    const std::string bytes = files().read(file).value();
    std::remove(file.c_str());
    EXPECT_EQ(hex(Image::decode(bytes)->pixels), "6432197f00000000");
    // A picture of anybody else's: the same file without the mark. Its colours are multiplied on reading.
    EXPECT_EQ(hex(Image::decode(std::string(bytes).erase(33, 28))->pixels), "32190c7f00000000");
    EXPECT_FALSE(Image::decode(bytes.substr(0, bytes.size() - 20)));
}

TEST(ImageTest, APngOf16BitsIsAsBrightAsItsNumbersSay)
{
    using namespace std::literals;
    const std::string_view gray =
        "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\x01\0\0\0\x01\x10\0\0\0\0j\xeeG\x16\0\0\0\vIDATx\xda"
        "chh\0\0\x01\x83\x01\x01\x8b\x91U\xf2\0\0\0\0IEND\xae\x42`\x82"sv;  // one pixel: 0x8080
    EXPECT_EQ(hex(Image::decode(gray).value().pixels), "808080");
}

TEST(ImageTest, APictureHasAtMostTheAreaOfTheLargestSheet)
{
    const struct {
        uint32_t width, height;
        bool isPossible;
    } cases[] = {{4096, 4096, true}, {16384, 1024, true}, {4096, 4097, false}, {16384, 16384, false},
                 {~0u, ~0u, false},  {0, 5, false},       {5, 0, false}};
    for (const auto& c : cases) EXPECT_EQ(isPictureSize(c.width, c.height), c.isPossible) << c.width << " x " << c.height;
}

TEST(ImageTest, ASoftSurfaceKeepsItsShadeWithFewColours)
{
    for (const int shade : {0, 100, 103, 200, 255}) {
        Image image{4, 4, PixelFormat::rgb888, std::string(3 * 16, char(shade))};
        image.pack();
        int sum = 0;
        for (size_t i = 1; i < image.pixels.size(); i += 2) sum += (image.pixels[i] & 0xf8) * 255 / 0xf8;  // red
        EXPECT_NEAR(sum / 16, shade, 1);
    }
}

static std::string jpegPicture(bool progressive)  // 8 x 8, grey
{
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* packed = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &packed, &size);
    jpeg.image_width = jpeg.image_height = 8;
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    jpeg_set_defaults(&jpeg);
    if (progressive) jpeg_simple_progression(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    std::string row(8 * 3, '\x80');
    for (int y = 0; y < 8; ++y)
        if (auto* line = reinterpret_cast<unsigned char*>(row.data())) jpeg_write_scanlines(&jpeg, &line, 1);
    jpeg_finish_compress(&jpeg);
    const std::string bytes(reinterpret_cast<char*>(packed), size);
    jpeg_destroy_compress(&jpeg);
    free(packed);
    return bytes;
}

TEST(ImageTest, ReadsJpegsAndRefusesDamagedOnes)
{
    const std::string bytes = jpegPicture(false);
    std::optional<Image> image = Image::decode(bytes);
    ASSERT_TRUE(image);
    EXPECT_EQ(image->width, 8);
    EXPECT_EQ(hex(image->pixels.substr(0, 3)), "808080");
    EXPECT_FALSE(Image::decode(bytes.substr(0, 40)));

    std::string scans = jpegPicture(true);
    EXPECT_TRUE(Image::decode(scans));
    const std::string last = scans.substr(scans.rfind("\xff\xda"), scans.size() - 2 - scans.rfind("\xff\xda"));
    for (int i = 0; i < 200; ++i) scans.insert(scans.size() - 2, last);
    EXPECT_FALSE(Image::decode(scans)) << "a scan takes a moment, whatever it holds";
}
