// Everything the holy weapons and gems plug into the game.
#include "core/Feature.h"
#include "core/data/modules.h"
#include "holyweapon/ArticaftFrameLayer.h"
#include "holyweapon/washing/XilianLayer.h"

namespace zav {

namespace {

std::optional<RewardLook> lookOfWeapon(const RewardVO& reward)
{
    const HolyWeaponTemplate* row = g_HolyTemplateMgr.GetHWTpl(reward.value);
    if (!row) return std::nullopt;
    return RewardLook{.quality = row->quality, .name = row->name, .description = row->name, .icon = row->res};
}

std::optional<RewardLook> lookOfGem(const RewardVO& reward)
{
    const hwGemTemplate* row = g_HolyTemplateMgr.GetGemTpl(reward.value);
    if (!row) return std::nullopt;
    return RewardLook{.quality = row->quality, .name = row->gemname, .description = row->text, .frame = row->iconid};
}

void drawForGold(const AlertParameters& chosen)
{
    const auto drawType = uint8_t(chosen.number(3));
    const ForgeDraws& today = g_ArticaftData.draws(drawType);
    const bool isFreeByNow = today.freeDrawsLeft > 0 && today.drawCountdown.isOver();  // the wait has ended before his yes
    g_ArticaftData.CmdGenerateHW(drawType, isFreeByNow ? DrawMode::free : DrawMode::gold);
}

void buyGem(const AlertParameters& chosen) { g_ArticaftData.CmdStoneBuy(uint32_t(chosen.number(1))); }

void wash(const AlertParameters& chosen)
{
    std::vector<bool> locks;
    for (int i = 4; i < chosen.count(); ++i) locks.push_back(chosen.number(i) != 0);
    g_ArticaftData.CmdWashStoneInfo(chosen.number(2), uint8_t(chosen.number(3)), locks);
}

void forget()
{
    g_ArticaftData.ClearDatas();
    ArticaftFrameLayer::isNeedGuide = false;
}
}  // namespace

const Feature& holyweaponFeature()
{
    static const Feature feature{
        .name = "holyweapon",
        .packets = {route({{900, 919}, 924, 925}, to(g_ArticaftData))},
        .tables = {{LoadStep::holyweapon, "Config/holyweapon.dat", into(g_HolyTemplateMgr)}},
        .leavingWorld = {{Leaving::articaft, forget}},
        .confirmed = {{AlertGoldType::drawHolyWeapon, drawForGold},
                      {AlertGoldType::buyGem, buyGem},
                      {AlertGoldType::washHolyWeapon, wash}},
        .rewards = {{{RewardType::holyWeapon}, lookOfWeapon}, {{RewardType::gem}, lookOfGem}},
        .newModules = {{kGemModule, [] { ArticaftFrameLayer::isNeedGuide = true; }}},
    };
    return feature;
}

}  // namespace zav
