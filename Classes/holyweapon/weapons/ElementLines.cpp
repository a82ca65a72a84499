#include "holyweapon/weapons/ElementLines.h"

#include "holyweapon/ArticaftData.h"
#include "holyweapon/weaponTexts.h"
#include "holyweapon/weapons/weaponPictures.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kNextStage = 4071, kStage = 4072;
constexpr ColorStyle kOn = kPinkText, kOff = kBrownText;
constexpr Size kSize{196, 135};
constexpr float kIconX = 13;

float lineY(size_t index) { return 120 - 20 * float(index); }
}  // namespace

ElementLines::ElementLines(uint64_t uid) : Form(kSize)
{
    useSheet("articaftRes");
    keepFresh([this, uid] {
        removeAll();
        picture(kSize.center(), "stoneAtr_bg");
        if (const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid)) setStonDisplay(*weapon);
    });
    refreshOn(kWeaponsChanged);
}

void ElementLines::setStonDisplay(const PlayerHolyWeapon& weapon)
{
    addStage(weapon);
    for (size_t i = 0; i < weapon.shownAttributes(); ++i) addLine(lineY(i), weapon, weapon.randAttrs[i]);
}

void ElementLines::addLine(float y, const PlayerHolyWeapon& weapon, const HolyRandAttr& attribute)
{
    const bool isOn = weapon.isOn(attribute);
    picture({kIconX, y}, getStoneIconName(attribute.elementType))->setScale(0.6f);
    auto* power = label({24, y}, std::to_string(weapon.CalcInlayGemPower(attribute.elementType)), {.color = isOn ? kOn : kOff});
    label({power->bounds().right(), y}, formatText("/%d", attribute.elementNeed), {.color = isOn ? kWhiteText : kOff});
    label({78, y}, attributeText(attribute), {.color = getAttributeColor(attribute)});
    if (!isOn) return;
    addArrow(*this, {70, y}, 0.5f);
    label({kSize.width - 6, y}, bonusText(attribute), {.color = kOn, .anchor = {1, 0.5f}});
}

void ElementLines::addStage(const PlayerHolyWeapon& weapon)
{
    if (!weapon.config()) return;
    const std::string attribute = getAttributeName(weapon.config()->baseattr);
    const size_t stage = weapon.inlayStage();
    const bool hasNext = stage == 0 || stage < weapon.shownAttributes();
    const float x = kSize.width / 2;
    if (hasNext)
        label({x, stage == 0 ? 15.f : 9.f}, text(kNextStage, attribute, weapon.stageBonus(stage + 1)),
              {.color = kRedText, .fontSize = 8, .anchor = kCentred});
    if (stage == 0) return;
    label({x, hasNext ? 21.f : 15.f}, text(kStage, stage, attribute, weapon.stageBonus(stage)),
          {.color = kYellowText, .anchor = kCentred});
    picture({kIconX, lineY(stage - 1)}, "stone_activity_bg");
}

}  // namespace zav
