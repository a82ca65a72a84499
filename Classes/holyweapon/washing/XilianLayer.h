#pragma once
// Washing rolls a weapon's random attributes anew, but for those that the player locks. It costs wash stones, and gold for the
// stones that he lacks. The results wait on the server until he keeps one or gives them all up.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"
#include "holyweapon/PlayerHolyWeapon.h"

#include <optional>

namespace engine {
class ScrollView;
}

namespace zav {

class XilianLayer : public LiveWindow<XilianLayer, WindowFrame> {
public:
    explicit XilianLayer(uint64_t uid);

private:
    struct Cost {
        uint32_t stones, gold;
    };

    void addAttributeRow(size_t position);
    void addResults();
    void addCosts();
    void addCostRow(float y, int caption, uint32_t washes);
    void addButtons();

    const PlayerHolyWeapon* weapon() const;
    bool awaitsChoice() const;
    const HolyRandAttr* attribute(size_t position) const;
    const WashStoneItems* rolled(size_t position) const;  // of the chosen result
    Cost costOf(uint32_t washes) const;

    void lock_Click(size_t position);
    void setWashStoneAndGoldCost();
    void wash(uint32_t washes);
    void washStoneResult_Server_callBack();
    void saveWashStoneResult_Server_callBack();

    const uint64_t washUid_;
    std::vector<bool> locks_;  // one for each row
    uint32_t stonesPerWash_ = 0;
    std::optional<int> chosenResult_;
    bool hasKept_ = false;
    bool offersResults_ = false;  // keeping and washing ten times share a spot: at each change he sees first what it is now
    engine::ScrollView* results_ = nullptr;
};

}  // namespace zav
