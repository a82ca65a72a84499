// Everything the guild plugs into the game. The stronghold war has a list of its own.
#include "Net/ProtocolNames.h"
#include "Net/messages/MapMessages.h"
#include "Net/messages/awaitedReplies.h"
#include "core/Feature.h"
#include "guild/FamilyConfigData.h"
#include "guild/FamilyData.h"
#include "guild/members/FamilyLayer.h"
#include "guild/prayer/PrayConfigData.h"
#include "guild/prayer/PrayPopWindow.h"

namespace zav {

namespace {

void openGuild(uint32_t)
{
    if (FamilyData::isHeroInGuild() && !FamilyLayer::live()) return FamilyLayer::enter(FAMILY_LAYER_TYPE::members);
    FamilyData::LookAtFamilyList(FamilyData::kGuildsAPage);
}

// Without a count the hero is still on his way to the guild's map.
void openPrayer(uint32_t prayersLeft)
{
    if (prayersLeft == 0) return g_FamilyData.SendFamilyBlessInfo(false);
    g_FamilyData.prayState = uint8_t(prayersLeft);
    PrayPopWindow::show();
}

Dialogue prayWithNpc(uint32_t)
{
    g_FamilyData.SendFamilyBlessInfo(true);
    return Dialogue::closes;
}

void forgetGuild()
{
    g_FamilyData.ClearDatas();
    FamilyLayer::isNeedGuide = false;
}

}  // namespace

const Feature& guildFeature()
{
    static const Feature feature{
        .name = "guild",
        .packets = {route(
            {{FamilyData::kBaseInfo, FamilyData::kBroadCast}, {FamilyData::kChangeName, FamilyData::kEmpeachVote}},
            [](NetPacket& packet) { g_FamilyData.GetPacket(&packet); })},
        .tables = {{LoadStep::family, "Config/family.dat",
                    [](const std::string& file) { return FamilyConfigData::getInstance().loadConfig(file); }},
                   {LoadStep::familyPray, "Config/family_pray.dat",
                    [](const std::string& file) { return PrayConfigData::getInstance().loadConfig(file); }}},
        .leavingWorld = {{Leaving::guild, forgetGuild}},
        .confirmed = {{AlertGoldType::guildPrayer,
                       [](const AlertParameters&) { FamilyData::SendFamilyBless(FamilyData::Prayer::gold); }},
                      {AlertGoldType::dismissMember,
                       [](const AlertParameters& member) { FamilyData::SendFamilyFireMember(member.number(0)); }}},
        .npcFunctions = {{npcBlesses, prayWithNpc}},
        .doors = {{Door::guild, openGuild}, {Door::guildPrayer, openPrayer}},
        .newModules = {{kGuildModule, [] { FamilyLayer::isNeedGuide = true; }}},
    };
    static engine::Owner listener;
    engine::observe<PSwitchMap>(&listener, nameOf<PSwitchMap>(), [](const auto& reply) {
        if (reply.result != 0) g_FamilyData.onMapRefused();
    });
    onMissedReply(&listener, PSwitchMap::code, [] { g_FamilyData.onMapRefused(); });
    return feature;
}

}  // namespace zav
