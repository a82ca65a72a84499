#include "activity/recharge/RechargeTabVIPPay.h"

#include "Components/lists/PagedStrip.h"
#include "Components/pictures/UIRewardItemNode.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/TimeAndMoney.h"
#include "activity/looks.h"
#include "activity/recharge/RechargeDataProxy.h"
#include "activity/recharge/VipFrame.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "items/bag/ItemTemplateMgr.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kNeeds = 2374, kPrepaid = 2375, kOnlyOnce = 2376, kFullPrice = 2377, kPrice = 2378, kBuy = 12502;
constexpr Size kTab{464, 218}, kPage{414, 218};
const Rect kLeft{4, 4, 211, 210}, kRight{224, 4, 186, 210};
constexpr float kHeaderY = 199;

RechargeDataProxy& data() { return *RechargeDataProxy::getInstance(); }

class RechargePayItems : public Form {
public:
    explicit RechargePayItems(int level) : Form(kPage)
    {
        box({{}, kPage}, "vip_bg2")->setOpacity(200);
        box(kLeft, "vip_bg3");
        box(kRight, "vip_bg3");
        picture({kLeft.center().x, kHeaderY}, "vip_left_bg");
        put({kLeft.center().x - 44, kHeaderY}, make<VipBadge>(level, 0.8f));
        bitmapLabel({kLeft.center().x + 22, kHeaderY}, getLanguageById("特权"), "contentFnt");

        const VIPDesVO* row = data().getVIPDesVO(level);
        if (!row) return;
        addPrivileges(*row);
        if (row->privilegebag != 0 && g_ItemTemplateMgr.getItem(row->privilegebag))
            addGift(*row);
        else
            picture(kRight.center(), "vip_activity");
    }

private:
    void addPrivileges(const VIPDesVO& row)
    {
        const float after = inkLabel(*this, {14, 176}, text(kNeeds))->bounds().right() + 4;
        inkLabel(*this, {after, 176}, text(kPrepaid, getPriceShow(row.prepaid)));
        const std::vector<std::string> privileges = strSplit(row.vipexplain, "w");
        const float step = std::min(15.f, 155 / float(privileges.size()));
        float y = 157;
        for (const std::string& privilege : privileges) {
            picture({20, y}, "V_vip_icon");
            inkLabel(*this, {30, y}, privilege);
            y -= step;
        }
    }

    void addGift(const VIPDesVO& row)
    {
        const float middle = kRight.center().x;
        picture({middle, kHeaderY}, "vip_right_bg");
        bitmapLabel({middle, kHeaderY}, getLanguageById("特权礼包"), "contentFnt");
        put({258, 158}, make<UIRewardItemNode>(ActRewardTpl{.groupno = 0,
                                                            .rewardtype = uint32_t(RewardType::item),
                                                            .itemid = row.privilegebag,
                                                            .mincount = 1,
                                                            .description = "",
                                                            .picture = row.bagpic}));
        label({288, 158}, text(kOnlyOnce), {.color = kRedText, .wrapsAt = 116})->setShadow(false);
        box({middle - 84, 70, 168, 60}, "vip_bg2");
        inkLabel(*this, {middle - 79, 125}, row.privilegedes, {.anchor = {0, 1}, .wrapsAt = 160, .highest = 50});

        inkLabel(*this, {middle - 84, 54}, text(kFullPrice, row.originalcost));
        picture({middle + 14, 54}, "bargain_vip_icon");
        bitmapLabel({middle + 14, 54}, getLanguageById("特价"), "contentFnt")->setScale(0.8f);
        inkLabel(*this, {middle + 34, 54}, text(kPrice, row.cost));

        const int level = row.viplevel;
        const auto mayBuy = [level] { return hero().vipLevel >= level && !data().boughtGifts().contains(level); };
        button({middle, 24}, text(kBuy),
               [level, price = row.cost] {
                   spendGold(AlertGoldType::buyVipGift, {level, price});
               },
               {.style = ButtonStyle::vip, .enabledIf = mayBuy, .waitsFor = RechargeDataProxy::kBuyGift})
            ->setName(formatText("gift%d", level));
        refreshOn(kVipGiftsChanged);
        refreshOn(kVipLevelChanged);
    }
};

}  // namespace

RechargeTabVIPPay::RechargeTabVIPPay(int startLevel) : Form(kTab)
{
    constexpr float kMargin = (kTab.width - kPage.width) / 2;
    constexpr ArrowLook kArrow{.frame = "arrows_vip_icon"};
    const auto makePage = [](int page) { return make<RechargePayItems>(page + 1); };
    auto* strip = put({kMargin, 0}, make<PagedStrip>(kPage, data().maxVIPLevel(), makePage,
                                                     PageRules{.first = startLevel - 1, .slide = 0.16f}));
    put({kMargin / 2, kTab.height / 2}, strip->arrow(PagedStrip::back, kArrow));
    put({kTab.width - kMargin / 2, kTab.height / 2}, strip->arrow(PagedStrip::forth, kArrow));
}

}  // namespace zav
