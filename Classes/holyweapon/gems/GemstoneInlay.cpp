#include "holyweapon/gems/GemstoneInlay.h"

#include "Components/lists/PressRecogniser.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/gems/GemSlot.h"
#include "holyweapon/gems/GemstoneTips.h"
#include "holyweapon/weapons/ElementLines.h"
#include "holyweapon/weapons/WeaponHeader.h"

#include <cmath>
#include <limits>

namespace zav {

using namespace engine;

namespace {
constexpr Size kSize{206, 237};
constexpr float kHolesY = 162;
constexpr float kHoleReach = 16;  // from its middle; between two holes lies a gap
constexpr float kAnyWay = std::numeric_limits<float>::max();
constexpr PressRules kPressing{
    .tapWithin = kAnyWay, .liftsAfter = 8 * kFrameSeconds, .holdsWithin = kAnyWay, .ghostScale = 2.5f};
}  // namespace

GemstoneInlay::GemstoneInlay(uint64_t uid, float bagBeginsAt) : Form(kSize), uid_(uid), bagBeginsAt_(bagBeginsAt)
{
    const HolyWeaponTemplate* row = g_ArticaftData.templateOf(uid);
    if (!row) return;
    useSheet("gamstone");
    put({5, 183}, make<WeaponHeader>(uid));
    setStoneCisternDisplay(row->holenum);
    put({5, 5}, make<ElementLines>(uid));
    refreshOn(kWeaponsChanged);

    const auto tapOrFlick = [this](const Press& press) {
        if (takeOutIfOverBag(press)) return;
        if (const uint32_t gem = gemIn(press.thing)) GemstoneTips::show(*parent(), press.at, gem);  // it may be gone by now
    };
    add(make<PressRecogniser>(kPressing, PressHandlers{.thingAt = [this](Point at) { return filledHoleAt(at); },
                                                       .onTap = tapOrFlick,
                                                       .ghost = [this](const Press& in) { return gemPicture(gemIn(in.thing)); },
                                                       .onDrop = [this](const Press& press) { takeOutIfOverBag(press); }}));
}

void GemstoneInlay::setStoneCisternDisplay(size_t count)
{
    for (size_t i = 0; i < count; ++i) {
        auto* hole = picture({0, 0}, "stoneInlayBG");
        const float step = hole->size().width + (count == kMostHoles ? 1 : 0);
        hole->setPosition(kSize.width / 2 + (float(i) - float(count - 1) / 2) * step, kHolesY);
        hole->setName(formatText("hole%d", i));
        holes_.push_back(hole);
        keepFresh([=, this] {
            hole->removeAll();
            hole->add(gemPicture(gemIn(i)), hole->size().center());
        });
    }
}

uint32_t GemstoneInlay::gemIn(uint64_t hole) const
{
    const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid_);
    return weapon ? weapon->gemIds[hole] : 0;
}

std::optional<uint8_t> GemstoneInlay::holeInLineWith(Point inWorld) const
{
    for (uint8_t i = 0; i < holes_.size(); ++i)
        if (std::abs(fromWorld(inWorld).x - holes_[i]->position().x) < kHoleReach) return i;
    return std::nullopt;
}

std::optional<uint64_t> GemstoneInlay::filledHoleAt(Point at) const
{
    for (size_t i = 0; i < holes_.size(); ++i)
        if (holes_[i]->holds(at) && gemIn(i)) return i;
    return std::nullopt;
}

bool GemstoneInlay::takeOutIfOverBag(const Press& press) const
{
    if (fromWorld(press.at).x < bagBeginsAt_) return false;
    if (gemIn(press.thing)) g_ArticaftData.CmdHwUnInlayStone(uid_, uint8_t(press.thing));
    return true;
}

}  // namespace zav
