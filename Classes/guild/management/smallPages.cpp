#include "guild/management/smallPages.h"

#include "Components/texts/TimeAndMoney.h"
#include "core/text/Util.h"
#include "guild/FamilyConfigData.h"
#include "guild/FamilyData.h"
#include "guild/guildToast.h"
#include "guild/management/FamilyManagement.h"
#include "guild/members/FamilyListLayer.h"
#include "guild/members/guildName.h"
#include "guild/members/looks.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPrestige = 11004, kTransfer = 12062, kElderLevel = 12078, kNoElder = 12079;
constexpr int kLeaveWarning = 12080, kLeave = 12081, kNoGuild = 12082, kLeaderStays = 12083;
constexpr int kLevelUp = 4068, kFunds = 12032, kLevel = 12084, kFundsNeeded = 12085, kHighestLevel = 12086,
              kTooLittleFunds = 12087;
constexpr int kRenameHint = 12111, kNewName = 12112, kRename = 12113;

constexpr Size kPage = FamilyManagement::kPageSize;
constexpr Point kButton{kPage.width / 2, 18};

void fillElder(Form& row, const MEMBER_INFO& elder)
{
    putMemberRow(row, elder);
    putFigure(row, {126, 33}, text(kPrestige), Util::monetarySimplification(elder.statA));
    putFigure(row, {54, 15}, text(kElderLevel), toString(elder.level));
    row.label({126, 15}, GetTimeShow(elder.offlineSeconds, true), {.color = kSandText});
}

void leave()
{
    if (!FamilyData::isHeroInGuild()) return guildToast(text(kNoGuild));
    if (g_FamilyData.heroPost() == GuildPost::leader && g_FamilyData.info.memberCount > 1)
        return guildToast(text(kLeaderStays));
    FamilyData::SendFamilyQuit();
}

int highestLevel() { return FamilyConfigData::getInstance().getFamilyLevelInfoHashSize(); }

// Null at the highest level, and one without a row counts as that.
const FamilyLevelInfo* nextStep()
{
    const int level = g_FamilyData.info.level;
    return level < highestLevel() ? FamilyConfigData::getInstance().getFamilyLevelInfo(level) : nullptr;
}

std::vector<std::string> levelLines()
{
    const FAMILY_INFO& guild = g_FamilyData.info;
    const std::string level = text(kLevel) + toString(guild.level), funds = text(kFunds) + std::to_string(guild.funds);
    const FamilyLevelInfo* step = nextStep();
    if (!step) return {level, funds, text(kHighestLevel, highestLevel()), ""};
    return {level, text(kFundsNeeded) + std::to_string(step->needFamilyMoney), funds, step->describe};
}

void levelUp()
{
    const FamilyLevelInfo* step = nextStep();
    if (!step) return guildToast(text(kHighestLevel, highestLevel()));
    if (g_FamilyData.info.funds >= step->needFamilyMoney) return FamilyData::SendFamilyLevelUp();
    guildToast(text(kTooLittleFunds));
    FamilyData::SendFamilyBaseInfo();  // members fill them meanwhile
}

}  // namespace

FamilyTransferScrollView::FamilyTransferScrollView() : Form(kPage)
{
    const std::vector<MEMBER_INFO> elders = g_FamilyData.elders();
    const FamilyListLayer::Rows rows{.count = [elders] { return elders.size(); },
                                     .fill = [elders](Form& row, size_t index) { fillElder(row, elders[index]); }};
    auto* list = put({0, 36}, make<FamilyListLayer>(Size{kPage.width, kPage.height - 36}, rows));
    const auto transfer = [elders, list] {
        if (elders.empty()) return guildToast(text(kNoElder));
        FamilyData::SendFamilyAppointment(elders[list->selected()].roleId, GuildPost::leader);
    };
    button(kButton, text(kTransfer), transfer, {.waitsFor = FamilyData::kAppointment});
}

FamilyLeaveNode::FamilyLeaveNode() : Form(kPage)
{
    label({20, 140}, text(kLeaveWarning), {.fontSize = 12, .wrapsAt = kPage.width - 40});
    button(kButton, text(kLeave), leave, {.waitsFor = FamilyData::kQuit});
}

FamilyLevelUpNode::FamilyLevelUpNode() : Form(kPage)
{
    for (size_t line = 0; line < levelLines().size(); ++line)
        label({20, kPage.height - 20 - 30 * float(line)}, [line] { return levelLines()[line]; },
              {.fontSize = 12, .anchor = {0, 1}, .wrapsAt = kPage.width - 40});
    button(kButton, text(kLevelUp), levelUp, {.waitsFor = FamilyData::kLevelUp});
    refreshOn(kGuildChanged);
    FamilyData::SendFamilyBaseInfo();  // other officers spend the funds
}

FamilyChangeName::FamilyChangeName() : Form(kPage)
{
    box({{}, kPage}, "chatObjFocus");
    label({kPage.width / 2, kPage.height * 2 / 3}, text(kRenameHint), kCentredText);
    EditBox* name = put(kPage.center(), makeGuildNameBox());
    name->setPlaceholder(text(kNewName), getLabelColorByType(kBrownText));
    const auto commit = [name] {
        if (hasFitWords(name->text()) && hasFitShape(name->text())) g_FamilyData.SendFamilyChangeName(name->text());
    };
    button(kButton + Point{0, 15}, text(kRename), commit, {.waitsFor = FamilyData::kChangeName});
}

}  // namespace zav
