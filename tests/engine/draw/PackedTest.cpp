#include "engine/draw/Packed.h"

#include <lzma.h>

#include "Drawing.h"

using namespace engine;

namespace {

std::string lzma(const std::string& data)  // five bytes of properties, then the stream
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, 1);
    const lzma_filter filters[] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
    std::string packed(data.size() + 1000, '\0');
    auto* out = reinterpret_cast<uint8_t*>(packed.data());
    size_t size = 5;
    EXPECT_EQ(lzma_properties_encode(&filters[0], out), LZMA_OK);
    EXPECT_EQ(lzma_raw_buffer_encode(filters, nullptr, reinterpret_cast<const uint8_t*>(data.data()), data.size(), out, &size,
                                     packed.size()),
              LZMA_OK);
    packed.resize(size);
    return packed;
}

std::string zav(uint32_t width, uint32_t height, int depth, uint32_t type, const std::string& pixels)
{
    return u32(width) + u32(height) + char(depth) + u32(type) + u32(uint32_t(pixels.size())) + lzma(pixels);
}

std::string pvrZav(const std::string& pvr) { return u32(uint32_t(pvr.size())) + lzma(pvr); }

class PackedTest : public Drawing {
protected:
    void put(const std::string& name, const std::string& bytes)
    {
        ASSERT_TRUE(writeFile(folder + "/package/" + name, bytes));
        files().forget();
    }
    // Its first pixels: a texture's colours, each picture in this test being of one colour.
    std::string load(const std::string& name)
    {
        Ref<Texture> texture = textures().load(name);
        textures().forget(name);
        if (!texture) return "none";
        scene->removeAll();
        scene->add(make<Sprite>(texture), {10, 10})->setScale(10);
        return pixel(10, 10);
    }
    const std::string red = pvr2(0x12, 1, 1, "\xff\0\0\xff"s), green = pvr2(0x12, 1, 1, "\0\xff\0\xff"s);
};

}  // namespace

TEST_F(PackedTest, ReadsPackedPictures)
{
    const std::string pixel = "\xc8\x64\x32\x7f";  // 200, 100, 50, 127
    const struct {
        const char* what;
        std::string bytes, expected;
    } cases[] = {
        {"with alpha, multiplied by it", zav(1, 1, 8, 6, pixel), "6432197f"},
        {"without alpha, unchanged", zav(1, 1, 8, 2, "\xc8\x64\x32"), "c86432"},
        {"four bits a channel", zav(1, 1, 4, 6, "\x4f\x12"), "112244ff"},
        {"fewer pixels than it says", zav(2, 1, 8, 6, pixel), "none"},
        {"one byte a pixel", zav(2, 2, 8, 4, pixel), "none"},
        {"a size beyond all memory", zav(0xffffffff, 0xffffffff, 8, 6, pixel), "none"},
        {"cut off", zav(1, 1, 8, 6, pixel).substr(0, 21), "none"},
        {"damaged", zav(1, 1, 8, 6, pixel).replace(17, 1, "\xff"), "none"},
    };
    for (const auto& c : cases) {
        put("a.zav", c.bytes);
        std::optional<Image> image = readPackedImage("a.zav");
        EXPECT_EQ(image ? hex(image->pixels) : "none", c.expected) << c.what;
    }
    EXPECT_FALSE(readPackedImage("missing.zav"));

    std::string large;  // unpacked piece by piece
    for (uint32_t i = 0; i < 600 * 600; ++i) large += u32(i * i).substr(0, 3);
    put("a.zav", zav(600, 600, 8, 2, large));
    EXPECT_TRUE(readPackedImage("a.zav")->pixels == large);
}

TEST_F(PackedTest, PackedTwinsStandInForMissingAndDamagedFiles)
{
    put("UI/logo.zav", zav(1, 1, 8, 6, "\0\0\xff\xff"s));
    EXPECT_EQ(load("UI/logo.png"), "0000ff");
    EXPECT_EQ(load("UI/logo.PNG"), "0000ff");
    EXPECT_EQ(load("UI/other.png"), "none");

    put("Map/a.png", "not a picture");
    put("Map/a.zav", zav(1, 1, 8, 6, "\0\0\xff\xff"s));
    EXPECT_EQ(load("Map/a.png"), "none") << "a file that is there counts, whatever it holds";

    put("Map/b.pvr.zav", pvrZav(green));
    EXPECT_EQ(load("Map/b.pvr.ccz"), "00ff00");
    put("Map/b.pvr.ccz", "CCZ!damaged, and long enough for a header");
    EXPECT_EQ(load("Map/b.pvr.ccz"), "00ff00");
    ASSERT_EQ(CompressPvrToCCZFile(red + std::string(200, '\0'), folder + "/package/Map/b.pvr.ccz"), 1);
    EXPECT_EQ(load("Map/b.pvr.ccz"), "ff0000");

    Image blue{1, 1, PixelFormat::rgb888, "\0\0\xff"s};
    ASSERT_TRUE(blue.savePng(folder + "/package/Map/c.png"));
    files().forget();
    EXPECT_EQ(load("Map/c.pvr.ccz"), "0000ff");
}

TEST_F(PackedTest, ConvertsPackedFilesIntoTheirUsualForms)
{
    put("a.zav", zav(1, 1, 8, 6, "\xc8\x64\x32\x7f"));
    EXPECT_EQ(zavToFile("a.zav", folder + "/a.png", false), 1);
    EXPECT_EQ(hex(Image::load(folder + "/a.png")->pixels), "6432197f");

    const std::string texture = pvr2(0x12, 8, 8, std::string(256, '\x80'));
    put("b.pvr.zav", pvrZav(texture));
    EXPECT_EQ(zavToFile("b.pvr.zav", folder + "/b.pvr.ccz", true), 1);
    const std::string ccz = files().read(folder + "/b.pvr.ccz").value();
    EXPECT_EQ(ccz.substr(0, 16), "CCZ!\0\0\0\1\0\0\0\0\0\0\x1\x34"s);
    EXPECT_EQ(Image::decode(ccz)->width, 8);

    // Nothing is written when something goes wrong: a half file would win over the package.
    put("short.zav", "short");
    put("damaged.pvr.zav", pvrZav(texture).replace(4, 1, "\xff"));
    put("dense.pvr.zav", pvrZav("no zlib stream makes this shorter"));
    EXPECT_EQ(zavToFile("short.zav", folder + "/x", false), 1);
    EXPECT_EQ(zavToFile("damaged.pvr.zav", folder + "/x", true), 1);
    EXPECT_EQ(zavToFile("dense.pvr.zav", folder + "/x", true), 1);
    EXPECT_EQ(zavToFile("missing.pvr.zav", folder + "/x", true), -1);
    EXPECT_EQ(CompressPvrToCCZFile("dense", folder + "/x"), -1);
    EXPECT_FALSE(std::filesystem::exists(folder + "/x"));
}
