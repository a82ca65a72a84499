#pragma once
// Gems for gold, beside the player's gem bag. It opens from the gem road and from the holy weapons.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class RowList;

class GemShoplayer : public LiveWindow<GemShoplayer, WindowFrame> {
public:
    GemShoplayer();

private:
    void showRows(bool packagesOnly);
    RowList* list_ = nullptr;
};

}  // namespace zav
