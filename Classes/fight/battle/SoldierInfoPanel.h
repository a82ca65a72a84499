#pragma once
// The tip about a fighter who was touched: name and level, hit points and mana as they change, and his skill. It hangs down
// from its place.
#include "Components/windows/Form.h"

namespace zav {

class Soldier;
struct FightMsgVO;

class SoldierInfoPanel : public Form {
public:
    SoldierInfoPanel(const FightMsgVO& report, Soldier& soldier);
    int slot() const { return slot_; }

private:
    void bar(float y, std::string_view frame, std::function<int64_t(const Soldier&)> value, uint32_t most);

    const engine::Ref<Soldier> soldier_;
    const int slot_;
};

}  // namespace zav
