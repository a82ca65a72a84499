#pragma once
// One slot of the mark tab, with the mark that lies in it. Its place is its middle.
#include "engine/draw/Sprite.h"
#include "items/marks/UIMarkSlot.h"

namespace zav {

struct Player_Mark;

engine::Ref<engine::Sprite> markPicture(uint32_t markId);  // its frames play; empty when the table lacks it

class MarkCell : public engine::Node {
public:
    explicit MarkCell(uint8_t index);

    void show(const Player_Mark* mark);  // null: it is empty
    uint64_t uid() const { return shown_.uid; }
    const uint8_t index;

    static const MarkCell* at(engine::Node* within, engine::Point world);  // null when none is there

private:
    UIMarkSlot shown_;
    uint32_t markId_ = 0;
};

}  // namespace zav
