#include "mainui/screen/BuffTips.h"

#include "core/config/RuleTables.h"
#include "mainui/mainui.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kVigourGained = 10001, kBonusGained = 10002;
constexpr float kTextWidth = 110, kMargin = 7;

std::string prefixOf(int type)
{
    if (type == kVigourBuff) return text(kVigourGained);
    return type == kBonusBuff || type == kFlowerBuff ? text(kBonusGained) : "";
}

std::string valueLine(const ConfigSceneBufs& row)
{
    const auto buffs = activeSceneBuffs();
    const auto active = std::ranges::find(buffs, row.id, &BUF_INFO::id);
    return prefixOf(row.type) + std::to_string(active != buffs.end() ? active->value : 0);
}
}  // namespace

BuffTips::BuffTips(uint32_t buffId) : LiveWindow(0)
{
    const ConfigSceneBufs* row = RuleTables::getSceneBuf(buffId);
    if (!row) return;

    setOrigin({70 - kTextWidth / 2, size().height - 95});
    float y = -kMargin;
    const auto addLine = [&](const std::string& words, ColorStyle color, float gap) {
        y -= label({0, y}, words, {.color = color, .anchor = {0, 1}, .wrapsAt = kTextWidth})->size().height + gap;
    };
    addLine(row->name, kCreamText, 8);
    auto* divider = picture({kTextWidth / 2, y + 4}, "dividingLine2");
    divider->setScale(kTextWidth / std::max(divider->size().width, 1.f), 1);
    addLine(valueLine(*row), kGreenText, 3);
    addLine(row->desc, kWhiteText, kMargin);
    box({{-kMargin, y}, {kTextWidth + 2 * kMargin, -y}}, "TipsBk")->setZ(-1);
}

void BuffTips::open(uint32_t buffId)
{
    if (BuffTips* shown = live()) shown->removeSelf();
    if (mainScreen() && RuleTables::getSceneBuf(buffId)) mainScreen()->add(make<BuffTips>(buffId));
}

}  // namespace zav
