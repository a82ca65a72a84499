#pragma once
// The top of every window about one weapon, 196 x 49: picture, name, type and level, experience, base attribute. It follows the
// weapon by itself, and leaves its right end free for a lock and a help mark.
#include "Components/windows/Form.h"

namespace zav {

struct HolyWeaponTemplate;

class WeaponHeader : public Form {
public:
    static constexpr engine::Point kPicture{24.5f, 24.5f}, kBar{113, 24}, kHelp{184, 37}, kLock{184, 15};

    // While it is being fed, it shows what it would become with so much more experience. `attribute`: the base attribute's name
    // and amount.
    explicit WeaponHeader(uint64_t uid, std::function<uint64_t()> foodExp = {}, const char* attribute = "%s %d");

private:
    void show(Form& onto) const;

    const uint64_t uid_;
    const std::function<uint64_t()> foodExp_;
    const char* const attribute_;
};

}  // namespace zav
