#pragma once
// Those who have robbed the hero. Their escorts stand first in the hall until he strikes them off.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class RowList;

class EnemyListLayer : public LiveWindow<EnemyListLayer, WindowFrame> {
public:
    EnemyListLayer();

private:
    void setDisplay();

    RowList* list_ = nullptr;
};

}  // namespace zav
