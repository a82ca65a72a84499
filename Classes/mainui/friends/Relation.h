#pragma once
// Another player, as far as the server has told of him: a list gives his name, further replies the rest.
#include "items/items.h"

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace zav {

enum class RelationList { friends, nearby, chatTo };

struct FriendPartner {
    uint32_t partnerId = 0;  // of its template
    uint8_t level = 0;
    std::array<FriendPartnerEquipData, 6> equips = {};  // by body slot; item 0: empty
    std::array<uint32_t, 4> figures = {};               // ninjitsu, magic, leixlaeg, hp
};

struct RecvFlowerRec {
    uint8_t level = 0;  // from 0; the flower table counts from 1
    std::string senderName = {};
    uint64_t time = 0;  // seconds since the epoch
};

struct Flowers {  // that one player has received
    uint32_t flowerCount = 0;
    uint32_t flowerStat = 0;                      // shown beside it
    std::vector<RecvFlowerRec> recvFlowers = {};  // the oldest first
};

struct Relation {
    uint64_t playerId = 0;
    uint32_t partnerTplId = 0;  // the partner template of his own role
    std::string name = {};
    uint32_t offlineSeconds = 0;
    bool online = false;  // told of friends only

    uint8_t level = 0, job = 0;
    uint32_t prestige = 0;
    uint32_t arenaRank = 0;  // 0: not ranked

    uint32_t skillId = 0;  // of his own role
    std::map<uint32_t, FriendPartner> partners = {};

    Flowers flowers = {};
};

struct FriendMsg {  // somebody has added the hero as a friend
    uint64_t playerId = 0;
    std::string name = {};
};

}  // namespace zav
