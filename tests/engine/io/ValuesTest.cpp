// JSON, property lists and saved settings: what odd values read as, and what survives.
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/PropertyList.h"
#include "engine/io/UserDefaults.h"

#include <gmock/gmock.h>
#include <filesystem>

using namespace engine;
using testing::ElementsAre;

TEST(Json, ReadsNumbersGivenAsTextAndKeepsAll64Bits)
{
    struct Case {
        const char* json;
        int64_t integer;
        double number;
        const char* text;
    };
    for (const Case& c : {Case{"42", 42, 42, "42"},
                          {"\"42\"", 42, 42, "42"},
                          {"\xef\xbb\xbf 42", 42, 42, "42"},
                          {"\"12ab\"", 12, 12, "12ab"},
                          {"\"\"", 0, 0, ""},
                          {"9007199254740993", 9007199254740993, 9007199254740992, "9007199254740993"},
                          {"1.5", 1, 1.5, "1.5"},
                          {"-2e3", -2000, -2000, "-2e3"},
                          {"1e300", 0, 1e300, "1e300"},
                          {"true", 1, 1, "true"},
                          {"null", 0, 0, ""},
                          {"[1]", 0, 0, ""},
                          {"\"nanny\"", 0, 0, "nanny"}}) {
        auto value = Json::parse(c.json);
        ASSERT_TRUE(value) << c.json;
        EXPECT_EQ(value->integer(), c.integer) << c.json;
        EXPECT_EQ(value->number(), c.number) << c.json;
        EXPECT_EQ(value->text(), c.text) << c.json;
    }
}

TEST(Json, RefusesWhatIsNoJson)
{
    for (std::string text :
         {std::string(), std::string("{\"a\":"), std::string("[1] x"), std::string("<html>"), std::string(200000, '[')})
        EXPECT_FALSE(Json::parse(text)) << text.substr(0, 20);
}

TEST(Json, WritesWhatItReadsInOrder)
{
    std::string text = R"({"z":"忍者 \"x\"\n","a":[1,2.50,{}],"":null,"b":true})";
    auto value = Json::parse(text);
    ASSERT_TRUE(value);
    EXPECT_EQ(value->write(), R"({"z":"忍者 \"x\"\u000a","a":[1,2.50,{}],"":null,"b":true})");
    EXPECT_EQ(Json::parse(value->write(true))->write(), value->write());
    value->set("z", 5);
    value->set("new", 0.5);
    EXPECT_EQ(value->write(), R"({"z":5,"a":[1,2.50,{}],"":null,"b":true,"new":0.5})");
    EXPECT_TRUE(value->has(""));
    EXPECT_FALSE((*value)["a"]["x"]["y"].has("z"));
    EXPECT_EQ((*value)["a"].at(7).integer(-1), -1);
}

TEST(PropertyList, ReadsNestedValues)
{
    auto list = PropertyList::parse(R"(<?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
        <plist version="1.0"><dict>
            <key>frame</key><string>{{2,3},{-4.5,60}}</string>
            <key>lost</key><key>rotated</key><true/>
            <key>server</key><dict><key>109</key><array><string>127.0.0.1</string><string>忍者</string></array></dict>
            <key>empty</key><string></string><key>count</key><integer>7</integer>
        </dict></plist>)");
    ASSERT_TRUE(list);
    EXPECT_THAT((*list)["frame"].numbers(), ElementsAre(2, 3, -4.5, 60));
    EXPECT_TRUE((*list)["rotated"].flag());
    EXPECT_EQ((*list)["server"]["109"].items().at(1).text(), "忍者");
    EXPECT_EQ((*list)["count"].integer(), 7);
    EXPECT_TRUE(list->has("empty"));
    EXPECT_FALSE(list->has("lost"));
    EXPECT_EQ((*list)["none"]["deeper"].text(), "");
    for (const char* bad : {"", "<plist>", "<plist/>", "no xml", "<plist>\xe5"}) EXPECT_FALSE(PropertyList::parse(bad)) << bad;
}

TEST(PropertyList, RefusesWhatNestsTooDeepForTheStack)
{
    const auto nested = [](int levels, const std::string& one) {
        std::string text;
        for (int i = 0; i < levels; ++i) text += one;
        return text;
    };
    EXPECT_TRUE(PropertyList::parse(nested(100, "<array>") + nested(100, "</array>")));
    // An end that stands in a comment, or that the parser takes for a part of a broken character, ends nothing.
    for (const char* one : {"<a>", "<a><!--</a>-->", "<a>\xf0</a>"})
        EXPECT_FALSE(PropertyList::parse(nested(100'000, one))) << one;
    for (const char* last : {"<!-- -->", "text", "<![CDATA[x]]>", "<!x>", "<?xml?>"})  // whatever comes where it is too deep
        for (int levels = 100; levels < 400; ++levels)
            EXPECT_FALSE(PropertyList::parse(nested(levels, "<a>") + last)) << levels << last;
}

TEST(UserDefaults, KeepsAnyKeyAndWritesOnFlush)
{
    std::string folder = testing::TempDir() + "defaults" + std::to_string(getpid()) + "/";
    files().setPlaces("", folder);
    UserDefaults& saved = userDefaults();
    EXPECT_EQ(saved.text("name", "none"), "none");
    saved.set("", "empty key");
    saved.set("忍者 \"1\"", 7);
    saved.set("sound", true);
    saved.set("gone", 1);
    saved.remove("gone");
    EXPECT_FALSE(files().exists(folder + ".defaults.json"));
    saved.flush();
    EXPECT_EQ(Json::parse(*files().read(folder + ".defaults.json"))->write(),
              R"({"":"empty key","sound":true,"忍者 \"1\"":7})");
    EXPECT_EQ(saved.integer("忍者 \"1\""), 7);
    EXPECT_TRUE(saved.flag("sound"));
    std::filesystem::remove_all(folder);
}
