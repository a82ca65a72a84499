#include "holyweapon/weapons/WeaponHeader.h"

#include "Components/pictures/UIProgressCtrl.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/weaponTexts.h"
#include "holyweapon/weapons/weaponPictures.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTypeAndLevel = 5019, kLevel = 8121;

class ExperienceBar : public UIProgressCtrl {
public:
    ExperienceBar(uint64_t exp, uint32_t needed, bool blinks)
        : UIProgressCtrl(make<Sprite>(), make<Sprite>(getUISpriteFrame("gemprocessBg")),
                         make<Sprite>(getUISpriteFrame("gemprocessValue")))
    {
        const bool isAtTop = needed == HolyWeaponTemplate::kNone;
        setMaximumValue(isAtTop ? 1 : needed);
        setValue(isAtTop ? 1 : double(exp));
        if (isAtTop) HideValueLabel();
        if (blinks) fill_->run(repeatForever(blink(1, 1)));
    }
};
}  // namespace

WeaponHeader::WeaponHeader(uint64_t uid, std::function<uint64_t()> foodExp, const char* attribute)
    : Form({196, 49}), uid_(uid), foodExp_(std::move(foodExp)), attribute_(attribute)
{
    useSheet("articaftRes");
    box({4, 0.5f, 192, 48}, "xilian_deepbg");
    picture(kPicture, "HWIconBg");
    redrawn({0, 0}, [this](Form& part) { show(part); });
    refreshOn(kWeaponsChanged);
}

void WeaponHeader::show(Form& onto) const
{
    const HolyWeaponTemplate* now = g_ArticaftData.templateOf(uid_);
    if (!now) return;
    const uint64_t food = foodExp_ ? foodExp_() : 0, exp = g_ArticaftData.GetHW(uid_)->exp + food;
    const HolyWeaponTemplate& then = food > 0 ? g_HolyTemplateMgr.testAddExp(*now, exp) : *now;
    const bool rises = then.id != now->id;
    const ColorStyle color = rises ? kGreenText : kWhiteText;
    const std::string type = getHolyWeaponName(now->hwtype);

    onto.put(kPicture, markedIcon(*now));
    onto.label({54, 39}, now->name, {.color = getHolyWeaponColor(now->quality)});
    onto.label({172, 39}, foodExp_ ? type + " " + text(kLevel, then.level) : text(kTypeAndLevel, type, now->level),
               {.color = color, .anchor = {1, 0.5f}});
    onto.put(kBar, make<ExperienceBar>(exp, then.leveluptotalexp, rises));
    onto.label({kBar.x, 9.5f}, formatText(rises ? "%s +%d " : attribute_, getAttributeName(then.baseattr), then.baseattrnum),
               {.color = color, .anchor = kCentred});
}

}  // namespace zav
