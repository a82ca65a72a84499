#include "holyweapon/weapons/ArticaftBagDetailInfo.h"

#include "holyweapon/ArticaftData.h"
#include "holyweapon/gems/GemSlot.h"
#include "holyweapon/weaponTexts.h"
#include "holyweapon/weapons/weaponPictures.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kLevel = 5025, kWorth = 5026;
constexpr Point kMiddle{24.5f, 24.5f};

std::string_view holeFrame(uint32_t gemId)
{
    constexpr std::string_view kFrames[] = {"color_normal", "color_red",   "color_blue",
                                            "color_green",  "color_mauve", "color_yellow"};
    const hwGemTemplate* gem = g_HolyTemplateMgr.GetGemTpl(gemId);
    return kFrames[gem && gem->gemtype < std::size(kFrames) ? gem->gemtype : 0];
}

void greyPicturesOf(Node& root)
{
    findNode(&root, [](Node& node) {
        if (auto* picture = dynamic_cast<Sprite*>(&node)) picture->setColor({80, 80, 80});
        return false;
    });
}
}  // namespace

ArticaftBagDetailInfo::ArticaftBagDetailInfo(Kind kind) : Form(kWeaponCell), kind_(kind)
{
    picture(kMiddle, "HWIconBg");
    parts_ = put({0, 0}, make<Form>(kWeaponCell));
}

ArticaftBagDetailInfo* ArticaftBagDetailInfo::at(Node* root, Point inWorld)
{
    const auto isMeant = [inWorld](Node& node) { return dynamic_cast<ArticaftBagDetailInfo*>(&node) && isHit(node, inWorld); };
    return static_cast<ArticaftBagDetailInfo*>(findNode(root, isMeant));
}

void ArticaftBagDetailInfo::SetItem(uint64_t uid, bool isGrey)
{
    const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid);
    const HolyWeaponTemplate* row = weapon ? weapon->config() : nullptr;
    const Shown next = row ? Shown{uid, row->id, weapon->exp, weapon->gemIds, weapon->locked, isGrey} : Shown();
    if (std::exchange(shown_, next) == next) return;
    parts_->removeAll();
    if (!row) return;
    parts_->put(kMiddle, markedIcon(*row));
    if (kind_ == Kind::inSlot)
        refreshLeftUI(*row);
    else
        CreateSprites(*row);
}

void ArticaftBagDetailInfo::CreateSprites(const HolyWeaponTemplate& row)
{
    const auto words = [this](Point at, const std::string& line, ColorStyle color, float anchorX) {
        const TextLook look{.color = shown_.isGrey ? kBrownText : color, .fontSize = 8, .anchor = {anchorX, 0.5f}};
        shrinkToWidth(*parts_->label(at, line, look), kWeaponCell.width + 5);  // the next cell is a little further
    };
    for (int hole = 0; hole < row.holenum; ++hole)
        parts_->picture({42.5f - 8 * float(row.holenum - 1 - hole), 42.5f}, holeFrame(shown_.gemIds[size_t(hole)]));
    if (shown_.isLocked) parts_->picture({41, 31}, "xilian_lock_samll")->setName("locked");
    if (shown_.isGrey) greyPicturesOf(*parts_);
    parts_->picture({kMiddle.x, 7}, "mapChangeIcon")->setScale(0.3f, 0.5f);
    words({kMiddle.x, 7}, row.name, getHolyWeaponColor(row.quality), 0.5f);
    words({2, -6}, getHolyWeaponName(row.hwtype), kWhiteText, 0);
    words({47, -6}, text(kLevel, row.level), kWhiteText, 1);
    if (kind_ == Kind::asFood)
        words({kMiddle.x, -16}, text(kWorth, uint64_t(row.hwexp) + shown_.exp, shown_.exp), kGreenText, 0.5f);
}

void ArticaftBagDetailInfo::refreshLeftUI(const HolyWeaponTemplate& row)
{
    parts_->label({53, 41}, row.name, {.color = getHolyWeaponColor(row.quality)});
    parts_->label({53, 27}, getHolyWeaponName(row.hwtype), {.fontSize = 8});
    parts_->label({80, 27}, text(kLevel, row.level), {.fontSize = 8});
    for (size_t hole = 0; hole < row.holenum; ++hole) {
        const Point at{59.5f + 17 * float(hole), 11};
        parts_->picture(at, "MarkBk")->setScale(0.5f);
        parts_->put(at, gemPicture(shown_.gemIds[hole]))->setScale(0.5f);
    }
}

}  // namespace zav
