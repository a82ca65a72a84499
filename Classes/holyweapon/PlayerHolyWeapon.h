#pragma once
// One holy weapon of the player, and one stack of his gems.
#include "holyweapon/HolyTemplateMgr.h"

#include <algorithm>

namespace zav {

struct HolyRandAttr {
    uint32_t bagId = 0;  // that it was drawn from
    uint8_t attrType = 0;
    uint32_t value = 0;
    uint8_t elementType = 0;   // gems of this element switch it on,
    uint32_t elementNeed = 0;  // with so much power together,
    uint32_t bonusValue = 0;   // and it gives this much more
    std::string color = {};
};

struct WashStoneItems : HolyRandAttr {  // without a bonus
    bool resultFlag = false;            // it was locked for that wash
};
using WashStone = std::vector<WashStoneItems>;  // the result of one wash
using WashResults = std::map<int, WashStone>;

struct PlayerHolyWeapon {
    uint64_t uid = 0;
    uint32_t templateId = 0;
    uint32_t partnerId = 0;  // 0: in the bag
    uint32_t exp = 0, level = 0;
    uint8_t exAttrType = 0;
    uint32_t exAttrValue = 0;
    bool locked = false;
    uint8_t washState = 0;
    uint32_t gemValue = 0;
    std::vector<HolyRandAttr> randAttrs = {};
    std::array<uint32_t, kMostHoles> gemIds = {};  // by hole; 0: empty
    WashResults washResults = {};

    const HolyWeaponTemplate* config() const { return g_HolyTemplateMgr.GetHWTpl(templateId); }
    bool awaitsChoice() const { return washState == 1; }  // among the results of a wash
    size_t shownAttributes() const { return std::min(randAttrs.size(), kMostAttributes); }

    uint32_t CalcTotalElement() const;
    uint32_t CalcInlayGemPower(uint8_t elementType) const;
    bool isOn(const HolyRandAttr& attribute) const { return CalcInlayGemPower(attribute.elementType) >= attribute.elementNeed; }
    size_t inlayStage() const;                // how many attributes are on, up to the first that is not
    uint32_t stageBonus(size_t stage) const;  // more of its base attribute; 0 for what is no stage
};

struct ElementStone {
    uint64_t uid = 0;
    uint32_t gemId = 0, count = 0;

    const hwGemTemplate* config() const { return g_HolyTemplateMgr.GetGemTpl(gemId); }
};

}  // namespace zav
