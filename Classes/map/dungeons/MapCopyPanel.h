#pragma once
// The normal copies of one town, ten on a page.
#include "core/ui/LiveWindow.h"
#include "map/dungeons/CopyPanel.h"

namespace zav {

class MapCopyPanel : public LiveWindow<MapCopyPanel, CopyPanel> {
public:
    // Of the target's town; without one, of the hero's map. The task is the one that has led him to the target.
    explicit MapCopyPanel(uint32_t targetCopy = 0, uint32_t taskId = 0);

private:
    std::function<void()> sweepOf(const MapCopyVO& copy) override;
    bool teachesSweep() const override;
    void sweep(uint32_t copyId);

    const uint32_t taskId_;
};

}  // namespace zav
