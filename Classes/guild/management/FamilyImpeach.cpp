#include "guild/management/FamilyImpeach.h"

#include "Components/pictures/UIProgressCtrl.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Scheduler.h"
#include "guild/FamilyConfigData.h"
#include "guild/FamilyData.h"
#include "guild/management/FamilyManagement.h"
#include "guild/members/looks.h"

#include <utility>

namespace zav {

using namespace engine;
using Stage = Impeachment::State;

namespace {

constexpr int kNotYet = 11070, kLeaderAway = 11071, kPleaseVote = 11072, kHasVoted = 11073, kTimeLeft = 11074,
              kStartedBy = 11075, kBegin = 12114, kAgree = 12115, kDisagree = 12116, kResult = 12117, kAgreed = 12118,
              kDisagreed = 12119;
constexpr Size kPage = FamilyManagement::kPageSize;

const Impeachment& vote() { return g_FamilyData.impeachment; }
bool mayBegin() { return vote().state == Stage::possible; }
bool mayVote() { return vote().state == Stage::running && vote().canVote == 1; }
bool hasVoted() { return vote().state == Stage::running && vote().canVote == 0; }

std::string situation()
{
    const std::string& leader = g_FamilyData.info.leaderName;
    if (mayBegin()) return text(kLeaderAway, leader, Util::getTimeOfDay(vote().leaderOfflineSeconds));
    if (mayVote()) return text(kPleaseVote, leader, vote().starterName);
    if (hasVoted()) return text(kHasVoted, leader);
    if (vote().state != Stage::impossible) return "";
    return text(kNotYet, Util::getTimeOfDay(FamilyConfigData::getInstance().offlineTime));
}

std::string timeLeft(unsigned seconds) { return mayVote() || hasVoted() ? text(kTimeLeft, Util::getTimeOfDay(seconds)) : ""; }

// Only the server knows the outcome.
void askWhenTimeIsUp(float)
{
    if (vote().state != Stage::impossible && vote().ends.isOver() && !vote().isFinal) FamilyData::SendFamilyEmpeachInfo();
}

}  // namespace

FamilyImpeach::FamilyImpeach() : Form(kPage)
{
    observe(this, kImpeachmentChanged, [this, shown = vote().state]() mutable {
        if (std::exchange(shown, vote().state) != vote().state) rest();  // the next vote begins where he looks at the last one
        if (children().empty()) addViews();
        refresh();
    });
    observe(this, kImpeachmentRunsAlready, [](const Note& note) {
        *note.get<bool>() = true;
        FamilyData::SendFamilyEmpeachInfo();
    });
    FamilyData::SendFamilyEmpeachInfo();
}

void FamilyImpeach::addViews()
{
    const float middle = kPage.width / 2, buttons = kPage.height / 3;
    const TextLook wide{.fontSize = 12, .anchor = {0.5f, 0}, .wrapsAt = kPage.width - 30};
    label({middle, 150}, situation, wide)->setAlign(Align::center);
    auto* starter = label(
        {middle, 128}, [] { return text(kStartedBy, vote().starterName); }, wide);
    starter->setAlign(Align::center);
    showIf(starter, hasVoted);

    const auto addVote = [&](float x, int caption, bool agrees) {
        const auto cast = [agrees] { FamilyData::SendFamilyEmpeachVote(agrees); };
        showIf(button({x, buttons}, text(caption), cast, {.waitsFor = FamilyData::kEmpeachVote}), mayVote);
    };
    addVote(kPage.width / 3, kAgree, true);
    addVote(kPage.width * 2 / 3, kDisagree, false);
    showIf(button({middle, buttons}, text(kBegin), FamilyData::SendFamilyEmpeach, {.waitsFor = FamilyData::kEmpeach}),
           mayBegin);
    showIf(button({middle, buttons}, text(kResult), [] { PopUpManager::addPopUp(make<FamilyEmpeachResult>()); }), hasVoted);
    countdown(
        {middle, buttons - 28}, [] { return vote().ends.left(); }, kCentredText, timeLeft);
    every(this, 1, "ask", askWhenTimeIsUp);
}

FamilyEmpeachResult::FamilyEmpeachResult() : WindowFrame({200, 160}, "", {.panel = "tipPanelBg", .darkness = 0})
{
    put({100, 142}, createBMFontWith("查看投票", "Fonts/contentFnt.fnt"));
    addVotes(116, kAgreed, vote().agreeCount);
    addVotes(76, kDisagreed, vote().disagreeCount);
    button({100, 26}, text(kOkCaption), [this] { close(); });
}

void FamilyEmpeachResult::addVotes(float y, int caption, int votes)
{
    const int members = g_FamilyData.info.memberCount, percent = members == 0 ? 0 : votes * 100 / members;
    label({100, y}, text(caption, votes, percent), kCentredText);
    auto* bar = put({100, y - 16}, make<UIProgressCtrl>(make<Sprite>(getUISpriteFrame("gemprocessBg")),
                                                        make<Sprite>(getUISpriteFrame("gemprocessValue"))));
    bar->setAnchor(kCentred);
    bar->HideBkSlot();
    bar->HideValueLabel();
    bar->setMaximumValue(100);
    bar->setValue(percent);
}

}  // namespace zav
