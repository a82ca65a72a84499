#pragma once
// The activity centre: the game's rewards, and the operator's pages of activities and announcements.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

#include <array>

namespace zav {

class GameActivityLayer : public LiveWindow<GameActivityLayer, WindowFrame> {
public:
    enum Tab { rewards, activities, announcements };
    explicit GameActivityLayer(Tab tab = rewards);

    void close() override;
    void goRecharge();  // in its place

private:
    void showTab(Tab tab);

    std::array<UIButton3*, 3> tabs_{};
    engine::Node* content_;
};

}  // namespace zav
