#include "core/text/Util.h"

#include "core/text/Language.h"

#include <gmock/gmock.h>

using namespace zav;
using testing::ElementsAre;

TEST(Util, CountsAndCutsWholeCharacters)
{
    EXPECT_EQ(Util::getStringLength("a忍b"), 3u);
    EXPECT_EQ(Util::getStringLength("枫林\xE5\xBF"), 3u);  // cut off: one more
    EXPECT_EQ(Util::getCharLength("忍者"), 3);
    const struct {
        const char *text, *cut;
        int characters;
        bool dots;
    } cases[] = {
        {"abcdef", "abc", 3, false}, {"abcdef", "abc...", 3, true}, {"枫林忍者村", "枫林", 2, false},
        {"枫林", "枫林", 3, true},   {"枫林村", "枫林村", 3, true}, {"木\xE5\xBF", "木\xE5\xBF", 2, true},
    };
    for (const auto& c : cases) EXPECT_EQ(Util::splitStringByLength(c.text, c.characters, c.dots), c.cut);
}

TEST(Util, SplitsAndTrims)
{
    EXPECT_THAT(strSplit("a,,b;", ",;"), ElementsAre("a", "b"));
    EXPECT_THAT(Util::getSubstrString("x/ny/nz", "/n"), ElementsAre("x", "y", "z"));
    EXPECT_THAT(Util::getSubstrString("x/n", "/n"), ElementsAre("x", ""));
    EXPECT_EQ(trim("  a b  "), "a b");
    EXPECT_EQ(LTrim("  a b  ") + RTrim("  c d  "), "a b    c d");
    EXPECT_EQ(LTrim("   ") + RTrim("  "), "     ");
    EXPECT_EQ(trim("   "), "   ");
    EXPECT_EQ(getFrameName("hero_run:5"), "hero_run");
    EXPECT_EQ(getFrameName(""), "");
}

TEST(Util, WritesTimesAndNumbersShort)
{
    EXPECT_EQ(Util::getCountdownTimeStr(3725, true), "01:02:05");
    EXPECT_EQ(Util::getCountdownTimeStr(3725, false), "02:05");
    EXPECT_EQ(Util::getActureTimeStr(3725, true), "01:02");
    EXPECT_EQ(Util::getActureTimeStr(3725, false), "02");
    EXPECT_EQ(Util::getTimeOfDay(86'400), "24:00:00");
    EXPECT_EQ(Util::getTimeOfDay(2 * 86'400 + 1), text(2540, 2));
    EXPECT_EQ(Util::monetarySimplification(9999), "9999");
    EXPECT_EQ(Util::monetarySimplification(123'456), "12" + text(1173));
    EXPECT_EQ(Util::monetarySimplification(100'000'000), "1" + text(1172));
    EXPECT_EQ(Util::toRGB({0x12, 0x34, 0x56}), 0x123456);
    EXPECT_EQ(Util::RGBToHX("1193046"), (engine::Color{0x12, 0x34, 0x56}));
}
