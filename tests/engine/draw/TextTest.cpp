#include "engine/draw/Text.h"

#include "Drawing.h"

using namespace engine;

TEST(TextTest, ReadsUtf8)
{
    EXPECT_EQ(fromUtf8("aé木😀"), U"aé木😀");
    EXPECT_EQ(fromUtf8("木\xe6\x9c"), U"木\uFFFD") << "cut off";
    EXPECT_EQ(fromUtf8("\xffz\x80\xe6z"), U"\uFFFDz\uFFFD\uFFFDz");
}

TEST(TextTest, BreaksBetweenWordsAndBesideChineseCharacters)
{
    const struct {
        std::u32string text;
        float most;
        std::vector<std::u32string> lines;
    } cases[] = {
        {U"one two three", 0, {U"one two three"}},
        {U"one two three", 7, {U"one two", U"three"}},
        {U"one two three", 9, {U"one two", U"three"}},
        {U" x ", 0, {U" x "}},  // another label may go on from here
        {U"one\n\ntwo\n", 0, {U"one", U"", U"two", U""}},
        {U"immeasurable", 5, {U"immea", U"surab", U"le"}},
        {U"an immeasurable", 5, {U"an", U"immea", U"surab", U"le"}},
        {U"获得经验", 3, {U"获得经", U"验"}},
        {U"获得经验，升级", 4, {U"获得经", U"验，升级"}},  // no line begins with a comma
        {U"获得Exp和银币", 4, {U"获得", U"Exp和", U"银币"}},
        {U"升级（二）", 3, {U"升级", U"（二）"}},
        {U"", 5, {U""}},
        {U"木", 0.5f, {U"木"}},  // never an empty line for ever
    };
    for (const auto& c : cases) {
        std::vector<std::u32string> lines;
        for (const TextLine& line : breakLines(c.text, std::vector<float>(c.text.size(), 1), c.most)) {
            lines.push_back(c.text.substr(line.begin, line.end - line.begin));
            EXPECT_EQ(line.width, float(lines.back().size()));
        }
        EXPECT_EQ(lines, c.lines);
    }
}

namespace {

class LabelTest : public Drawing {
protected:
    // The rectangle of the design area in which anything is seen.
    Rect ink()
    {
        const Image picture = frame();
        int left = picture.width, right = 0, top = picture.height, bottom = 0;
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                const size_t at = size_t(y * picture.width + x) * 4;
                if (!picture.pixels[at] && !picture.pixels[at + 1] && !picture.pixels[at + 2]) continue;
                left = std::min(left, x), right = std::max(right, x + 1), top = std::min(top, y),
                bottom = std::max(bottom, y + 1);
            }
        return Rect(left / 2.f, 320 - bottom / 2.f, (right - left) / 2.f, (bottom - top) / 2.f);
    }
};

}  // namespace

TEST_F(LabelTest, IsMeasuredAtOnceAndDrawnWithinItsSize)
{
    Label* label = scene->add(make<Label>("枫林村口", 10), {100, 100});
    EXPECT_EQ(label->size().width, 40);
    const float line = label->size().height;
    EXPECT_GE(line, 10);
    const Rect seen = ink(), place = label->bounds();
    EXPECT_TRUE(seen.left() >= place.left() && seen.right() <= place.right() && seen.top() <= place.top() &&
                seen.bottom() >= place.bottom());
    EXPECT_GT(seen.size.width, 36);

    label->setText("枫林村口枫林村口");
    EXPECT_EQ(label->size().width, 80);
    label->setBox({45, 0});
    EXPECT_EQ(label->size(), (Size{45, 2 * line}));
    label->setBox({});
    label->setFontSize(20);
    EXPECT_EQ(label->size().width, 160);
    label->setFontSize(10'000);  // takes a gigabyte for a glyph
    EXPECT_LT(label->size().height, 400);
}

TEST_F(LabelTest, IsWrittenInTheChineseFontThatThePhoneNames)
{
    setenv("ANDROID_ROOT", folder.c_str(), 1);
    writeFile(folder + "/etc/fonts.xml", R"(<familyset><family lang="zh-Hans"><font>Absent.ttf</font>
        <font weight="100">Own.ttc</font><font weight="400" index="1">
            Own.ttc
            <axis/></font></family></familyset>)");
    std::filesystem::create_directory(folder + "/fonts");
    std::filesystem::create_symlink("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", folder + "/fonts/Own.ttc");
    EXPECT_EQ(make<Label>("i我l", 50)->size().width, 110) << "its second face has letters of one width";

    std::filesystem::create_symlink("/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf", folder + "/fonts/Other.ttf");
    takeFaults();
    make<Label>("ღ🏽", 50);  // the second is the skin of an emoji
    EXPECT_EQ(takeFaults(), std::vector<std::string>()) << "what players write may be in any of the phone's fonts";
}

TEST_F(LabelTest, StandsWhereItsAlignmentSays)
{
    Label* label = scene->add(make<Label>("木", 10), {100, 100});
    label->setBox({100, 60});
    EXPECT_EQ(label->size(), (Size{100, 60}));
    const struct {
        Align align;
        VAlign vertical;
        Point middle;
    } cases[] = {{Align::left, VAlign::top, {55, 124}},
                 {Align::center, VAlign::center, {100, 100}},
                 {Align::right, VAlign::bottom, {145, 76}}};
    for (const auto& c : cases) {
        label->setAlign(c.align, c.vertical);
        EXPECT_LT(distance(ink().center(), c.middle), 2);
    }
}

TEST_F(LabelTest, ShadowAndOutlineSurroundTheText)
{
    Label* label = scene->add(make<Label>("木", 20), {100, 100});
    const Rect plain = ink();
    label->setShadow({3, -3}, kRed);
    EXPECT_EQ(ink(), Rect(plain.left(), plain.bottom() - 3, plain.size.width + 3, plain.size.height + 3));
    label->setShadow({}, kBlack, 0);
    label->setOutline(2, kRed);
    const Rect wide = ink();
    EXPECT_NEAR(wide.size.width, plain.size.width + 4, 1);
    EXPECT_NEAR(wide.size.height, plain.size.height + 4, 1);
}

TEST_F(LabelTest, KeepsItsCharactersWhenThousandsOfOthersWereDrawn)
{
    scene->add(make<Label>("枫林村口", 50), {100, 100});
    const std::string before = frame().pixels;
    std::string text;
    for (int i = 0; i < 3000; ++i)  // from U+4E00 on: more than the shared textures hold
        text += char(0xe4 + (0x4e00 + i) / 0x5000), text += char(0x80 | ((0x4e00 + i) >> 6 & 63)),
            text += char(0x80 | (i & 63));
    make<Label>(text, 50);
    EXPECT_TRUE(frame().pixels == before);
    scene->removeAll();
    scene->add(make<Label>("枫林村口", 50), {100, 100});
    EXPECT_TRUE(frame().pixels == before);
}

TEST_F(LabelTest, ABitmapFontPlacesItsPictures)
{
    std::string pixels;
    while (pixels.size() < 20 * 20 * 4) pixels += "\x83\x83\x83\xff";
    ASSERT_TRUE((Image{20, 20, PixelFormat::rgba8888, pixels}).savePng(folder + "/package/Fonts/f.png"));
    writeFile(folder + "/package/Fonts/f.fnt",
              "info face=\"f\" size=20\r\ncommon lineHeight=30 base=24\r\npage id=1 file=\"f.png\"\r\nchars count=2\r\n"
              "char id=49   x=0 y=0 width=10 height=20 xoffset=2 yoffset=4 xadvance=14 page=1\r\n"
              "char id=50   x=0 y=0 width=10 height=20 xoffset=0 yoffset=0 xadvance=10 page=1\r\n"
              "page id=2 file=\"g.png\"\r\n"
              "char id=24525 x=0 y=0 width=1 height=1 xoffset=0 yoffset=0 xadvance=1 page=2\r\n"
              "kerning first=49 second=50 amount=-2\r\n");
    auto* label = scene->add(make<BitmapLabel>("1", "Fonts/f.fnt"), {100, 100});
    EXPECT_EQ(label->size(), (Size{7, 15}));
    while (Errand::isAnyUnderWay()) continue;
    EXPECT_EQ(ink(), Rect(97.5f, 95.5f, 5, 10));
    EXPECT_EQ(pixel(100, 100), "848284") << "in 16 bits";
    openContext();
    director().restoreGraphics();
    EXPECT_EQ(pixel(100, 100), "848284");
    label->setText("12");
    EXPECT_EQ(label->size(), (Size{11, 15}));
    EXPECT_EQ(make<BitmapLabel>("12", "Fonts/f.fnt", 10.f)->size(), (Size{10, 30}));

    label->setText("忍");  // not on its first page: the installed font stands in, within the line
    EXPECT_GT(ink().size.width, 8);
    EXPECT_GE(ink().bottom(), label->bounds().bottom());
    EXPECT_LE(ink().top(), label->bounds().top());
    label->setFont("Fonts/missing.fnt");
    EXPECT_EQ(label->size().height, 0);
}

TEST_F(LabelTest, CaptionsFollowAnUpdateOfTheirBitmapFont)
{
    // The letters stand side by side, each as wide as the sheet is high.
    const auto write = [this](const std::string& letters, int side) {
        Image image{side * int(letters.size()), side, PixelFormat::rgba8888, {}};
        std::string font = "common lineHeight=" + std::to_string(side) + "\npage id=0 file=\"new.png\"\n";
        for (int y = 0; y < side; ++y)
            for (const char c : letters)
                for (int x = 0; x < side; ++x) image.pixels += c == 'r' ? "\xff\0\0\xff"s : "\0\0\xff\xff"s;
        for (size_t i = 0; i < letters.size(); ++i) {
            const std::string width = std::to_string(side);
            font += "char id=" + std::to_string(letters[i]) + " x=" + std::to_string(int(i) * side) + " y=0 width=" + width +
                    " height=" + width + " xoffset=0 yoffset=0 xadvance=" + width + "\n";
        }
        ASSERT_TRUE(image.savePng(folder + "/package/Fonts/new.png"));
        writeFile(folder + "/package/Fonts/new.fnt", font);
    };
    write("rb", 20);
    auto* label = scene->add(make<BitmapLabel>("r", "Fonts/new.fnt"), {100, 100});
    while (Errand::isAnyUnderWay()) continue;
    write("br", 22);
    reloadBitmapFont("Fonts/new.fnt");
    while (Errand::isAnyUnderWay()) continue;
    EXPECT_EQ(pixel(100, 100), "ff0000") << "the first picture was out of date before it was shown";
    write("rb", 24);
    reloadBitmapFont("Fonts/new.fnt");
    EXPECT_EQ(pixel(100, 100), "ff0000") << "not a frame without it";
    while (Errand::isAnyUnderWay()) continue;
    frame();
    EXPECT_EQ(label->size(), (Size{12, 12}));
    openContext();
    director().restoreGraphics();
    EXPECT_EQ(pixel(100, 100), "ff0000");
}
