#pragma once
// The left half of the upgrade window, 206 x 237: the weapon as it would be after its meal, and eighteen cells of food. A tap
// takes one back. Nothing comes or goes while the server is being asked: what is eaten is what the cells show.
#include "Components/windows/Form.h"

#include <array>
#include <optional>

namespace zav {

class ArticaftUpgradeItem : public Form {
public:
    explicit ArticaftUpgradeItem(uint64_t targetUid);

    void OnDragEquipToBag(uint64_t uid);  // into the first empty cell
    bool isFood(uint64_t uid) const;

private:
    static constexpr size_t kCells = 18;
    void addHeader();
    void addFoodCells();
    void putInto(size_t cell, uint64_t uid);
    void dropWhatIsGone();
    std::vector<uint64_t> foodList() const;
    uint64_t foodExp() const;

    void btnSmithing_Callback();
    void startSmithing();
    void smithing_ServerCallBack();

    const uint64_t targetUid_;
    std::array<uint64_t, kCells> food_ = {};
    std::array<engine::Sprite*, kCells> icons_ = {};
    std::optional<uint64_t> shownExp_;  // none until food is chosen; what was eaten stays in view
};

}  // namespace zav
