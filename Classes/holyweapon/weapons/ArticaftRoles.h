#pragma once
// The left half of the weapons view, 206 x 237: the team, and the four slots of the one who is chosen. A tap on a slot shows
// its weapon's tip; carried to the right half of the screen the weapon comes off.
#include "Components/windows/Form.h"

#include <array>
#include <optional>

namespace zav {

class ArticaftBagDetailInfo;
class PressRecogniser;
struct PlayerPartner;

class ArticaftRoles : public Form {
public:
    ArticaftRoles();

    void OnDragEquipToRole(uint64_t uid, engine::Point inWorld) const;  // whether it may be worn there, the server says
    engine::Node& firstSlot() const;

private:
    engine::Ref<engine::Node> rowOf(const PlayerPartner& partner);
    void addSlot(uint8_t index);
    void watchPresses();
    void setSelectedInfo(uint32_t partnerId);
    std::optional<uint64_t> slotAt(engine::Point at) const;

    uint32_t selectedPartnerId_ = 0;
    std::array<ArticaftBagDetailInfo*, 4> slots_ = {};
    PressRecogniser* presses_ = nullptr;
};

}  // namespace zav
