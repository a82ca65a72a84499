#pragma once
// The inlay window: a weapon's holes on the left, the gem bag on the right. Any gem may be dropped on any hole; the server
// decides.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class GamstoneBag;
class GemstoneInlay;
struct ElementStone;

class GemstoneInlayFame : public LiveWindow<GemstoneInlayFame, WindowFrame> {
public:
    explicit GemstoneInlayFame(uint64_t uid);
    static void open(uint64_t uid);  // unless one is open

private:
    void inlay(const ElementStone& stack, engine::Point at);
    void PlayModuleOpenEffect();
    void backCallBack();

    const uint64_t uid_;
    GemstoneInlay* weapon_;
    GamstoneBag* bag_;
    engine::Node* back_;
};

}  // namespace zav
