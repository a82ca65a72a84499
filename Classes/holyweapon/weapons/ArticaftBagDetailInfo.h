#pragma once
// One cell of 49 x 49 with a weapon in it. In a bag its words stand below it, in a partner's slot to its right.
#include "Components/windows/Form.h"
#include "holyweapon/PlayerHolyWeapon.h"

#include <optional>

namespace zav {

class ArticaftBagDetailInfo : public Form {
public:
    enum class Kind { inBag, asFood, inSlot };
    explicit ArticaftBagDetailInfo(Kind kind);

    void SetItem(uint64_t uid, bool isGrey = false);  // also after the weapon has changed; one that is not held empties it
    uint64_t uid() const { return shown_.uid; }

    static ArticaftBagDetailInfo* at(engine::Node* root, engine::Point inWorld);

private:
    struct Shown {
        uint64_t uid = 0;
        uint32_t templateId = 0, exp = 0;
        std::array<uint32_t, kMostHoles> gemIds = {};
        bool isLocked = false, isGrey = false;
        bool operator==(const Shown&) const = default;
    };
    void CreateSprites(const HolyWeaponTemplate& row);
    void refreshLeftUI(const HolyWeaponTemplate& row);

    const Kind kind_;
    Shown shown_;
    Form* parts_;
};

}  // namespace zav
