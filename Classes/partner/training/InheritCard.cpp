#include "partner/training/InheritCard.h"

#include "Components/pictures/figures.h"
#include "core/config/ConfigData.h"
#include "partner/training/PlayerInherit.h"
#include "sidegame/sidegame.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kBase = 2293, kTotal = 2294, kTraining = 8001, kPills = 8002, kFirstAttribute = 50001;
constexpr Point kFirstCell{58, 22};
constexpr Size kCell{52, 19};
constexpr ColorStyle kHeading = kCreamText, kSum = kYellowText, kGain = kGreenText;
}  // namespace

InheritHead::InheritHead(const PlayerPartner& partner, const ConfigPartnerVO& config)
    : head(put({0, 0}, make<HeadWithLevel>(config.modelid, int(config.class_), partner.level)))
{
    head->setName("head of " + partner.name());
    label({0, -36}, partner.name(), kCentredText);
    label({0, -48}, GetJobName(int(config.class_)), {.color = kBrownText, .anchor = kCentred});
}

InheritCard::InheritCard(const PlayerPartner& partner, const ConfigPartnerVO& config, const InheritOutcome* outcome)
    : InheritHead(partner, config)
{
    if (outcome) head->setLevel(outcome->level, kGreen);
    label({0, 35}, beastStageName(uint32_t(outcome ? outcome->tailPowerStage : partner.tailPowerStage)), {.anchor = kCentred})
        ->setColor(beastStageColorOf(partner.id));
    int column = 0;
    for (const int heading : {kBase, kTraining, kPills, kTotal}) cell(++column, 0, text(heading), kHeading);
    const ConfigPartnerBattleVO* battle = ConfigData::GetPartnerBattleTpl(partner.id);
    if (!battle) return;

    const int32_t bases[] = {battle->ninjitsu, battle->magic, battle->leixlaeg};
    for (uint8_t i = 0; i < std::size(bases); ++i) {
        const int row = i + 1;
        const uint32_t trained = partner.educateValues[i], pills = partner.goldPills.GetGoldPillSumValue(i);
        int64_t total = int64_t(bases[i]) + trained + pills;
        box({kFirstCell.x - 14, kFirstCell.y - kCell.height * (float(row) - 0.5f) - 1, 250, 2}, "segmentLine");
        cell(0, row, text(kFirstAttribute + i), kHeading);
        cell(1, row, std::to_string(bases[i]));
        const ShaderLabelFX* ofTraining = cell(2, row, std::to_string(trained));
        const ShaderLabelFX* ofPills = cell(3, row, std::to_string(pills));
        if (outcome) {
            addGain(*ofTraining, outcome->trainingGain[i]);
            addGain(*ofPills, outcome->pillGain[i]);
            total += outcome->trainingGain[i] + outcome->pillGain[i];
        }
        cell(4, row, std::to_string(total), kSum);
    }
}

ShaderLabelFX* InheritCard::cell(int column, int row, const std::string& words, ColorStyle color)
{
    return label(kFirstCell + Point{kCell.width * float(column), -kCell.height * float(row)}, words,
                 {.color = color, .anchor = kCentred});
}

void InheritCard::addGain(const ShaderLabelFX& value, uint32_t gain)
{
    label({value.bounds().right() + 1, value.position().y}, formatText("+%d", gain), {.color = kGain});
}

}  // namespace zav
