#pragma once
// The best of the arena, over the arena window. It shows the list as it was when it opened.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class HeroRankingLayer : public LiveWindow<HeroRankingLayer, WindowFrame> {
public:
    HeroRankingLayer();
    void close() override;
};

}  // namespace zav
