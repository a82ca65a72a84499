#include "guild/war/FamilyHoldBetLayer.h"

#include "Components/lists/RowList.h"
#include "core/text/Util.h"
#include "guild/war/FBStrongHoldIcon.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyHoldBetChooseLayer.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 12137, kDefenders = 12140, kStrength = 12141, kFighters = 12142, kPool = 12143, kBet = 12144,
              kWatch = 12145, kAttackers = 12146;
constexpr Size kRow{433, 71};
constexpr float kLeft = 80;

const FamilyBattleData& war = g_FamilyBattleData;

bool canBeWatched(uint32_t holdId)
{
    const StrongHoldInfo* hold = war.hold(holdId);
    return war.holdState == eStringHoldType::fighting ||
           (war.holdState == eStringHoldType::free && hold && hold->hasBothSides());
}

void watch(uint32_t holdId)
{
    FamilyBattleController::sendEnterHoldField(holdId);
    PopUpManager::removePopUp(FamilyHoldBetLayer::live());
}

void drawSide(Form& row, const HOLDBETINFO& bets, BetSide which)
{
    const bool isAttack = which == BetSide::attack;
    const HOLDBETINFO::Side& side = isAttack ? bets.attackSide : bets.defendSide;
    const float y = isAttack ? 18 : 53;

    const Node* heading = row.label({kLeft, y}, text(isAttack ? kAttackers : kDefenders), {.color = kCreamText});
    row.label({heading->bounds().right() + 3, y}, side.family.name);
    row.label({kLeft + 95, y}, Util::numberSimplification(text(kStrength), side.money1), {.fontSize = 8});
    row.label({kLeft + 163, y}, text(kFighters, side.count1), {.fontSize = 8});
    row.label({kLeft + 210, y}, Util::numberSimplification(text(kPool), side.money2), {.fontSize = 8});
    if (const StrongHoldInfo* hold = war.hold(bets.holdId); hold && hold->wasWonBy(isAttack ? hold->attacker : hold->defender))
        winnerMark(row, {kLeft - 10, y});

    const Point right{394, y};
    if (side.myStake != 0) {
        row.label(right, stakeText(side.myStake), {.color = kYellowText, .anchor = kCentred});
    } else if (!bets.isStaked() && war.holdState == eStringHoldType::prepare) {
        const auto choose = [id = bets.holdId, which, family = side.family.name] {
            FamilyHoldBetChooseLayer::openOnce(id, which, family);
        };
        row.button(right, text(kBet), choose, {.waitsFor = FamilyBattleData::kBet})
            ->setName(formatText(isAttack ? "on attack%u" : "on defence%u", bets.holdId));
    }
}

class FamilyHoldBetItem : public Form {  // one row
public:
    explicit FamilyHoldBetItem(uint32_t holdId) : Form(kRow)
    {
        box({{}, kRow}, "bgPanel_B2");
        put({36, 35}, FBStrongHoldIcon::createIcon(holdId));
        redrawn({}, [holdId](Form& part) {
            const auto bets = war.betInfoMap.find(holdId);
            if (bets == war.betInfoMap.end()) return;
            drawSide(part, bets->second, BetSide::defence);
            drawSide(part, bets->second, BetSide::attack);
            if (canBeWatched(holdId)) link(part, {230, 36}, text(kWatch), {kRedText}, [holdId] { watch(holdId); });
        });
        refreshOn(kBetPlaced);
        refreshOn(kWarChanged);
    }
};

}  // namespace

FamilyHoldBetLayer::FamilyHoldBetLayer() : LiveWindow({460, 310}, text(kTitle))
{
    box({9, 38, 442, 233}, "bgPanel_A");
    auto* rows = put({13.5f, 42}, make<RowList>(Size{kRow.width, 225}, 5));
    for (const auto& [holdId, bets] : war.betInfoMap) rows->addRow(make<FamilyHoldBetItem>(holdId));
    closeButton(230);
    observe(this, kWarChanged, [this] {
        if (war.holdState == eStringHoldType::bidding) close();  // these battles are of the last war
    });
}

}  // namespace zav
