#include "sidegame/forbidden/CatTips.h"

namespace zav {

namespace {
constexpr int kMoneyIncome = 12277, kExperienceIncome = 12278, kSilver = 12299, kExperience = 12300;
}

std::string incomeHeading(SealKind kind) { return text(kind == SealKind::money ? kMoneyIncome : kExperienceIncome); }

CatTips::CatTips(SealKind kind, int level)
{
    setSize(kSize);
    addBackground();
    label({10, kSize.height * 2 / 3}, incomeHeading(kind), {.color = kYellowText});
    label({10, kSize.height / 3}, text(kind == SealKind::money ? kSilver : kExperience) + toString64(sealIncome(kind, level)));
}

}  // namespace zav
