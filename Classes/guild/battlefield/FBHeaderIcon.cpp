#include "guild/battlefield/FBHeaderIcon.h"

#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

namespace zav {

using namespace engine;

FBHeaderIcon::FBHeaderIcon(const FightRoleInfo& fighter, std::function<void()> onTap) : Form(Size{})
{
    constexpr int kLevel = 12204;
    const Point head{0, -kFrame.height / 2};
    if (onTap)
        touchable(head, make<NineSlice>(getUISpriteFrame("HeadImgBk"), kFrame), std::move(onTap))
            ->setName("choose " + fighter.roleName);
    put(head, memberHead(fighter.partnerTplId, text(kLevel, fighter.level)))->setScale(0.8f);
    label({0, -50}, fighter.roleName, {.fontSize = 8, .anchor = kCentred});
    label({0, -60}, text(kFighterPower, fighter.power), {.color = kCreamText, .fontSize = 8, .anchor = kCentred, .widest = 56});
}

}  // namespace zav
