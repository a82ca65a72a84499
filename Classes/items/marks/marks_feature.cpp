// Everything the marks plug into the game.
#include "core/Feature.h"
#include "items/marks/MarkTemplateMgr.h"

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
}  // namespace

const Feature& marksFeature()
{
    static const Feature feature{
        .name = "marks",
        .tables = {{LoadStep::mark, "Config/mark.dat",
                    [](const std::string& file) { return g_MarkTemplateMgr.LoadConfig(file); }}},
        .rewards = {{{RewardType::mark}, lookOfMark}},
    };
    return feature;
}

}  // namespace zav
