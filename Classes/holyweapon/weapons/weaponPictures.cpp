#include "holyweapon/weapons/weaponPictures.h"

#include "Components/pictures/UIImage2.h"
#include "holyweapon/ArticaftData.h"

namespace zav {

using namespace engine;

static Ref<Sprite> iconOf(const HolyWeaponTemplate& row)
{
    auto icon = make<UIImage2>(getIconSource(row.res));
    icon->setAnchor(kCentred);
    return icon;
}

Ref<Sprite> weaponIcon(uint64_t uid)
{
    const HolyWeaponTemplate* row = g_ArticaftData.templateOf(uid);
    return row ? iconOf(*row) : make<Sprite>();
}

Ref<Sprite> markedIcon(const HolyWeaponTemplate& row)
{
    auto icon = iconOf(row);
    if (row.custommade) icon->add(make<Sprite>(getUISpriteFrame("articaft_ding_icon")), {6, 19});
    return icon;
}

void addLock(Form& form, Point at, const std::string& name, const std::function<bool()>& isLocked,
             const std::function<void()>& onTap)
{
    for (const bool shut : {true, false}) {
        auto* lock = form.pictureButton(at, shut ? "xilian_lock_normal" : "xilian_lock_gray", "", onTap);
        lock->setName(name);
        form.showIf(lock, [=] { return isLocked() == shut; });
    }
}

Sprite* addArrow(Form& form, Point at, float scale)
{
    auto* arrow = form.picture(at, "InheritArrowLeft");
    arrow->setFlipX(true);
    arrow->setScale(scale);
    return arrow;
}

}  // namespace zav
