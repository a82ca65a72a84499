#include "holyweapon/washing/WashStonResult.h"

#include "holyweapon/weaponTexts.h"

namespace zav {

static constexpr int kTitle = 5022;

WashStonResult::WashStonResult(int index, const WashStone& result)
    : Form(kSize), index(index), highlight_(box({{}, kSize}, "xilian_choose"))
{
    box({2, 2, 77, 137}, "bgPanel_A");
    label({kSize.width / 2, 127}, text(kTitle, index + 1), kCentredText);
    for (size_t i = 0; i < std::min(result.size(), kMostAttributes); ++i) {
        const float y = 106 - 22 * float(i);
        picture({11, y}, getStoneIconName(result[i].elementType))->setScale(0.5f);
        label({18, y}, attributeText(result[i]), {.color = getColor(result[i].color), .fontSize = 8});
    }
}

}  // namespace zav
