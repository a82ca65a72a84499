#pragma once
// The holds that have something to hand out: the guild's own, and those that it defended and attacked in the last war.
#include "Components/windows/Form.h"

namespace zav {

struct FamilyBattle_Forts;

std::string timeText(int textId, unsigned seconds);  // of a text that takes hours, minutes and seconds

class FBRewardHolds : public Form {
public:
    FBRewardHolds(engine::Size size, std::function<void()> onOwnHold);

private:
    void addBattles(float y);
    void addRow(float y, const std::string& caption, std::function<void()> onTap);
    void addHelp(float y, const FamilyBattle_Forts& fort, const std::string& help);
};

}  // namespace zav
