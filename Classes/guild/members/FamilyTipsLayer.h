#pragma once
// The column of buttons beside a member: what the hero's office lets him do with that one. A touch beside it closes it and
// goes on to what lies there.
#include "Components/windows/TouchPanel.h"

namespace zav {

struct MEMBER_INFO;

class FamilyTipsLayer : public TouchPanel {
public:
    FamilyTipsLayer(const MEMBER_INFO& member, std::function<void()> showDetails);

    bool touchBegan(const engine::Touch&) override;
};

}  // namespace zav
