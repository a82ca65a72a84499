#pragma once
// A slot that a mark can lie in. Windows hold an array of them and look at the uid to know what is where.
#include "engine/scene/Node.h"

namespace zav {

engine::Color GetMarkColor(int quality);  // of its name

struct UIMarkSlot {
    engine::Node* slot = nullptr;  // set by the window: the place, a child of the same parent as the mark
    uint64_t uid = 0;              // of the hero's mark; 0: empty
    engine::Weak<engine::Node> mark = {};

    // Shows it over the slot, with its name and level below. False, with nothing changed, without slot or mark.
    bool CreateMarkCtrl(engine::Node* parent, uint64_t markUid);
    void ClearMarkCtrl();
};

}  // namespace zav
