#include "holyweapon/gems/GemstoneTips.h"

#include "holyweapon/ArticaftData.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr float kWidth = 90, kLeastHeight = 45;
constexpr float kAroundDescription = 26;  // the name and the margins
}  // namespace

GemstoneTips::GemstoneTips(uint32_t gemId) { tell(gemId); }

void GemstoneTips::tell(uint32_t gemId)
{
    removeAll();
    const hwGemTemplate* gem = g_HolyTemplateMgr.GetGemTpl(gemId);
    auto* description = label({0, 0}, gem ? gem->text : "", {.color = kYellowText, .anchor = kCentred});
    if (description->size().width > kWidth - 8) description->setStringSize({kWidth - 8, 0}, Align::center);
    setSize({kWidth, std::max(kLeastHeight, description->size().height + kAroundDescription)});
    description->setPosition(kWidth / 2, size().height / 2 - 7);
    label({kWidth / 2, size().height - 5}, gem ? gem->gemname : "", {.anchor = {0.5f, 1}});
    box({{}, size()}, "TipsBk")->setZ(-1);
}

void GemstoneTips::show(Node& parent, Point inWorld, uint32_t gemId, Side side)
{
    parent.add(make<GemstoneTips>(gemId), 255)->hangBeside(inWorld, side);
}

void GemstoneTips::refresh(uint64_t stackUid, Point inWorld, Side side)
{
    const ElementStone* stack = g_ArticaftData.GetStone(stackUid);
    if (!stack) return;
    tell(stack->gemId);
    hangBeside(inWorld, side);
}

void GemstoneTips::hangBeside(Point inWorld, Side side) { hangFrom(inWorld - Point{side == Side::left ? kWidth : 0, 0}); }

}  // namespace zav
