#pragma once
// The hero in the upper left corner: head, name, level, money, vigour and power, and below them his scene buffs.
#include "Components/windows/Form.h"

namespace zav {

class RoleBar : public Form {
public:
    RoleBar();

private:
    void addHead();
    void addReadOuts();
    void refreshBuf();

    engine::Node* buffs_;
};

}  // namespace zav
