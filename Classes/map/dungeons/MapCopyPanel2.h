#pragma once
// The elite copies: the towns that have some, and those of the chosen town, eight on a page. All of a town are swept at once,
// and gold buys fresh entries for them.
#include "core/ui/LiveWindow.h"
#include "map/dungeons/CopyPanel.h"

namespace zav {

struct CopyRefreshVO;

class MapCopyPanel2 : public LiveWindow<MapCopyPanel2, CopyPanel> {
public:
    explicit MapCopyPanel2(uint32_t townMapId = 0, uint32_t targetCopy = 0);  // a town that is not listed: the first one

private:
    void addTowns(uint32_t wanted);
    void listItemChange(uint32_t townMapId);
    void addButtons();
    const CopyRefreshVO* nextReset() const;  // null when the hero can buy none
    void resetCopyNum();
    void onReset(const PResetCopyNum& reply);
    void saodang();

    uint32_t chosenTown_ = 0;
};

}  // namespace zav
