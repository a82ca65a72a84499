#pragma once
// The guild's requests for help with an escort, as cards, and below them the escort that the hero helps.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "engine/ui/ScrollView.h"

namespace zav {

class ConvoyTaskListLayer : public LiveWindow<ConvoyTaskListLayer, UIWindow2> {
public:
    ConvoyTaskListLayer();

private:
    void addTurns();
    void setScrollViewDisplay();
    void updateLayerinfo();

    engine::ScrollView* strip_ = nullptr;
    std::vector<Form*> cards_;
    engine::Node* details_ = nullptr;
};

}  // namespace zav
