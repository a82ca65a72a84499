#include "Drawing.h"

using namespace engine;

namespace {

const std::string kR = "\xff\0\0\xff"s, kG = "\0\xff\0\xff"s, kB = "\0\0\xff\xff"s, kW = "\xff\xff\xff\xff";

class SpriteTest : public Drawing {
protected:
    // 20 x 20 points: red, green above blue, white.
    const Ref<Texture> colors = texture(40, 40, {kR, kG, kB, kW});
    // What is seen in the four quarters of a place of 20 x 20 points around (100, 100), as letters.
    std::string quarters()
    {
        std::string seen;
        for (Point at : {Point{95, 105}, {105, 105}, {95, 95}, {105, 95}}) {
            const std::string color = pixel(at.x, at.y);
            seen += color == "ff0000" ? 'R' : color == "00ff00" ? 'G' : color == "0000ff" ? 'B' : color == "ffffff" ? 'W' : '.';
        }
        return seen;
    }
};

}  // namespace

TEST_F(SpriteTest, ShowsItsFrameTheRightWayRound)
{
    Sprite* sprite = scene->add(make<Sprite>(colors), {100, 100});
    EXPECT_EQ(sprite->size(), (Size{20, 20}));
    EXPECT_EQ(quarters(), "RGBW");
    sprite->setFlipX(true);
    EXPECT_EQ(quarters(), "GRWB");
    sprite->setFlipX(false);
    sprite->setRotation(90);  // clockwise
    EXPECT_EQ(quarters(), "BRWG");
    sprite->setRotation(0);

    // In the sheet this frame lies turned clockwise: it is shown turned back.
    sprite->setFrame(make<SpriteFrame>(colors, Rect(0, 0, 40, 40), true, Point{}, Size{20, 20}));
    EXPECT_EQ(quarters(), "GWRB");
    // Trimmed: only the right half is left of it.
    sprite->setFrame(make<SpriteFrame>(colors, Rect(20, 0, 20, 40), false, Point{5, 0}, Size{20, 20}));
    EXPECT_EQ(quarters(), ".G.W");
    sprite->setFlipX(true);
    EXPECT_EQ(quarters(), "G.W.");
    sprite->setFlipX(false);
    sprite->setFile("missing.png");
    EXPECT_EQ(quarters(), "....");
}

TEST_F(SpriteTest, TintAndOpacityColourItButRestUnderAShader)
{
    scene->add(make<ColorLayer>(kBlue));
    Sprite* sprite = scene->add(make<Sprite>(texture(40, 40, {kW})), {100, 100});
    sprite->setColor({255, 0, 0});
    EXPECT_EQ(pixel(100, 100), "ff0000");
    sprite->setOpacity(128);
    EXPECT_EQ(pixel(100, 100), "80007f");
    sprite->setBlend(Blend::add);
    EXPECT_EQ(pixel(100, 100), "8000ff");
    sprite->setBlend(Blend::normal);
    sprite->setShader(grayShader());
    EXPECT_EQ(pixel(100, 100), "ffffff");
    sprite->setTexture(texture(40, 40, {kG}));
    EXPECT_EQ(pixel(100, 100), "969696");
}

TEST_F(SpriteTest, WhatLiesUnderAnOpaqueOneThatFillsTheScreenIsNotDrawn)
{
    struct Watched : Node {
        void draw(Renderer&) override { isDrawn = true; }
        bool isDrawn = false;
    };
    struct Case {
        std::string name;
        std::function<void(Node& window, Sprite& picture)> change;
        bool isUnderDrawn = true;
    };
    const Ref<Texture> opaque = texture(960, 640, {kR}), holed = texture(960, 640, {kR, kR, kR, "\0\0\0\0"s});
    const Case cases[] = {
        {"it stands", [](Node&, Sprite&) {}, false},
        {"it is larger", [](Node&, Sprite& picture) { picture.setScale(2); }, false},
        {"it slides", [](Node& window, Sprite&) { window.setPosition(1, 0); }},
        {"its window fades", [](Node& window, Sprite&) { window.setPassesOpacity(true), window.setOpacity(254); }},
        {"its window is not shown", [](Node& window, Sprite&) { window.setVisible(false); }},
        {"its window is clipped", [](Node& window, Sprite&) { window.setClip(Rect(0, 0, 480, 319)); }},
        {"it turns", [](Node&, Sprite& picture) { picture.setRotation(1); }},
        {"it is added to what lies there", [](Node&, Sprite& picture) { picture.setBlend(Blend::add); }},
        {"a part is transparent", [&](Node&, Sprite& picture) { picture.setTexture(holed); }},
        {"an update has made a part transparent",
         [&](Node&, Sprite& picture) {
             picture.frame()->become(*make<SpriteFrame>(holed));
             frame();  // which notices it
         }},
    };
    for (const Case& one : cases) {
        scene->removeAll();
        Watched *under = scene->add(make<Watched>()), *parent = scene->add(make<Watched>()),
                *over = scene->add(make<Watched>());
        Sprite* picture = parent->add(make<Sprite>(opaque), director().center());
        Watched *behind = parent->add(make<Watched>(), -1), *child = picture->add(make<Watched>());
        one.change(*parent, *picture);
        frame();
        EXPECT_EQ(under->isDrawn, one.isUnderDrawn) << one.name;
        if (!parent->isVisible()) continue;
        EXPECT_EQ(parent->isDrawn, one.isUnderDrawn) << one.name;
        EXPECT_EQ(behind->isDrawn, one.isUnderDrawn) << one.name;
        EXPECT_TRUE(child->isDrawn && over->isDrawn) << one.name;
    }
}

TEST_F(SpriteTest, AShaderKeepsTheValueItWasQueuedWith)
{
    auto fade = make<Shader>("uniform float u_r; void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * u_r; }");
    struct Fading : Sprite {
        Fading(Ref<Texture> texture, Ref<Shader> shader, float value) : Sprite(texture), own(shader), value(value)
        {
            setShader(shader);
        }
        void draw(Renderer& renderer) override
        {
            own->setUniform("u_r", {value});
            Sprite::draw(renderer);
        }
        Ref<Shader> own;
        float value;
    };
    scene->add(make<Fading>(colors, fade, 1.f), {100, 100});
    scene->add(make<Fading>(colors, fade, 0.2f), {200, 100});
    EXPECT_EQ(pixel(95, 105), "ff0000");
    EXPECT_EQ(pixel(195, 105), "330000");
}

TEST_F(SpriteTest, ANineSliceKeepsItsCorners)
{
    // 30 x 30 points: corners white, the rest red.
    Image image{60, 60, PixelFormat::rgba8888, {}};
    for (int y = 0; y < 60; ++y)
        for (int x = 0; x < 60; ++x) image.pixels += (x / 20 == 1 || y / 20 == 1) ? kR : kW;
    NineSlice* panel = scene->add(make<NineSlice>(make<SpriteFrame>(make<Texture>(image)), Size{100, 60}), {100, 100});
    auto seen = [&] { return pixel(58, 122) + " " + pixel(66, 122) + " " + pixel(134, 78) + " " + pixel(142, 78); };
    EXPECT_EQ(seen(), "ffffff ff0000 ff0000 ffffff");
    EXPECT_EQ(pixel(100, 100), "ff0000");
    panel->setSize({10, 60});  // no room for both caps: each takes half
    EXPECT_EQ(pixel(97, 122) + pixel(103, 122), "ffffffffffff");
    EXPECT_EQ(pixel(92, 122), "000000");

    // Its upper third keeps its height, the rest stretches; the rectangle counts from the top.
    scene->removeAll();
    Image roof{60, 60, PixelFormat::rgba8888, {}};
    for (int i = 0; i < 60 * 60; ++i) roof.pixels += i < 60 * 20 ? kW : kR;
    scene->add(make<NineSlice>(make<SpriteFrame>(make<Texture>(roof)), Size{30, 90}, Rect(0, 10, 30, 20)), {100, 100});
    EXPECT_EQ(pixel(100, 138) + pixel(100, 131), "ffffffff0000");
}

TEST_F(SpriteTest, ClipsWithinTheClipAroundIt)
{
    Node* outer = scene->add(make<Node>(), {50, 50});
    outer->setClip(Rect{0, 0, 50, 50});
    Node* inner = outer->add(make<Node>(), {25, 25});
    inner->setClip(Rect{0, 0, 100, 10});
    inner->add(make<ColorLayer>(kRed));
    scene->add(make<Sprite>(colors), {200, 100});
    EXPECT_EQ(pixel(80, 80) + pixel(98, 84), "ff0000ff0000");
    EXPECT_EQ(pixel(80, 86) + pixel(102, 80) + pixel(70, 80), "000000000000000000");
    EXPECT_EQ(pixel(195, 105), "ff0000") << "the clip ends with its node";
}

TEST_F(SpriteTest, OneTextureIsOneDrawCall)
{
    for (int i = 0; i < 20'000; ++i)
        scene->add(make<Sprite>(make<SpriteFrame>(colors, Rect(0, 0, 20, 20), false, Point{}, Size{10, 10})),
                   {float(i % 480), 10});
    frame();
    EXPECT_EQ(renderer().drawCalls(), 2);  // 16,384 quads fit into one
    scene->removeAll();
    scene->add(make<Sprite>(colors));
    scene->add(make<Sprite>(texture(2, 2, {kR})));
    scene->add(make<Sprite>(colors));
    frame();
    EXPECT_EQ(renderer().drawCalls(), 3);
    for (const Point outOfSight : {Point{-9, 9}, {9, -9}, {489, 9}, {9, 329}}) {
        scene->children()[1]->setPosition(outOfSight);
        frame();
        EXPECT_EQ(renderer().drawCalls(), 1);
    }
}

TEST_F(SpriteTest, AFrameOfAnotherShapeShowsTheWholeDesignAreaBetweenBars)
{
    director().setFrameSize({1200, 640});
    scene->add(make<ColorLayer>(kRed, 255, Size{2000, 2000}), {-500, -500});
    const Image picture = frame();
    auto column = [&](int x) { return hex(picture.pixels.substr(size_t(300 * 1200 + x) * 4, 3)); };
    EXPECT_EQ(column(119) + column(120) + column(1079) + column(1080), "000000ff0000ff0000000000");
}

TEST_F(SpriteTest, MasksAPicture)
{
    scene->add(make<ColorLayer>(kGreen));
    auto picture = make<Sprite>(colors);
    picture->setAnchor({0, 0});
    const std::string clear = "\0\0\0\0"s;
    for (const int stretched : {1, 2}) {
        auto mask = make<Sprite>(texture(40 / stretched, 40 / stretched, {kW, clear, clear, kW}));
        mask->setScale(float(stretched));
        auto* masked = scene->add(maskedSprite(picture, mask), {100, 100});
        EXPECT_EQ(pixel(91, 109) + pixel(109, 109) + pixel(91, 91) + pixel(109, 91), "ff000000ff0000ff00ffffff");
        masked->removeSelf();
    }
}

TEST_F(SpriteTest, EverythingComesBackAfterTheDrawingContextWasLost)
{
    ASSERT_TRUE((Image{2, 2, PixelFormat::rgb888, std::string(12, '\x80')}).savePng(folder + "/package/gray.png"));
    scene->add(make<Sprite>("gray.png"), {20, 20})->setScale(10);
    textures().forget("gray.png");  // the sprite still shows it
    scene->add(make<Label>("枫林村 Lv.25", 12), {200, 100});
    scene->add(maskedSprite(make<Sprite>(colors), make<Sprite>(colors)), {300, 100})->setShader(grayShader());
    const std::string before = frame().pixels;
    openContext();
    director().restoreGraphics();
    EXPECT_TRUE(frame().pixels == before);
}

TEST_F(SpriteTest, WhatIsMadeOffTheScreenAppearsOnIt)
{
    ASSERT_TRUE((Image{2, 2, PixelFormat::rgb888, std::string(12, '\x80')}).savePng(folder + "/package/gray.png"));
    const auto build = [&](const char* text) {
        scene->removeAll();
        textures().forget("gray.png");
        scene->add(make<Sprite>("gray.png"), {20, 20})->setScale(10);
        scene->add(maskedSprite(make<Sprite>("gray.png"), make<Sprite>(texture(40, 40, {kW}))), {300, 100})->setScale(10);
        scene->add(make<Label>(text, 12), {200, 100});
    };
    build("枫林村");
    const std::string onScreen = frame().pixels;
    {
        const desktop::OffTheScreen away;
        build("枫林村");
    }
    EXPECT_TRUE(frame().pixels == onScreen);

    {
        const desktop::OffTheScreen away;
        build("茶花镇");  // new characters for a sheet that is in graphics memory already
    }
    const std::string made = frame().pixels;
    openContext();
    director().restoreGraphics();
    EXPECT_TRUE(frame().pixels == made) << "nothing was missing";
}

TEST_F(SpriteTest, ReadsSheetsAndForgetsTheirFrames)
{
    ASSERT_TRUE((Image{4, 4, PixelFormat::rgb888, std::string(48, '\x80')}).savePng(folder + "/package/UI/a.png"));
    const auto sheet = [&](const std::string& name, const std::string& frame) {
        writeFile(folder + "/package/UI/" + name + ".plist",
                  "<plist><dict><key>frames</key><dict><key>" + frame +
                      "</key><dict><key>frame</key><string>{{0,2},{4,2}}</string><key>offset</key><string>{2,-4}</string>"
                      "<key>rotated</key><true/><key>sourceSize</key><string>{10,12}</string></dict></dict><key>metadata</key>"
                      "<dict><key>textureFileName</key><string>a.png</string></dict></dict></plist>");
        return frames().addSheet("UI/" + name + ".plist");
    };
    ASSERT_TRUE(sheet("one", "same.png") && sheet("two", "same.png"));
    const Ref<SpriteFrame> frame = frames().find("same.png");
    ASSERT_TRUE(frame);
    EXPECT_EQ(frame->rect(), Rect(0, 2, 4, 2));
    EXPECT_EQ(frame->size(), (Size{5, 6}));
    EXPECT_EQ(frame->place(), Rect(2.5f, 0.5f, 2, 1));

    frames().removeSheet("UI/two.plist");
    EXPECT_EQ(frames().find("same.png"), frame) << "the first sheet brought it";
    ASSERT_TRUE(frames().addSheet("UI/two.plist"));
    frames().reloadSheets({"UI/one.plist"});
    EXPECT_EQ(frames().find("same.png"), frame);
    frames().removeSheet("UI/one.plist");
    EXPECT_TRUE(frames().find("same.png")) << "the other sheet has it too";
    frames().removeSheet("UI/two.plist");
    EXPECT_FALSE(frames().find("same.png"));
    EXPECT_TRUE(frames().addSheet("UI/one.plist") && frames().find("same.png"));
    EXPECT_FALSE(frames().addSheet("UI/three.plist"));
}

TEST_F(SpriteTest, ReadsTheSheetsOfOlderAndNewerPackers)
{
    ASSERT_TRUE((Image{8, 8, PixelFormat::rgb888, std::string(192, '\x80')}).savePng(folder + "/package/UI/packed.png"));
    writeFile(folder + "/package/UI/packed.plist", R"(<plist><dict><key>frames</key><dict>
        <key>old.png</key><dict><key>x</key><integer>1</integer><key>y</key><integer>2</integer>
            <key>width</key><integer>4</integer><key>height</key><integer>6</integer><key>offsetX</key><real>0</real>
            <key>offsetY</key><real>-1</real><key>originalWidth</key><integer>4</integer>
            <key>originalHeight</key><integer>8</integer></dict>
        <key>new.png</key><dict><key>aliases</key><array><string>twin.png</string><string>own.png</string></array>
            <key>spriteOffset</key><string>{0,-1}</string><key>spriteSize</key><string>{4,6}</string>
            <key>spriteSourceSize</key><string>{4,8}</string><key>textureRect</key><string>{{1,2},{6,4}}</string>
            <key>textureRotated</key><true/></dict>
        <key>own.png</key><dict><key>frame</key><string>{{0,0},{2,2}}</string>
            <key>textureRect</key><string>{{0,0},{2,2}}</string></dict>
        </dict></dict></plist>)");
    ASSERT_TRUE(frames().addSheet("UI/packed.plist"));
    for (const char* name : {"old.png", "new.png", "twin.png"}) {
        const Ref<SpriteFrame> frame = frames().find(name);
        ASSERT_TRUE(frame) << name;
        EXPECT_EQ(frame->rect(), Rect(1, 2, 4, 6)) << name;
        EXPECT_EQ(frame->place(), Rect(0, 0, 2, 3)) << name;
    }
    EXPECT_EQ(frames().find("own.png")->rect(), Rect(0, 0, 2, 2)) << "it needs no other's";
    frames().removeSheet("UI/packed.plist");
}

TEST_F(SpriteTest, ASheetThatChangesWhileAWorkerReadsItIsReadAgain)
{
    const auto write = [this](int side) {
        const std::string size = "{" + std::to_string(side) + "," + std::to_string(side) + "}";
        ASSERT_TRUE((Image{side, side, PixelFormat::rgb888, std::string(size_t(3 * side * side), 'x')})
                        .savePng(folder + "/package/UI/new.png"));
        writeFile(folder + "/package/UI/new.plist",
                  "<plist><dict><key>frames</key><dict><key>new.png</key><dict><key>frame</key>"
                  "<string>{{0,0}," +
                      size + "}</string></dict></dict></dict></plist>");
    };
    write(2);
    bool isThere = false;
    frames().addSheetLater(scene.get(), "UI/new.plist", [&] { isThere = true; });
    while (Errand::isAnyUnderWay()) continue;
    write(6);
    frames().reloadSheets({"UI/new.plist"});
    director().step(0);
    ASSERT_TRUE(isThere);
    const Ref<SpriteFrame> frame = frames().find("new.png");
    EXPECT_EQ(frame->rect().size, (Size{6, 6}));
    EXPECT_EQ(frame->texture()->width(), 6);
}

// The drawing context may be lost long after the update: then every texture is read again.
TEST_F(SpriteTest, WhatIsShownFollowsAnUpdateToItsNewPlace)
{
    // Squares side by side: a letter is a frame and its colour.
    const auto write = [this](const std::string& sheet, const std::string& squares) {
        Image image{4 * int(squares.size()), 4, PixelFormat::rgba8888, {}};
        std::string row, entries;
        for (const char c : squares) {
            entries += "<key>"s + c + "</key><dict><key>frame</key><string>{{" + std::to_string(row.size() / 4) +
                       ",0},{4,4}}</string></dict>";
            for (int i = 0; i < 4; ++i) row += c == 'R' ? kR : c == 'G' ? kG : kB;
        }
        for (int y = 0; y < 4; ++y) image.pixels += row;
        ASSERT_TRUE(image.savePng(folder + "/package/UI/" + sheet + ".png"));
        writeFile(folder + "/package/UI/" + sheet + ".plist",
                  "<plist><dict><key>frames</key><dict>" + entries + "</dict></dict></plist>");
    };
    const auto seen = [this] { return pixel(100, 100) + " " + pixel(200, 100) + " " + pixel(300, 100); };
    write("first", "RG");
    write("second", "B");
    ASSERT_TRUE(frames().addSheet("UI/first.plist") && frames().addSheet("UI/second.plist"));
    scene->add(make<Sprite>(frames().find("R")), {100, 100});
    scene->add(make<Sprite>(frames().find("G")), {200, 100});
    scene->add(make<Sprite>(frames().find("B")), {300, 100});
    const std::string before = seen();
    EXPECT_EQ(before, "ff0000 00ff00 0000ff");
    frames().find("R")->texture()->setSmooth(false);

    write("first", "BR");
    write("second", "G");
    frames().reloadSheets({"UI/none.plist", "UI/first.plist", "UI/second.plist"});
    EXPECT_EQ(seen(), before);
    EXPECT_FALSE(frames().find("R")->texture()->isSmooth());
    openContext();
    director().restoreGraphics();
    EXPECT_EQ(seen(), before);
    for (const char* sheet : {"UI/first.plist", "UI/second.plist"}) frames().removeSheet(sheet);
}

TEST_F(SpriteTest, LoadsWithHalfTheMemoryWhenAsked)
{
    struct Case {
        const char *file, *pixel, *shown;
    };
    textures().packAll(true, {"stretched"});
    for (const auto& [file, pixel, shown] :
         {Case{"glass.png", "\xee\x83\x11\xee", "ee7711"}, Case{"wall.png", "\xff\x83\x11\xff", "ff8210"},
          Case{"stretched.png", "\xff\x83\x11\xff", "ff8311"}}) {
        ASSERT_TRUE((Image{1, 1, PixelFormat::rgba8888, pixel}).savePng(folder + "/package/" + file));
        scene->add(make<Sprite>(file), {100, 100})->setScale(20);
        EXPECT_EQ(this->pixel(100, 100), shown) << file;
    }
    textures().packAll(false);
}

TEST_F(SpriteTest, LoadsLaterOnAWorkerThread)
{
    const Image gray{2, 2, PixelFormat::rgb888, std::string(12, '\x80')};
    std::vector<Ref<Texture>> got;
    auto gone = std::make_unique<Owner>();
    for (const std::string file : {"a.png", "b.png"}) {
        ASSERT_TRUE(gray.savePng(folder + "/package/" + file));
        textures().loadLater(gone.get(), file, [&](auto) { FAIL() << "its owner is gone"; });
    }
    gone.reset();
    const auto take = [&](Ref<Texture> texture) { got.push_back(texture); };
    textures().loadLater(scene.get(), "a.png", take);
    EXPECT_TRUE(got.empty());
    while (Errand::isAnyUnderWay()) continue;
    director().step(0);
    ASSERT_EQ(got.size(), 1);
    EXPECT_TRUE(got[0] && got[0] == textures().find("a.png"));
    EXPECT_FALSE(textures().find("b.png")) << "nobody wants it any more";

    textures().loadLater(scene.get(), "a.png", take);
    textures().loadLater(scene.get(), "missing.png", take);
    EXPECT_EQ(got, (std::vector<Ref<Texture>>{got[0], got[0], nullptr})) << "there is nothing to wait for";
}

TEST_F(SpriteTest, WorkersUnpackThreeAtATime)
{
    std::string got;
    for (const std::string name : {"1", "2", "3", "4", "5"}) {
        const int side = name == "1" ? 1000 : 1;  // the first takes longest
        ASSERT_TRUE((Image{side, side, PixelFormat::rgb888, std::string(size_t(3 * side * side), 'x')})
                        .savePng(folder + "/package/" + name + ".png"));
        textures().loadLater(scene.get(), name + ".png", [&got, name](auto) { got += name; });
    }
    for (const char* soFar : {"123", "12345"}) {
        while (Errand::isAnyUnderWay()) continue;
        director().step(0);
        EXPECT_EQ(got, soFar);
    }
}
