#pragma once
// What a run of the card game has brought.
#include "Components/windows/WindowFrame.h"
#include "sidegame/beastcards/CardGamble.h"

namespace zav {

class UISealResult : public WindowFrame {
public:
    explicit UISealResult(const SealResult& result, std::function<void()> onOk = {});
};

}  // namespace zav
