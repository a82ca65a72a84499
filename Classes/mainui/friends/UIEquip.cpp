#include "mainui/friends/UIEquip.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/figures.h"
#include "core/config/ConfigData.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "items/bag/ItemCell.h"
#include "items/shops/UIShopItemTips.h"
#include "partner/role/Role_Ctrl.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kNinjitsu = 8100, kMagic = 8101, kLeixlaeg = 8102, kHp = 8103, kSkill = 8105;
constexpr ArrowLook kArrow{.frame = "InheritArrow", .rotation = 90};
constexpr float kMiddle = UIEquip::kSize.width / 2, kButtonY = 29;
constexpr Color kCaptionColor{230, 210, 0};

class Friend_Role_Ctrl : public Form {
public:
    Friend_Role_Ctrl(const Relation& player, const FriendPartner& partner, const ConfigPartnerVO& kind) : Form(UIEquip::kSize)
    {
        picture({kMiddle, 165}, "Ren")->setOpacity(84);
        for (Point at : {Point{kMiddle - 22, 188}, Point{kMiddle + 22, 135}}) picture(at, "RoleBkCloud")->setOpacity(38);
        put({kMiddle, 114}, figureWithShadow(kind.modelid));

        const bool isOwnRole = partner.partnerId == player.partnerTplId;
        box({kMiddle - 46, 210, 92, 33}, "PropertyBk");
        label({kMiddle, 233}, isOwnRole ? player.name : kind.name, kCentredText);
        label({kMiddle, 220}, formatText("Lv.%d", partner.level), kCentredText);

        for (size_t slot = 0; slot < partner.equips.size(); ++slot)
            put({slot < 3 ? 8.f : 156.f, 201 - 45 * float(slot % 3)}, make<ItemCell>(slot, GetEquipSlotFileByPos(int(slot))))
                ->show(partner.equips[slot].itemId);

        const ConfigSkillVO* skill = ConfigData::getSkillConfigByID(isOwnRole ? player.skillId : kind.activeskill);
        addValue({8, 88, 104, 18}, kClassHead, ConfigData::getJobNameById(uint8_t(kind.class_)));
        addValue({8, 68, 104, 18}, kHp, toString64(partner.figures[3]));
        addValue({8, 48, 104, 18}, kSkill, skill ? skill->name : "");
        addValue({116, 88, 81, 18}, kNinjitsu, toString64(partner.figures[0]));
        addValue({116, 68, 81, 18}, kMagic, toString64(partner.figures[1]));
        addValue({116, 48, 81, 18}, kLeixlaeg, toString64(partner.figures[2]));
    }

private:
    void addValue(Rect place, int caption, const std::string& value)
    {
        box(place, "PropertyBk");
        label({place.left() + 6, place.center().y}, text(caption))->setColor(kCaptionColor);
        label({place.left() + 32, place.center().y}, value);
    }
};

}  // namespace

UIEquip::UIEquip(Relation player, std::function<void()> onReturn) : Form(kSize), player_(std::move(player))
{
    for (const auto& [id, partner] : player_.partners) {
        if (ConfigData::GetPartnerTpl(id))
            pages_.push_back(id);
        else
            log("找不到伙伴配置信息  -- Id: %d", int(id));
    }
    const auto makePage = [this](int page) -> Ref<Node> {
        const uint32_t id = pages_[size_t(page)];
        const ConfigPartnerVO* kind = ConfigData::GetPartnerTpl(id);  // an update may have taken it since
        if (!kind) return make<Node>();
        return make<Friend_Role_Ctrl>(player_, player_.partners.at(id), *kind);
    };
    strip_ = put({0, 0}, make<PagedStrip>(kSize, int(pages_.size()), makePage));
    SetCurPartner(player_.partnerTplId);
    put({kMiddle, 9}, strip_->dots());
    put({kMiddle - 55, kButtonY}, strip_->arrow(PagedStrip::back, kArrow));
    put({kMiddle + 55, kButtonY}, strip_->arrow(PagedStrip::forth, kArrow));
    button({kMiddle, kButtonY}, text(kBackCaption), std::move(onReturn));

    add(make<PressRecogniser>(
        PressRules{.tapWithin = 6},
        PressHandlers{.thingAt =
                          [this](Point at) {
                              Node* page = strip_->made(strip_->page());
                              return page ? ItemCell::keyAt(*page, at) : std::nullopt;
                          },
                      .onTap = [this](const Press& press) { ShowTipsView(press.at, size_t(press.thing)); }}));
}

void UIEquip::SetCurPartner(uint32_t partnerId)
{
    const auto page = std::ranges::find(pages_, partnerId);
    if (page != pages_.end()) strip_->showPage(int(page - pages_.begin()));
}

void UIEquip::ShowTipsView(Point at, size_t slot)
{
    const FriendPartnerEquipData& worn = player_.partners.at(pages_[size_t(strip_->page())]).equips[slot];
    if (worn.itemId != 0) add(make<UIShopItemTips>(worn, at, UIShopItemTips::SalePrice::shown), ItemCard::kDepth);
}

}  // namespace zav
