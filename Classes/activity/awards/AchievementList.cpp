#include "activity/awards/AchievementList.h"

#include "Components/pictures/UIRewardItemNode.h"
#include "activity/looks.h"
#include "core/text/Util.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTimeLeft = 5004, kTimesLeft = 5005;
}

AchievementList::AchievementList(uint32_t id)
{
    setOrigin({3, 0});
    setSize(layOut("UIStudio/Achieve_cell.ExportJson").size());
    const AchieveTemplate* row = g_AchievementConfig.GetAchieveTpl(id);
    const AchieveData* record = g_AchievementData.GetAchieveData(id);
    if (!row || !record) return;

    put("mPnlachicon", make<Sprite>(getIconSource(row->icon)));
    write("mPnlname", row->name);
    write("mPnldesc", row->description);
    label("mPnlcondition", formatText("%s %d/%d", row->requirements[0].description, record->progress, record->target),
          {.color = record->status == AchieveStatus::inProgress ? kRedText : kGreenText});
    addLimits(*row, *record);

    const RewardVO reward{.type = row->reward_type, .value = row->reward_id, .count = row->reward_parameter};
    put("mPnlitemgroup", make<UIRewardItemNode>(reward));
    widget("Imgcounticon").setVisible(row->point != 0);
    if (row->point != 0) write("mPnlcount", Util::monetarySimplification(row->point));
    addControl(*record);
}

void AchievementList::write(const char* widget, const std::string& words)
{
    const Size room = Form::widget(widget).size();
    label(widget, words, {.color = kBlackText, .wrapsAt = room.width, .highest = room.height})
        ->setShadow(false);  // ink on paper
}

// Side by side, from the right.
void AchievementList::addLimits(const AchieveTemplate& row, const AchieveData& record)
{
    const TextLook look{.color = kBlueText, .anchor = {1, 0.5f}};
    const bool isLimited = row.limit_num != 0 && record.remainCount != 0;
    const auto* count = label("mPnltime", isLimited ? text(kTimesLeft, record.remainCount) : "", look);
    if (row.valid_days == 0 && row.open_year == 0) return;
    auto* time = countdown(
        "mPnltime", [end = record.remainTime] { return end.left(); }, look,
        [](unsigned left) { return left > 0 ? text(kTimeLeft, Util::getTimeOfDay(left)) : ""; });
    if (isLimited) time->setPosition(count->bounds().left() - 6, time->position().y);
}

void AchievementList::addControl(const AchieveData& record)
{
    if (record.status != AchieveStatus::waiting) {
        picture("mPnlcontrol", record.status == AchieveStatus::rewarded ? "achieveComplete" : "achieveUncomplete");
        return;
    }
    button("mPnlcontrol", text(kClaim), [id = record.id] { AchievementData::SendAchieveFetchReward(id); },
           {.waitsFor = AchievementData::kFetch})
        ->setName(formatText("fetch%u", record.id));
}

}  // namespace zav
