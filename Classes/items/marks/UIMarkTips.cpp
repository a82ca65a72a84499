#include "items/marks/UIMarkTips.h"

#include "Components/texts/UIStatic.h"
#include "engine/base/Log.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/UIMarkSlot.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kWorth = 12585, kAbsorbsAll = 12586, kExperience = 12587;
constexpr float kMargin = 7, kGap = 3;
constexpr Size kEmpty{100, 30};
constexpr Color kBonusColor{200, 200, 0}, kHintColor{200, 150, 0};

UIMarkTips::Lines linesOf(const Player_Mark& mark, const MarkTemplate& row)
{
    UIMarkTips::Lines lines{{{row.name, 10, GetMarkColor(row.quality)}, {formatText("Lv.%d", mark.level), 10, kYellow}}};
    if (row.kind == MarkKind::experience) {
        lines.push_back({{text(kWorth, row.worth + int64_t(mark.experience), mark.experience), 9}});
        return lines;
    }
    lines.push_back({{text(kExperience, mark.experience, row.levelUpTotal == -1 ? 0 : row.levelUpTotal), 9}});
    for (int i = 0; i < 2; ++i) {
        if (row.bonuses[i].tip.empty()) continue;
        lines.push_back({{row.bonuses[i].tip, 9, kBonusColor}});
        if (!mark.unlocked[i]) lines.back().push_back({row.bonuses[i].lockedTip, 9, kBonusColor});
    }
    if (row.kind == MarkKind::devourer) lines.push_back({{text(kAbsorbsAll), 9, kHintColor}});
    return lines;
}
}  // namespace

Ref<UIMarkTips> UIMarkTips::ofKind(uint32_t markId, Color nameColor)
{
    const MarkTemplate* row = g_MarkTemplateMgr.GetMarkTpl(markId);
    if (!row) return make<UIMarkTips>(Lines());
    Lines lines{{{formatText("%s Lv.%d", row->name, row->level), 8, nameColor}}};
    for (const MarkTemplate::Bonus& bonus : row->bonuses)
        if (!bonus.tip.empty()) lines.push_back({{bonus.tip, 8}});
    return make<UIMarkTips>(lines);
}

Ref<UIMarkTips> UIMarkTips::ofOwned(uint64_t uid)
{
    const Player_Mark* mark = g_PlayerMarksManager.getMarkByUId(uid);
    if (mark && mark->config()) return make<UIMarkTips>(linesOf(*mark, *mark->config()));
    log("错误：找不到印记指针");
    return make<UIMarkTips>(Lines());
}

UIMarkTips::UIMarkTips(const Lines& lines)
{
    float right = 0, y = kMargin;
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        float x = kMargin, height = 0;
        for (const Words& words : *line) {
            const Size size = add(make<UIStatic>(words.text, words.fontSize, words.color), {x, y})->size();
            right = std::max(right, x + size.width);
            height = std::max(height, size.height);
            x += size.width + kGap;
        }
        y += height;
    }
    setSize(lines.empty() ? kEmpty : Size{right + kMargin, y + kMargin});
    box({{}, size()}, "TipsBk")->setZ(-1);
}

}  // namespace zav
