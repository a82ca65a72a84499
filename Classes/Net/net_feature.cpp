// What the network plugs into the game: the messages that are posted as notifications for whoever observes them.
#include "Net/ProtocolNames.h"
#include "Net/Socket.h"
#include "Net/messages/BossMessages.h"
#include "Net/messages/CopyMessages.h"
#include "Net/messages/MapMessages.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/text/showHint.h"
#include "engine/Host.h"
#include "engine/base/Notifications.h"

namespace zav {

namespace {

// Reads the message whole, lets `apply` see it first, and posts it. Observers keep nothing.
template <class Message>
PacketRoute message(void (*apply)(const Message&) = nullptr)
{
    return route({Message::code}, [apply, name = GetProtocolNameByCMD(Message::code)](NetPacket& packet) {
        PacketReader in(packet);
        const Message message = Message::read(in);
        if (apply) apply(message);
        engine::post(name, message);
    });
}

void keepPurchases(const PBuyTili& reply)
{
    if (reply.result == 0) PlayerDataProxy::changeBuyTiliNum(reply.boughtToday);
}

void reportMissingFormation(const PPhalanxList& list)
{
    if (list.count == 0) engine::showMessage("no phalanx", "msg");
}

// Partner, paid with gold, then group, level and position of the pill.
void takeGoldPill(const AlertParameters& p)
{
    const auto byte = [&](int index) { return unsigned(p.number(index)); };
    request(71).u32(uint32_t(p.number(1))).u8(1).u8(byte(2)).u8(byte(3)).u8(byte(4)).sendOnce();
}

void onLoggedInElsewhere(NetPacket&)
{
    showHint(text(2196));
    if (g_Socket.logOut) g_Socket.logOut();
}

}  // namespace

const Feature& netFeature()
{
    static const Feature feature{
        .name = "net",
        .packets = {route({6}, onLoggedInElsewhere),
                    message<PSVRPropChange>(),
                    message<PSwitchMap>(),
                    message<PPlayerMove>(),
                    message<PSVRMove>(),
                    message<PSVRPlayerAppear>(),
                    message<PSVRPlayerDisappear>(),
                    message<PSVRMonsterAppear>(),
                    message<PSVRMonsterDisappear>(),
                    message<PSVRMonsterMove>(),
                    message<PAttackNPC>(),
                    message<PPlayerReborn>(),
                    message<PPlayerSetPratice>(),
                    message<PSVRPoseChange>(),
                    message<PBuyTili>(keepPurchases),
                    message<PSVRSevenReward>(),
                    message<PRewardSeven>(),
                    message<PQuitMapCopy>(),
                    message<PSVRCopyScore>(),
                    message<PRaidCopy>(),
                    message<PSVRRaidCopy>(),
                    message<PRaidStopCopy>(),
                    message<PSVRTaskList>(),
                    message<PTakeTask>(),
                    message<PRewardTask>(),
                    message<PCancelTask>(),
                    message<PSVRTaskUpdate>(),
                    message<PSVRBoxAppear>(),
                    message<PSVRBoxDisappear>(),
                    message<PPickBoxItem>(),
                    message<PPhalanxList>(reportMissingFormation)},
        .confirmed = {{AlertGoldType::buyVigour, [](const AlertParameters&) { PBuyTili::send(); }},
                      {AlertGoldType::resetCopy, [](const AlertParameters& p) { PResetCopyNum::send(uint32_t(p.number(1))); }},
                      {AlertGoldType::takeGoldPill, takeGoldPill},
                      {AlertGoldType::bossRebirth, [](const AlertParameters&) { PBossCircleBorn::send(); }},
                      {AlertGoldType::bossInspire, [](const AlertParameters&) { PBossInspire::send(PBossInspire::forGold); }}},
    };
    return feature;
}

}  // namespace zav
