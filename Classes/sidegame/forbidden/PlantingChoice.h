#pragma once
// What to do with a free position, or with all of them: plant for silver or for experience, or raise its quality.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"
#include "sidegame/forbidden/ForbiddanceData.h"

namespace zav {

class PlantingChoice : public LiveWindow<PlantingChoice, WindowFrame> {
public:
    explicit PlantingChoice(int position);  // 0: all that are free

private:
    void addQuality(const YINGWEI_INFO& position);
    void addKind(SealKind kind, float x, int name, int hint);
    int refusalOf(SealKind kind) const;  // a text, or 0
    void choose(SealKind kind);
    void raise();

    const int position_;
};

}  // namespace zav
