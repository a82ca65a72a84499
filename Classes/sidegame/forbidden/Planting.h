#pragma once
// The last step of a planting: who takes part and what it will yield. A single seal can be refreshed or topped first.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"
#include "sidegame/forbidden/ForbiddanceData.h"

namespace zav {

class PagedStrip;

class Planting : public LiveWindow<Planting, WindowFrame> {
public:
    Planting(SealKind kind, int position);  // position 0: all that are free, each with a seal of the top level

private:
    void addHero();
    void addPartners();
    void addLevels();
    void addBatchTerms();
    int level() const;  // of the offered seal; 0: there is none
    std::string income() const;

    void showTip(int level);
    const JIEYING_INFO* sealToImprove() const;  // null, after a toast, at the top level
    void refreshSeal();
    void topSeal();
    void plant();
    void goBack();

    const SealKind kind_;
    const int position_;
    std::vector<uint32_t> partners_;
    PagedStrip* strip_ = nullptr;
};

}  // namespace zav
