// The package of the practice world: everything in it can be read by the game.
#include "../engine/draw/Drawing.h"
#include "Net/BlowFish.h"
#include "core/config/Xml.h"
#include "core/text/Language.h"

namespace {
using namespace engine;

class Package : public Drawing {
protected:
    Package()
    {
        files().setPlaces(std::filesystem::canonical("/proc/self/exe").parent_path() / "assets", folder);
        files().forget();
    }
    static std::vector<std::string> entries(std::string_view ending)
    {
        std::vector<std::string> names = files().packageEntries();
        std::erase_if(names, [&](const std::string& name) { return !name.ends_with(ending); });
        return names;
    }
};

TEST_F(Package, EveryPictureAndTextureCanBeRead)
{
    EXPECT_GT(entries(".png").size(), 20u);
    for (const char* kind : {".png", ".jpg", ".pvr.ccz"}) {
        for (const std::string& name : entries(kind)) EXPECT_TRUE(Image::load(name)) << name;
    }
}

TEST_F(Package, EverySheetHoldsItsFramesInsideItsTexture)
{
    for (const std::string& sheet : entries(".plist")) {
        if (!PropertyList::read(sheet)->has("frames")) continue;  // settings
        ASSERT_TRUE(frames().addSheet(sheet)) << sheet;
    }
    for (const std::string& name : frames().names()) {
        const Ref<SpriteFrame> frame = frames().find(name);
        const Rect rect = frame->rect();
        EXPECT_GT(rect.size.width, 0) << name;
        EXPECT_LE(rect.origin.x + rect.size.width, float(frame->texture()->width())) << name;
        EXPECT_LE(rect.origin.y + rect.size.height, float(frame->texture()->height())) << name;
    }
    // Standing and running figures have their feet on one line
    const Ref<SpriteFrame> stands = frames().find("hero1_proidle_1.png"), runs = frames().find("hero1_run_1.png");
    ASSERT_TRUE(stands && runs);
    EXPECT_EQ(stands->size(), runs->size());
}

TEST_F(Package, BitmapFontsHaveTheCharactersOfTheTables)
{
    for (const std::string& font : entries(".fnt")) {
        if (font == "Fonts/rush_digit.fnt" || font == "Fonts/copyNumFont.fnt") continue;  // digits alone
        const BitmapLabel known("确定", font), twice("确定确定", font);
        EXPECT_GT(known.size().width, 15) << font;
        EXPECT_NEAR(twice.size().width, 2 * known.size().width, 2) << font;
    }
}
// What a table's attribute of this name asks for: a file between these two parts, unless it is a frame of a sheet.
const std::map<std::string, std::pair<std::string, std::string>> kNamedByTables = {
    {"icon", {"Icon/", ".png"}},           {"iconname", {"Icon/", ".png"}},         {"headicon", {"Icon/", ".png"}},
    {"effecticon", {"Icon/", ".png"}},     {"modelhead", {"Icon/", ".png"}},        {"modelbody", {"Icon/", ".png"}},
    {"callpic", {"Icon/", ".jpg"}},        {"modelresource", {"s_src/", ".plist"}}, {"fightresource", {"s_src/", ".plist"}},
    {"npcresource", {"s_src/", ".plist"}}, {"filetype", {"Map/", "_01.pvr.ccz"}},   {"music", {"Sound/", ".m4a"}},
    {"attacksound", {"Sound/", ".m4a"}},   {"hitsound", {"Sound/", ".m4a"}},        {"focusresourceid", {"Icon/", ".png"}},
    {"loading_music", {"Sound/", ".m4a"}},
};

void expectArt(const std::string& table, zav::XmlRow row)
{
    for (const auto& [attribute, place] : kNamedByTables) {
        if (table == "Config/helper.dat" && attribute == "iconname") continue;  // words on the icon
        for (const std::string& name : std::vector<std::string>(row[attribute.c_str()])) {
            const bool isThere = files().exists(place.first + name + place.second) || frames().find(name + ".png");
            EXPECT_TRUE(isThere) << table << ": " << attribute << "=\"" << name << "\"";
        }
    }
    for (zav::XmlRow child : row) expectArt(table, child);
}

TEST_F(Package, TablesNameArtThatIsThere)
{
    for (const std::string& sheet : entries(".plist")) {
        if (sheet.starts_with("UI/")) frames().addSheet(sheet);
    }
    for (const std::string& table : entries(".dat")) {
        if (!table.starts_with("Config/")) continue;
        const auto file = zav::XmlFile::open(table);
        ASSERT_TRUE(file) << table;
        expectArt(table, file->root());
    }
}

TEST_F(Package, EveryLayoutCanBeBuiltAndHasItsTexts)
{
    ASSERT_TRUE(zav::Language::loadConfig());
    setLayoutTexts([](auto, std::string_view key) { return zav::Language::layoutText(std::string(key)); });
    for (const char* kind : {"json", "ExportJson"}) {
        for (const std::string& name : entries(kind)) {
            const Ref<Widget> page = buildLayout(name);
            ASSERT_TRUE(page) << name;
            EXPECT_GT(page->size().width, 0) << name;
            for (const std::string& line : takeLog()) EXPECT_FALSE(line.starts_with("Unkown id")) << name << ": " << line;
        }
    }
}

TEST_F(Package, IsNotMadeOfAWorldThatDefinesSomethingTwice)
{
    namespace fs = std::filesystem;
    struct Case {
        std::string one, other, text, complaint;  // no complaint: it is made
    };
    const Case cases[] = {
        {"Config/language/a.xml", "Config/language/b.xml", "<texts>\n<text id='7'/></texts>",
         "b.xml:2: text 7 stands at .*a.xml:2"},
        {"Config/item.xml", "Config/npc.xml", "<all><rows><row id='7'/>\n<row id='7'/></rows></all>",
         "npc.xml:2: row 7 .*npc.xml:1"},
        {"Config/item.xml", "Config/npc.xml", "<all><a><row id='7'/></a><a><row id='7'/></a></all>", ""},
        {"Config/item.xml", "Config/npc.xml", "<all><!-- ids repeat --><row id='7'/><row id='7'/></all>", ""},
        {"art/UI/a.png.txt", "art/UI/b.png.txt", "dot*2 4x4 disc red", "txt:1: frame dot_2 stands at .*txt:1"},
        {"art/Icon/a.txt", "art/Icon/b.txt", "dot 4x4 disc red", "txt:1: Icon/dot.png stands at .*txt:1"},
    };
    const fs::path built = fs::canonical("/proc/self/exe").parent_path(), world = fs::path(folder) / "twice";
    for (const Case& c : cases) {
        fs::remove_all(world);
        for (const std::string& name : {c.one, c.other}) writeFile(world / "source" / name, c.text);
        writeFile(world / "source/art/icons.txt", "");
        fs::copy_file(built / "assets/deployment.plist", world / "source/deployment.plist");
        const std::string command =
            "cd '" + world.string() + "' && '" + built.string() + "/world' source ./made source >said 2>&1";
        EXPECT_EQ(std::system(command.c_str()) == 0, c.complaint.empty()) << c.text;
        EXPECT_THAT(files().read((world / "said").string()).value(), testing::ContainsRegex(c.complaint + ".*"));
    }
}

TEST_F(Package, IsEncipheredAgainForAnotherKey)
{
    const std::filesystem::path built = std::filesystem::canonical("/proc/self/exe").parent_path(), world = folder;
    writeFile(world / "source/Config/item.xml", "<items/>");
    writeFile(world / "source/art/icons.txt", "");
    const auto tableFor = [&](const std::string& key) {
        writeFile(world / "source/deployment.plist",
                  "<plist><dict><key>config_key</key><string>" + key + "</string></dict></plist>");
        const std::string command = "cd '" + world.string() + "' && '" + built.string() + "/world' source ./made source";
        EXPECT_EQ(std::system(command.c_str()), 0);
        return files().read((world / "made/Config/item.dat").string()).value();
    };
    const std::string before = tableFor("one"), after = tableFor("two");
    EXPECT_EQ(zav::utils::BlowFish("one").decipher(before), zav::utils::BlowFish("two").decipher(after));
}
}  // namespace
