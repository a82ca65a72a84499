// Labels, typed text and character helpers of the widget kit.
#include "Components/pictures/ShaderSprite.h"
#include "Components/texts/ColorLabel.h"
#include "Components/texts/CursorTextField.h"
#include "Components/texts/ShaderLabelFX.h"
#include "Components/texts/UITextFieldTTF.h"
#include "core/text/WideText.h"
#include "tests/TestClient.h"

using namespace engine;
using namespace zav;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(ColorLabel, GivesEachBracketItsColour)
{
    TestClient client;
    const ColorLabel::Colors one{kRed}, two{kRed, kGreen};
    struct {
        const char* text;
        ColorLabel::Colors colors;
        std::vector<std::string> shown;
        const char* complaint = nullptr;
    } const cases[] = {
        {"恭喜[青岚]获得[宝箱]", two, {"恭喜", "青岚!", "获得", "宝箱!"}},
        {"[青岚]", one, {"青岚!"}},
        {"没有括号", {}, {"没有括号"}},
        {"前[]后", one, {"前"}},
        {"缺[一半", one, {}, "需解析内容格式不匹配!"},
        {"反]了[", one, {}, "需解析内容格式不匹配!"},
        {"[一]", two, {}, "需解析颜色参数不匹配!"},
    };
    for (const auto& c : cases) {
        auto label = make<ColorLabel>(c.text, c.colors);
        std::vector<std::string> shown;
        float width = 0;
        for (const auto& child : label->children()) {
            auto& part = dynamic_cast<Label&>(*child);
            shown.push_back(part.text() + (part.color() == kWhite ? "" : "!"));
            EXPECT_EQ(part.position().x, width);
            width += part.size().width;
        }
        EXPECT_EQ(shown, c.shown) << c.text;
        EXPECT_EQ(label->getStringSize().width, width);
        EXPECT_TRUE(!c.complaint || client.logged(c.complaint)) << c.text;
    }
}

TEST(ShaderSprite, TheGreyFigureIgnoresTheHighlight)
{
    auto figure = make<HightlightSprite>();
    figure->setHightlight(true);
    figure->setHuitu(true);
    EXPECT_FALSE(figure->getHightlight());
    figure->setHightlight(true);
    figure->setHuitu(false);
    EXPECT_FALSE(figure->getHightlight());
}

TEST(TypedText, RaisesTheScreenOnceAndLowersItWhenTheFieldGoes)
{
    TestClient client;
    auto* above = client.stage().add(make<UITextFieldTTF>("还有这里"), {200, 150});
    auto* field = client.stage().add(make<UITextFieldTTF>("点这里输入"), {200, 100});
    field->setKeyboardDisplace(true);
    const auto tapField = [&] { client.tap(*field); };
    tapField();
    tapField();
    EXPECT_EQ(client.stage().position().y, 100);
    client.tap({10, 10});
    client.tap({10, 10});
    EXPECT_EQ(client.stage().position().y, 0);
    tapField();
    client.tap(*above);
    EXPECT_TRUE(above->isAttached()) << "where he saw it";
    EXPECT_EQ(client.stage().position().y, 0);
    tapField();
    field->removeSelf();
    client.turn();
    EXPECT_EQ(client.stage().position().y, 0);
}

TEST(TypedText, TheCursorFieldOpensOnATapAndNotOnADrag)
{
    TestClient client;
    auto* field = client.stage().add(make<CursorTextField>("名字"), {200, 100});
    field->takeTouches(0);
    client.drag({200, 100}, {202, 100});
    EXPECT_FALSE(field->isAttached());
    client.tap({200, 100});
    ASSERT_TRUE(field->isAttached());
    typeText("忍者");
    typeBackspace();
    EXPECT_EQ(field->text(), "忍");
    EXPECT_EQ(field->children().back()->position().x, field->size().width);
    typeBackspace();
    EXPECT_EQ(field->label().text(), "名字");
    EXPECT_EQ(field->children().back()->position().x, 0);
}

TEST(WideText, GoesBothWaysAndCountsEnglish)
{
    const std::wstring all{0x41, 0xE9, 0x4E2D, 0x1F600};
    EXPECT_EQ(WStrToUTF8(all), "A\xC3\xA9\xE4\xB8\xAD\xF0\x9F\x98\x80");
    EXPECT_EQ(Str2WStr(WStr2Str(all)), all);
    EXPECT_EQ(WStrToUTF8({wchar_t(0x110000)}), "?");
    EXPECT_EQ(Str2WStr("a\xE4\xB8"), L"a??");
    EXPECT_EQ(HasEnglishChar("a b!", 10), 3);
    EXPECT_EQ(HasEnglishChar("abc", 0), 1);
    EXPECT_EQ(HasEnglishChar(" \"\\`|~", 10), 0);
}
