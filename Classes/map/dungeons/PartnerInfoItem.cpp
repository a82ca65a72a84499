#include "map/dungeons/PartnerInfoItem.h"

#include "Components/pictures/Portrait.h"
#include "core/config/PartnerTables.h"
#include "partner/partner.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kExperience = 8112;
constexpr Point kHead{22, 23};
constexpr float kText = 44;
}  // namespace

void PartnerInfoItem::setPartnerInfo(const PlayerPartner& partner, uint32_t experience, bool hadSceneBuff)
{
    show(partner.config(), partner.level, partner.name());
    const auto* gained = label({kText, 13}, formatText("%s: %d", text(kExperience), experience), {.fontSize = 8});
    if (!hadSceneBuff) return;
    Sprite* mark = picture({gained->bounds().right() + 3, 13}, "UISceneBufExp");
    mark->setAnchor({0, 0.5f});
    mark->setScale(0.5f);
}

void PartnerInfoItem::setFriendsInfo(uint32_t templateId, int level, const std::string& name)
{
    const ConfigPartnerVO* partner = PartnerTables::GetPartnerTpl(templateId);
    show(partner, level, name.empty() && partner ? partner->name : name);
}

void PartnerInfoItem::show(const ConfigPartnerVO* partner, int level, const std::string& name)
{
    Sprite* card = picture({0, 0}, "avatarBg");
    card->setAnchor({0, 0});
    setSize(card->size());
    if (!partner) return;

    Sprite* plate = picture(kHead, formatText("fightResultAvatar_%d", partner->class_));
    plate->setScale(38 / plate->size().width);
    put(kHead, make<Portrait>(partner->modelid, Size{34, 34}));
    const Rect levelPlate(kHead.x - 17.5f, 1, 35, 12);
    box(levelPlate, "LvlBk");
    label(levelPlate.center(), formatText("Lv.%d", level), kCentredText);
    label({kText, 30}, name, {.color = kYellowText});
}

}  // namespace zav
