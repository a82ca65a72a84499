#pragma once
// How the guild stands on the ninja road: its members' ranking, the rules, and what it has earned.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

struct PFamilyScoreInfo;
struct RankItemData;

engine::Ref<engine::Node> rankRow(const RankItemData& member, bool showsRank);  // the hero's own in gold

class RanklistPanel : public LiveWindow<RanklistPanel, WindowFrame> {
public:
    explicit RanklistPanel(const PFamilyScoreInfo& standing);

private:
    void addRanking(const std::vector<RankItemData>& ranks);
    void addRewards(int level, uint32_t count);
};

}  // namespace zav
