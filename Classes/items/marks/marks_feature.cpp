// Everything the marks plug into the game.
#include "core/Feature.h"
#include "core/data/modules.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/UIFateGridBag.h"
#include "items/marks/UIMarkHunt.h"

namespace zav {

namespace {

std::optional<RewardLook> lookOfMark(const RewardVO& reward)
{
    const MarkTemplate* row = g_MarkTemplateMgr.GetMarkTpl(reward.value);
    if (!row) return std::nullopt;
    const std::string &first = row->bonuses[0].tip, &second = row->bonuses[1].tip;
    return RewardLook{.quality = row->quality,
                      .name = row->name,
                      .description = first + (first.empty() || second.empty() ? "" : "\n") + second,
                      .model = row->icon};
}

std::optional<RewardVO> ownedMark(uint64_t uid)
{
    const Player_Mark* mark = g_PlayerMarksManager.getMarkByUId(uid);
    if (!mark) return std::nullopt;
    return RewardVO{.type = uint8_t(RewardType::mark), .value = mark->markId, .count = mark->level};
}

Dialogue goHunting(uint32_t) { return UIMarkHunt::openOnce() ? Dialogue::closes : Dialogue::stays; }

void forgetMarks()
{
    g_PlayerMarksManager.ClearDatas();
    UIFateGridBag::isNeedGuide = false;
}
}  // namespace

const Feature& marksFeature()
{
    static const Feature feature{
        .name = "marks",
        .packets = {route({{110, 133}}, to(g_PlayerMarksManager))},
        .tables = {{LoadStep::mark, "Config/mark.dat", into(g_MarkTemplateMgr)}},
        .leavingWorld = {{Leaving::marks, forgetMarks}},
        .confirmed = {{AlertGoldType::callMarkHost, [](const AlertParameters&) { g_PlayerMarksManager.hunt.CmdCallupHost(); }},
                      {AlertGoldType::exchangeMark,
                       [](const AlertParameters& chosen) {
                           g_PlayerMarksManager.CmdMarkExchange(uint32_t(chosen.number(1)));
                       }}},
        .rewards = {{{RewardType::mark}, lookOfMark, ownedMark}},
        .npcFunctions = {{npcHuntsMarks, goHunting}},
        .newModules = {{kMarksModule, [] { UIFateGridBag::isNeedGuide = true; }}},
        .newDay = [] { g_PlayerMarksManager.beginDay(); },
        .expectsManyPackets = [] { return g_PlayerMarksManager.hunt.isRequested(); },
        .markPoints = [] { return g_PlayerMarksManager.fragments(); },
    };
    return feature;
}

}  // namespace zav
