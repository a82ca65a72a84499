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
    struct Widgets;
    void showSide(const Widgets& names, const FightSide& side, const Friends* leader);
    void showLeader(const Widgets& names, const Friends& leader);
    void showBuff(const Widgets& names, uint32_t buffId);

    const std::function<bool()> isPlaying_;
};

}  // namespace zav
