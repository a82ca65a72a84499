#pragma once
// The guild window's page of all guilds: those received so far on the left, the selected one on the right.
#include "Components/windows/Form.h"

namespace zav {

class FamilyListLayer;

class FamilyListScrollView : public Form {
public:
    FamilyListScrollView();  // on the first guild

private:
    void showSelected();

    FamilyListLayer* list_;
    engine::Node* details_;
};

}  // namespace zav
