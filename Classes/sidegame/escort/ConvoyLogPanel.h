#pragma once
// The escort log in the hall, the newest record at the bottom, and the way to the enemies.
#include "Components/windows/Form.h"
#include "engine/ui/ScrollView.h"

namespace zav {

class ConvoyLogPanel : public Form {
public:
    ConvoyLogPanel();

private:
    void setLogDisplay();

    engine::ScrollView* view_ = nullptr;
};

}  // namespace zav
