#include "mainui/friends/UIFlower.h"

#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/TimeAndMoney.h"
#include "core/Feature.h"
#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "mainui/friends/FlowerTemplateMgr.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/playerHead.h"
#include "mainui/mainui.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kFlowerCount = 2385, kFlowerStat = 2386, kGiftFlowers = 2387, kGiftBuff = 2388, kFame = 2389, kCostsSilver = 2390,
              kCostsGold = 2391, kGiftsLeft = 2392, kOwnBuff = 2393, kTierFlowers = 2396, kFirstHint = 2397, kSecondHint = 2398,
              kNoGiftLeft = 2399, kFriendRecord = 2400, kOwnRecord = 2401, kClaimed = 2058, kNeedsVip = 11054,
              kMyFlowers = 12429;
constexpr ColorStyle kHintColor = kSandText;
constexpr Color kTooDear{255, 0, 0};
constexpr int kLevels = 3, kDimmed = 76;
constexpr float kNoteY = 56, kButtonY = 24;

int64_t giftsLeft() { return std::max<int64_t>(int64_t{g_FlowerTemplateMgr.giftsPerDay()} - g_RelationSystem.sentToday(), 0); }

// What the first level needs is left to the server.
template <class Row>
bool lacksVip(const Row& row)
{
    return row.level > 1 && hero().vipLevel < row.needviplevel;
}

int buffOf(const SendFlowerTemplate& gift)
{
    const ConfigSceneBufs* buff = RuleTables::getSceneBuf(uint32_t(gift.rewardbuff));
    return buff ? buff->effectnum : 0;
}

bool canPay(const SendFlowerTemplate& gift)
{
    return gift.usedcoin > 0 ? hero().silver >= uint32_t(gift.usedcoin) : int64_t{hero().gold} >= gift.usedgold;
}

std::string costOf(const SendFlowerTemplate& gift)
{
    if (lacksVip(gift)) return text(kNeedsVip, gift.needviplevel);
    if (gift.usedcoin > 0) return text(kCostsSilver, gift.usedcoin);
    return gift.usedgold > 0 ? text(kCostsGold, gift.usedgold) : "";
}

void give(const SendFlowerTemplate& gift, uint64_t friendId, const std::string& name)
{
    const bool isFirst = gift.level == 1;
    const int level = gift.level - 1;
    if (!isFirst && !CheckVip(gift.needviplevel)) return;
    if (giftsLeft() == 0) return Alert::show(text(kNoGiftLeft));
    if (isFirst || gift.usedgold == SendFlowerTemplate::kNoQuestion)
        return RelationMgr::CmdSendFlowerToFriend(friendId, uint8_t(level));
    spendGold(AlertGoldType::giveFlowers, {gift.usedgold, friendId, level, name, gift.rewardfame, buffOf(gift)});
}

// What both pages have: whose flowers they are, who gave them, and room for three panels.
class FlowerPage : public Form {
protected:
    using Source = std::function<const Flowers&()>;

    FlowerPage(const Relation& owner, const Source& flowers, int recordText) : Form(UIFlower::kPage)
    {
        if (const Ref<Node> head = playerHead(owner.partnerTplId, 44)) put({37, 215}, head);
        label({67, 225}, owner.name, {.color = kNameColor, .fontSize = 12});
        label({67, 205}, formatText("Lv: %d", owner.level));

        box({15, 154, 222, 35}, "npcDialogItemBg");
        label({25, 171}, [=] { return text(kFlowerCount, flowers().flowerCount); }, {.color = kYellowText});
        label({131, 171}, [=] { return text(kFlowerStat, flowers().flowerStat); }, {.color = kYellowText});

        box({244, 154, 191, 81}, "taskItembg");
        for (size_t i = 0; i < RelationMgr::kShownFlowerRecs; ++i)
            label({252, 218.5f - 12 * float(i)}, [=] { return recordLine(flowers(), i, recordText); }, {.fontSize = 9});

        label({17, kNoteY}, [] { return text(kGiftsLeft, giftsLeft()); });
        box({69, 42, 312, 2}, "segmentLine");
        for (std::string_view change : {kFlowersChanged, kVipLevelChanged}) refreshOn(change);
    }

    static Rect panelOf(int level) { return {15 + 145 * float(level - 1), 72, 130, 70}; }
    ShaderLabelFX* panelLine(int level, int line, const std::string& words, ColorStyle color = kWhiteText)
    {
        return label(panelOf(level).origin + Point{56, 56 - 14 * float(line)}, words, {.color = color, .fontSize = 9});
    }

private:
    static std::string recordLine(const Flowers& flowers, size_t index, int textId)
    {
        if (index >= flowers.recvFlowers.size()) return "";
        const RecvFlowerRec& record = flowers.recvFlowers[index];
        const ReceiveFlowerTemplate* row = g_FlowerTemplateMgr.GetReceiveFlowerTpl(record.level + 1);
        return row ? text(textId, GetDayShow(record.time), record.senderName, row->flowernum) : "";
    }
};

class GivePage : public FlowerPage {
public:
    explicit GivePage(const Relation& receiver) : FlowerPage(receiver, flowersOf(receiver.playerId), kFriendRecord)
    {
        for (int level = 1; level <= kLevels; ++level) {
            const SendFlowerTemplate* gift = g_FlowerTemplateMgr.GetSendFlowerTpl(level);
            if (!gift) break;
            addGift(*gift, [gift, id = receiver.playerId, name = receiver.name] { give(*gift, id, name); });
        }
        label({433, kNoteY}, [] { return text(kOwnBuff, getSceneBufInfo(kFlowerBuff).value); },
              {.color = kGreenText, .anchor = {1, 0.5f}});
        refreshOn(kSceneBuffsChanged);
        refreshOn(kGoldChanged);
        refreshOn(kSilverChanged);
    }

private:
    static Source flowersOf(uint64_t friendId)
    {
        return [friendId]() -> const Flowers& {
            static const Flowers none;
            const Relation* receiver = g_RelationSystem.FindFriend(friendId);
            return receiver ? receiver->flowers : none;
        };
    }

    void addGift(const SendFlowerTemplate& gift, MenuItem::Tap onTap)
    {
        const Rect panel = panelOf(gift.level);
        const auto paper = [&](const char* frame) { return make<NineSlice>(getUISpriteFrame(frame), panel.size); };
        // A menu each: a finger that slides to the next gives nothing.
        touchable(panel.center(), paper("TipsBk"), std::move(onTap), paper("taskItembg_touched"))
            ->setName("gift " + toString(gift.level));

        picture(panel.origin + Point{29, 45}, "Flower" + toString(gift.level));
        auto* caption = put(panel.origin + Point{29, 15}, createBMFontWith("赠送", "Fonts/contentFnt_1.fnt"));
        panelLine(gift.level, 0, text(kGiftFlowers, gift.flowernum));
        panelLine(gift.level, 1, text(kGiftBuff, buffOf(gift)), kHintColor);
        panelLine(gift.level, 2, text(kFame, gift.rewardfame), kHintColor);
        keepFresh([gift, caption, cost = panelLine(gift.level, 3, "")] {
            const bool isWithinReach = !lacksVip(gift) && canPay(gift);
            cost->setText(costOf(gift));
            cost->setColor(isWithinReach ? kWhite : kTooDear);
            caption->setOpacity(isWithinReach && giftsLeft() > 0 ? 255 : kDimmed);
        });
    }
};

class OwnPage : public FlowerPage {
public:
    OwnPage()
        : FlowerPage(
              {.partnerTplId = hero().templateId, .name = hero().name, .level = uint8_t(hero().level)},
              []() -> const Flowers& { return g_RelationSystem.myFlowers(); }, kOwnRecord)
    {
        for (int level = 1; level <= kLevels; ++level) {
            const ReceiveFlowerTemplate* tier = g_FlowerTemplateMgr.GetReceiveFlowerTpl(level);
            if (!tier) break;
            addTier(*tier);
        }
        const TextLook hint{.color = kHintColor, .fontSize = 9, .anchor = {1, 0.5f}};
        label({433, kNoteY + 7}, text(kFirstHint), hint);
        label({433, kNoteY - 5}, text(kSecondHint), hint);
    }

private:
    void addTier(const ReceiveFlowerTemplate& tier)
    {
        const Rect panel = panelOf(tier.level);
        box(panel, "TipsBk");
        picture(panel.origin + Point{29, 35}, "Flower" + toString(tier.level));
        panelLine(tier.level, 0, text(kTierFlowers, tier.flowernum));
        panelLine(tier.level, 1, text(kFame, tier.rewardfame), kHintColor);

        const auto index = uint8_t(tier.level - 1);
        const auto isDue = [=] {
            return !g_RelationSystem.isClaimed(index) && int64_t{g_RelationSystem.myFlowers().flowerCount} >= tier.flowernum;
        };
        const Point place = panel.origin + Point{88, 19};
        auto* claim = button(place, "", [=] { RelationMgr::CmdReceiveFlowerFromFriend(index); },
                             {.style = ButtonStyle::small, .enabledIf = isDue, .waitsFor = RelationMgr::kClaimCode});
        claim->setName("claim " + toString(tier.level));
        keepFresh([=] { claim->setLabel(text(g_RelationSystem.isClaimed(index) ? kClaimed : kClaimGiftCaption)); });
        showIf(claim, [=] { return !lacksVip(tier); });
        showIf(label(place, text(kNeedsVip, tier.needviplevel), {.color = kRedText, .anchor = kCentred}),
               [=] { return lacksVip(tier); });
    }
};

}  // namespace

UIFlower::UIFlower(Size size, uint64_t friendId) : LiveWindow(0, Claims::ownRect), friendId_(friendId)
{
    setSize(size);
    box({{}, size}, "Lvl3Bk");
    if (friendId == 0) {
        ShowMyFlower();
    } else {
        showGivePage();
        observe(this, kRelationListChanged, [this] {
            if (!g_RelationSystem.FindFriend(friendId_)) removeSelf();
        });
    }
    ask();
    observe(this, kNewDay, [this] { ask(); });
}

void UIFlower::ask() const
{
    if (friendId_ != 0) {
        RelationMgr::CmdAskFriendFlowerNum(friendId_);
        RelationMgr::CmdAskFriendRecvFlowerRec(friendId_);
    }
    RelationMgr::CmdAskMyFlowerNum();
    RelationMgr::CmdAskMyRecvFlowerRec();
}

Form* UIFlower::replacePage(Ref<Form> page)
{
    if (page_) page_->removeSelf();
    return page_ = put(size().center() - kPage.center(), page);
}

void UIFlower::showGivePage()
{
    const Relation* receiver = g_RelationSystem.FindFriend(friendId_);
    if (!receiver) return removeSelf();
    Form* page = replacePage(make<GivePage>(*receiver));
    page->button({175, kButtonY}, text(kMyFlowers), [this] { ShowMyFlower(); });
    page->button({275, kButtonY}, text(kCloseCaption), [this] { removeSelf(); }, {.style = ButtonStyle::quit});
}

void UIFlower::ShowMyFlower()
{
    const auto leave = [this] { friendId_ != 0 ? showGivePage() : removeSelf(); };
    replacePage(make<OwnPage>())->button({225, kButtonY}, text(kCloseCaption), leave, {.style = ButtonStyle::quit});
}

}  // namespace zav
