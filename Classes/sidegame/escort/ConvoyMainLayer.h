#pragma once
// The escort hall: one page of the escorts that the hero may rob, beside his log and his own task.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

#include <map>

namespace zav {

class RowList;
struct PlayerConvoy;

class ConvoyMainLayer : public LiveWindow<ConvoyMainLayer, UIWindow2> {
public:
    inline static bool isNeedGuide = false;  // escorts are new to the player
    ConvoyMainLayer();

    void startTaskByOne(uint64_t targetId);  // robs him without a shadow, after a slash at his row

    void touchEnded(const engine::Touch&) override;
    void onExit() override;

private:
    class Fingers;
    struct Row {
        engine::Node *whole, *portrait;
    };

    void addBar();
    void addClearCDBtn();
    void setDisplay();
    void addRow(const PlayerConvoy& escort);
    void btnRobbed_Callback(uint64_t targetId);
    void checkIsRobble(uint64_t targetId);

    Fingers* const fingers_;
    RowList* list_ = nullptr;
    std::map<uint64_t, Row> rows_;  // by the owner's id
    uint64_t askedAbout_ = 0;       // the friend or guild mate of the open question
};

}  // namespace zav
