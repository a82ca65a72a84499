// Everything that friends and flowers plug into the game.
#include "core/Feature.h"
#include "mainui/friends/FlowerTemplateMgr.h"
#include "mainui/friends/RelationMgr.h"
#include "mainui/friends/UIRelation.h"

namespace zav {

namespace {

void forgetRelations()
{
    g_RelationSystem.ClearDatas();
    UIRelation::m_CurPage = RelationList::friends;
    UIRelation::isNeedGuide = false;
}

void giveFlowers(const AlertParameters& gift) { RelationMgr::CmdSendFlowerToFriend(gift.number(1), uint8_t(gift.number(2))); }

}  // namespace

const Feature& friendsFeature()
{
    static const Feature feature{
        .name = "friends",
        .packets = {route({{280, 287}, {291, 295}, {310, 315}}, to(g_RelationSystem))},
        .tables = {{LoadStep::flower, "Config/flower.dat", into(g_FlowerTemplateMgr)}},
        .leavingWorld = {{Leaving::relations, forgetRelations}},
        .confirmed = {{AlertGoldType::giveFlowers, giveFlowers}},
        .newModules = {{kFriendsModule, [] { UIRelation::isNeedGuide = true; }}},
    };
    return feature;
}

}  // namespace zav
