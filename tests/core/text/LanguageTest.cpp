#include "core/text/Language.h"

#include "../config/TableFiles.h"
#include "core/config/Table.h"

using namespace zav;

TEST(FormatText, PrintsItsArgumentsWhateverTheTextSays)
{
    struct Case {
        std::string printed, expected;
    };
    const uint64_t large = 18'000'000'000'000'000'000u;
    for (const Case& c : std::vector<Case>{
             {formatText("第%d层，共%s层", 3, "九"), "第3层，共九层"},
             {formatText("%d %llu %s", large, large, -5), "18000000000000000000 18000000000000000000 -5"},
             {formatText("%s、%d", std::string("小明"), "小红"), "小明、小红"},
             {formatText("提升%d%%", 20), "提升20%"},
             {formatText("%s和%s和%n", 1), "1和%s和%n"},
             {formatText("还剩50%", 1), "还剩50%"},
             {formatText("%02d:%02d|%-4d|%4s|%+d", 7, 65, 3, "ab", 8), "07:65|3   |  ab|+8"},
             {formatText("%.1f %.2f %f %d", 2.25, 3, 0.5, 1.5), "2.2 3.00 0.500000 1.5"},
             {formatText("%.4s%05d", "中文", -12), "中-0012"},
             {formatText("%999999999999d", 1), std::string(63, ' ').append("1")},
             {formatText("%", 1), "%"},
             {formatText("%s", static_cast<const char*>(nullptr)), ""},
         })
        EXPECT_EQ(c.printed, c.expected);
}

TEST(Language, FindsTextsByNumberAndByKey)
{
    TableFiles files;
    files.write("Config/language.dat",
                R"(<texts><t id="1020">旧</t><t id="1020">确定</t><t id="x">零</t><t id="9006">先攻%d</t></texts>)");
    files.write("Config/studioLanguage.dat", R"(<texts><t cn="背包">行囊</t><t cn="空"/><t>无</t></texts>)");
    Language::loadConfig();

    EXPECT_STREQ(Language::getLanguageById(5), "unkown");
    EXPECT_STREQ(Language::getLanguageById(1020), "确定");
    EXPECT_STREQ(Language::getLanguageById(0), "零");
    EXPECT_EQ(text(9006, 12), "先攻12");
    EXPECT_EQ(getLanguageById("背包"), "行囊");
    EXPECT_EQ(getLanguageById("空"), "空");
    engine::takeLog();
    EXPECT_EQ(getLanguageById(""), "");
    EXPECT_TRUE(engine::takeLog().empty());
    EXPECT_EQ(getLanguageById("没有"), "没有");
    EXPECT_THAT(engine::takeLog(), testing::Contains("Unkown id 没有"));
}

TEST(Language, KeepsOldTextsReadableAfterAnUpdateAndWithoutAFile)
{
    TableFiles files;
    files.write("Config/language.dat", R"(<texts><t id="1">一</t><t id="2">二</t></texts>)");
    files.write("Config/studioLanguage.dat", R"(<texts><t cn="a">甲</t></texts>)");
    Language::loadConfig();
    const char* old = Language::getLanguageById(1);

    files.write("Config/language.dat", R"(<texts><t id="1">壹</t></texts>)");
    files.remove("Config/studioLanguage.dat");
    Language::loadConfig();
    EXPECT_STREQ(old, "一");
    EXPECT_STREQ(Language::getLanguageById(1), "壹");
    EXPECT_STREQ(Language::getLanguageById(2), "unkown");
    EXPECT_EQ(getLanguageById("a"), "甲");

    files.remove("Config/language.dat");
    files.write("Config/studioLanguage.dat", R"(<texts><t cn="a">乙</t></texts>)");
    Language::loadConfig();
    EXPECT_STREQ(Language::getLanguageById(1), "壹");
    EXPECT_EQ(getLanguageById("a"), "甲");
    freeRetiredTables();
}
