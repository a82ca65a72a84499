// Everything that friends and flowers plug into the game.
#include "core/Feature.h"
#include "mainui/friends/FlowerTemplateMgr.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/UIAddFriend.h"
#include "mainui/friends/UIEquip.h"
#include "mainui/friends/UIFlower.h"
#include "mainui/friends/UIFriendMsg.h"
#include "mainui/friends/UIRelation.h"

namespace zav {

using engine::make;

namespace {

void forgetRelations()
{
    g_RelationSystem.ClearDatas();
    UIRelation::m_CurPage = RelationList::friends;
    UIRelation::isNeedGuide = false;
}

void giveFlowers(const AlertParameters& gift) { RelationMgr::CmdSendFlowerToFriend(gift.number(1), uint8_t(gift.number(2))); }

Relation samplePlayer() { return {.partnerTplId = 1, .name = "竹影清风", .partners = {{1, {.partnerId = 1, .level = 1}}}}; }

}  // namespace

const Feature& friendsFeature()
{
    static const Feature feature{
        .name = "friends",
        .packets = {route({{280, 287}, {291, 295}, {310, 315}}, [](NetPacket& p) { g_RelationSystem.OnPacket(&p); })},
        .tables = {{LoadStep::flower, "Config/flower.dat", into(g_FlowerTemplateMgr)}},
        .windows = {window<UIRelation>("friends"),
                    window<UIFlower>("flowers"),
                    window<UIAddFriend>("add friend"),
                    {"friend notice", [] { return make<UIFriendMsg>(FriendMsg{.name = samplePlayer().name}); }},
                    {"friend's equipment", [] { return make<UIEquip>(samplePlayer(), [] {}); }}},
        .leavingWorld = {{Leaving::relations, forgetRelations}},
        .confirmed = {{AlertGoldType::giveFlowers, giveFlowers}},
        .newModules = {{kFriendsModule, [] { UIRelation::isNeedGuide = true; }}},
        .newDay =
            [] {
                if (const auto* flowers = UIFlower::live()) flowers->ask();
            },
    };
    return feature;
}

}  // namespace zav
