#pragma once
// Over a battle between players: each leader's head, name, level and initiative in his corner, and his side's buff.
#include "Components/windows/Form.h"

namespace zav {

struct FightMsgVO;
struct FightSide;
struct Friends;

class FightBanners : public Form {
public:
    FightBanners(const FightMsgVO& report, std::function<bool()> isPlaying);  // buffs explain themselves only meanwhile

private:
    void showLeader(const std::string& prefix, const Friends& leader);
    void showBuff(const std::string& prefix, uint32_t buffId);

    const std::function<bool()> isPlaying_;
};

}  // namespace zav
