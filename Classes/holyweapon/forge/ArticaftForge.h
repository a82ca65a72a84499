#pragma once
// The forge: a bronze, a silver and a gold furnace. Each offers one way to draw a weapon: for nothing, for seals, or for gold.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

namespace zav {

enum class DrawMode : uint8_t;

class ArticaftForge : public LiveWindow<ArticaftForge, UIWindow2> {
public:
    ArticaftForge();
    static void open();  // unless it is open

    void ArticaftAssemble();  // the tutorial goes on to the assemble button

private:
    void addColumn(uint8_t drawType);
    void addGoldHolyChance();
    void drawWeapon(uint8_t drawType, DrawMode mode);
    void assembleCallBack();
    void gameGuide();

    engine::Node *assemble_ = nullptr, *lastFreeDraw_ = nullptr;
};

}  // namespace zav
