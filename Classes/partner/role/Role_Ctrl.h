#pragma once
// One partner's page of the role page: figure, name, values, and the six cells of his body. It keeps itself up to date.
#include "Components/windows/Form.h"

#include <array>
#include <optional>

namespace zav {

struct Player_Item;
struct PlayerPartner;
class UIIcon;

class Role_Ctrl : public Form {
public:
    static constexpr engine::Size kSize{205, 280};
    explicit Role_Ctrl(const PlayerPartner& partner);  // one with a template

    // --- what lies under a point of the world
    std::optional<int> bodySlotAt(engine::Point at) const;
    const Player_Item* wornAt(engine::Point at) const;
    const Player_Item* recipeAt(engine::Point at) const;  // under the arrow of a cell
    bool isFigureAt(engine::Point at) const;

private:
    struct Cell {
        UIIcon* icon;
        engine::Node* arrow;
    };
    void addFigure(uint32_t modelId);
    void addCell(int slot);
    void addExperience();
    void addValues(uint32_t classId);
    void addValue(engine::Rect place, int caption, Text value, float widest = 0);
    const PlayerPartner& partner() const;
    const Player_Item* worn(int slot) const;
    const Player_Item* recipeFor(int slot) const;

    const uint32_t id_;
    std::array<Cell, 6> cells_ = {};
};

std::string_view GetEquipSlotFileByPos(int bodySlot);  // the frame of an empty cell

}  // namespace zav
