#include "sidegame/ninjaroad/NinjaDataProxy.h"

#include "core/config/Table.h"
#include "core/data/PlayerDataProxy.h"

namespace zav {

static constexpr int kAnyRank = 255;

NinjaDataProxy* NinjaDataProxy::getInstance()
{
    static NinjaDataProxy only;
    return &only;
}

bool NinjaDataProxy::loadConfig(bool force)
{
    if (!games_.empty() && !force) return true;
    return readTable(kFile, [this](XmlRow root) {
        games_.clear();
        familyRewards_.clear();
        weekRankRewards_.clear();
        for (XmlRow game : root.child(1)) games_[game["gameid"]] = Board::read(game);
        for (XmlRow row : root.child(2)) {
            const NinjiaConfigRewardInfo reward{row["familylevel"], row["passing"], row["des"]};
            familyRewards_[{reward.familylevel, -int64_t(reward.passing)}] = reward;
        }
        for (XmlRow row : root.child("starrewards")) {
            const int rank = row["weekrank"];
            weekRankRewards_[rank < 1 ? kAnyRank : rank] = std::string(row["des"]);
        }
        const XmlRow plays = root.child("plays").child(1);
        dedcontribution = plays["dedcontribution"];
        passing = plays["passing"];
        dicenum = plays["dicenum"];
    });
}

const Board* NinjaDataProxy::getMapInfoByCopy(int game) const
{
    const auto at = games_.find(game);
    return at == games_.end() ? nullptr : &at->second;
}

const ChequerVO* NinjaDataProxy::getItemInfo(int game, int square) const
{
    const Board* board = getMapInfoByCopy(game);
    return board ? board->find(square) : nullptr;
}

const Board& NinjaDataProxy::board() const
{
    static const Board none;
    if (const Board* named = getMapInfoByCopy(gameId)) return *named;
    for (const auto& [id, game] : games_)
        if (gameId == 0 && game.mapId() == hero().mapId) return game;
    return none;
}

std::vector<NinjiaConfigRewardInfo> NinjaDataProxy::getFamilyReward(int familyLevel) const
{
    std::vector<NinjiaConfigRewardInfo> tiers;
    for (const auto& [key, reward] : familyRewards_)
        if (reward.familylevel == familyLevel) tiers.push_back(reward);
    return tiers;
}

}  // namespace zav
