#pragma once
// Who gets how many bags of a battle's spoils. The leader shares them all out and sends that; afterwards it shows who got what.
#include "Components/windows/Form.h"
#include "guild/spoils/Allotment.h"
#include "guild/war/FamilyBattleData.h"

namespace zav {

class UIIcon;

class FBRewardLayer : public Form {
public:
    FBRewardLayer(engine::Size size, const WinnerReward& reward, eFBRewardKind kind);

private:
    engine::Ref<Form> memberRow(const HOLDWINNERREWARDINFO& member, const WinnerReward& reward, eFBRewardKind kind);
    void addArrow(Form& row, float x, uint64_t roleId, int more);
    void addBottomBar(const WinnerReward& reward);
    void addBag(Form& form, engine::Point at, engine::Ref<UIIcon> icon);

    const bool isLeader_;
    Allotment allotment_;
};

}  // namespace zav
