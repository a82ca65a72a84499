#include "core/text/ShieldWord.h"

#include "engine/io/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace zav;

namespace {
ShieldWord listOf(const std::string& words)
{
    const auto folder = std::filesystem::temp_directory_path() / ("words" + std::to_string(getpid()));
    engine::writeFile(folder / "Config/list.conf", words);
    engine::files().setPlaces(folder, folder / "writable/");
    engine::files().forget();
    ShieldWord list;
    list.readWord("list.conf");
    std::filesystem::remove_all(folder);
    return list;
}
}  // namespace

TEST(ShieldWord, RefusesAndMasks)
{
    const struct {
        const char *words, *text, *masked;
        bool refused;
    } cases[] = {
        {"ab", "xa b", "x***", true},  // blanks do not hide a word
        {"ab", "xAb", "xAb", false},
        {"bad\r\n\r\nba", "baba", "******", true},
        {"坏蛋", "你是坏 蛋吗", "你是***吗", true},
        {"ab", "   ", "***", true},
        {"*\na*", "xa*", "x***", true},  // masking comes to an end
        {"", "anything", "anything", false},
    };
    for (const auto& c : cases) {
        const ShieldWord list = listOf(c.words);
        EXPECT_EQ(list.isTheShield(c.text), c.refused) << c.text;
        EXPECT_EQ(list.translationShield(c.text), c.masked) << c.text;
    }
    EXPECT_TRUE(listOf("*").isTheShield("na*me"));
    EXPECT_EQ(listOf("坏\nbad").getIndex("a bad 坏"), 6);  // the first of the list, not of the text
    EXPECT_EQ(listOf("坏\nbad").getLength("a bad 坏"), 3);
    EXPECT_EQ(listOf("ab").getIndex("none"), 0);
}
