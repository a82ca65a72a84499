#include "guild/members/FamilyInfoLayer.h"

#include "Net/messages/MapMessages.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "guild/FamilyConfigData.h"
#include "guild/FamilyData.h"
#include "guild/guildToast.h"
#include "guild/members/FamilyLayer.h"
#include "guild/members/looks.h"
#include "map/MapMode.h"
#include "map/scene/MapScene.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kAfterName = 12028, kLeader = 12029, kLevel = 12030, kMembers = 12031, kFunds = 12032, kContribution = 12033,
              kRank = 12034, kApply = 12035, kWithdraw = 12036, kHall = 12037, kLevelTooLow = 12038,
              kTooManyApplications = 12039, kNotApplied = 12040;
constexpr int kMostApplications = 5;
// Apart: a toast may take his tap on the next guild, and where he has just applied he must not withdraw.
constexpr Point kApplyButton{60, 22}, kWithdrawButton{151, 22};
constexpr Point kHallButton{FamilyLayer::kPanel.width / 2, 22};

void joinFamily(uint64_t familyId)
{
    const int leastLevel = FamilyConfigData::getInstance().joinFamilyNeedLevel;
    if (!PlayerDataProxy::isModuleOpen(kGuildModule) || hero().level < leastLevel)
        return guildToast(text(kLevelTooLow, leastLevel));
    if (std::ranges::count(g_FamilyData.familyList.families, false, &ListedFamily::canApply) >= kMostApplications)
        return guildToast(text(kTooManyApplications));
    FamilyData::SendFamilyJoin(familyId);
}

void cancelApplication(uint64_t familyId)
{
    const ListedFamily* listed = g_FamilyData.findListed(familyId);
    if (!listed || listed->canApply) return guildToast(text(kNotApplied));
    FamilyData::SendFamilyCancel(familyId);
}

void goToHall()
{
    const auto maps = MapTables::getMapByType(kGuildMap);
    if (!maps.empty()) g_MapScene->leaveFor([id = maps.front()->id] { PSwitchMap::send(id, id); });
}

}  // namespace

FamilyInfoLayer::FamilyInfoLayer(const FAMILY_INFO& guild, const char* heading, const std::string& words)
    : Form(FamilyLayer::kPanel)
{
    box({{}, size()}, "bgPanel_A");
    putBadge(*this, {32, 224}, guild.badge);
    label({62, 234}, guild.name + text(kAfterName), {.color = kYellowText, .fontSize = 12});
    putFigure(*this, {62, 213}, text(kLeader), guild.leaderName);
    putFigure(*this, {14, 188}, text(kLevel), toString(guild.level));
    putFigure(*this, {112, 188}, text(kMembers), formatText("%d/%d", guild.memberCount, guild.memberLimit));
    putFigure(*this, {14, 171}, text(kFunds), Util::monetarySimplification(guild.funds));
    putFigure(*this, {112, 171}, text(kContribution), Util::monetarySimplification(guild.statA));
    putFigure(*this, {14, 154}, text(kRank), std::to_string(guild.statB));

    box({10, 42, 191, 100}, "bgPanel_B2");
    put({size().width / 2, 128}, createBMFontWith(heading, "Fonts/contentFnt.fnt"));
    const Rect paper{16, 48, 179, 68};
    box(paper, "npcDialogItemBg");
    ShaderLabelFX* shown = label(paper.center(), words, kCentredText);
    if (const float room = paper.size.width - 20; shown->size().width > room) shown->setStringSize({room, 52});
}

FamilyInfoLayer::FamilyInfoLayer() : FamilyInfoLayer(g_FamilyData.info, "族规", g_FamilyData.info.rules)
{
    button(kHallButton, text(kHall), goToHall);
}

FamilyInfoLayer::FamilyInfoLayer(const ListedFamily& listed) : FamilyInfoLayer(listed.info, "家族宣言", listed.info.declaration)
{
    const uint64_t id = listed.info.familyId;
    const auto isOutsider = [] { return !FamilyData::isHeroInGuild(); };
    if (listed.canApply)
        button(kApplyButton, text(kApply), [id] { joinFamily(id); }, {.enabledIf = isOutsider, .waitsFor = FamilyData::kJoin});
    else
        button(kWithdrawButton, text(kWithdraw), [id] { cancelApplication(id); },
               {.enabledIf = isOutsider, .waitsFor = FamilyData::kCancel});
}

}  // namespace zav
