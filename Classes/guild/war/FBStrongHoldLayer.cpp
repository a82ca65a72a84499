#include "guild/war/FBStrongHoldLayer.h"

#include "Components/buttons/UIHelpMark.h"
#include "Components/questions/Alert.h"
#include "core/text/Util.h"
#include "engine/base/Scheduler.h"
#include "guild/battlefield/FamilyHoldDefencePlayerLayer.h"
#include "guild/war/FBStrongHoldIcon.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

#include <algorithm>

namespace zav {

using namespace engine;
using Phase = eStringHoldType;

namespace {

constexpr int kOwnsNoHold = 12121, kYieldIsReady = 12122, kBet = 12144, kOwnReports = 12217, kOnlyDefenders = 12233;
constexpr Size kMap{480, 320};
constexpr Point kHoldPlaces[FamilyBattleData::kHolds] = {{272, 230}, {138, 165},   {405, 85},    {64, 85},
                                                         {405, 217}, {47.5f, 230}, {252, 119.5f}};
constexpr Size kTrack{180, 8};
constexpr Color kNotReached{200, 0, 0};

FamilyBattleData& war = g_FamilyBattleData;

struct Step {
    const char *caption, *frame;
};

Step stepOf(Phase phase)
{
    const auto isDefended = [](const StrongHoldInfo& hold) { return hold.defender.isMine(); };
    switch (phase) {
        case Phase::bidding:
            return {"竞拍", "bidding"};
        case Phase::prepare:
            if (war.myPost == GuildPost::leader && std::ranges::any_of(war.holdList, isDefended)) return {"备战", "readyFight"};
            return {"下注", "bet"};
        case Phase::fighting:
            return {"交战", "fight"};
        default:
            return {"空闲", "free"};
    }
}

BitmapLabel* drawStep(Form& form, Point at, Phase phase, bool isReached)
{
    const Step step = stepOf(phase);
    form.picture(at + Point{0, 5}, formatText("fbHold_state_%s_%d", step.frame, isReached ? 2 : 1));
    BitmapLabel* caption = form.bitmapLabel(at - Point{0, 10}, getLanguageById(step.caption), "iconFnt");
    caption->setScale(0.7f);
    if (!isReached) caption->setColor(kNotReached);
    return caption;
}

std::string ownHoldLine(unsigned secondsToYield)
{
    if (std::ranges::none_of(war.holdList, [](const StrongHoldInfo& hold) { return hold.owner.isMine(); }))
        return text(kOwnsNoHold);
    return secondsToYield > 0 ? Util::getTimeOfDay(secondsToYield) : text(kYieldIsReady);
}

void openLineUp(uint32_t holdId)
{
    const WarView view = war.getMyView(holdId);
    if (!defends(view)) return Alert::show(text(kOnlyDefenders));
    if (FamilyHoldDefencePlayerLayer::live()) return;
    FamilyBattleData::cmdHoldDefenceInfo(holdId);
    PopUpManager::addPopUp(make<FamilyHoldDefencePlayerLayer>(holdId, view == WarView::defenceLeader));
}

void onHold(uint32_t holdId)
{
    const StrongHoldInfo* hold = war.hold(holdId);
    if (!hold) return;
    switch (war.holdState) {
        case Phase::bidding:
            war.biddingTag = holdId;
            return FamilyBattleData::sendBiddingBaseInfo();
        case Phase::prepare:
            return hold->hasBothSides() ? openLineUp(holdId) : Alert::show(text(kNoBattleHere));
        case Phase::fighting:
        case Phase::free:
            return hold->hasBothSides() ? FamilyBattleController::sendEnterHoldField(holdId) : Alert::show(text(kNoBattleHere));
    }
}

void showHelp()
{
    std::vector<std::string> titles, stories;
    for (const FamilyBattle_QuestionMark& entry : g_FamilyBattleConfig.questionMarks) {
        titles.push_back(entry.des1_title);
        stories.push_back(entry.des1_story);
    }
    PopUpManager::addPopUp(true, make<UIHelpMark>(titles, stories));
}

}  // namespace

FBStrongHoldLayer::FBStrongHoldLayer() : LiveWindow(0)
{
    setCovers(Covers::screen);
    countAsWindow();
    useSheet(kWarSheet);
    useSheet(kVictorySheet);

    const Point middle = size().center();
    coverScreen(*add(make<Sprite>(getUISource("world"))));
    redrawn(middle - kMap.center(), [](Form& map) {
        for (uint32_t id = FamilyBattleData::kHolds; id >= 1; --id)
            map.put(kHoldPlaces[id - 1], make<FBStrongHoldIcon>(id, [id] { onHold(id); }));
    });
    addTitleBar({middle.x, size().height - 22});
    addPhaseBar({middle.x, 24});
    addButtons(24);

    refreshOn(kWarChanged);
    every(this, 0.1f, "phases", [](float) { FamilyBattleController::keepTime(); });
}

void FBStrongHoldLayer::addTitleBar(Point middle)
{
    const Rect bar = picture(middle, "WndBkTitleBar")->bounds();
    bitmapLabel({bar.left() + 25, middle.y}, getLanguageById("忍村制霸"), "titleFnt")->setAnchor({0, 0.5f});
    redrawn(middle, [](Form& part) { drawStep(part, {-80, 0}, war.holdState, true)->setName("phase"); });
    countdown({middle.x - 60, middle.y}, [] { return war.phaseEnds.left(); });
    picture({middle.x + 30, middle.y}, "fbHold_state_rewardIcon");
    countdown(
        {middle.x + 46, middle.y}, [] { return war.nextResource.left(); }, {}, ownHoldLine);
    const auto close = [this] { PopUpManager::removePopUp(this); };
    closeButton({bar.right() - 19, middle.y}, close);
}

void FBStrongHoldLayer::addPhaseBar(Point middle)
{
    picture(middle, "fbHold_state_bg_1");
    redrawn(middle - Point{kTrack.width / 2, 0}, [](Form& bar) {
        const float step = kTrack.width / 3;
        const int passed = std::clamp(int(war.holdState) - 1, 0, 3);
        bar.box({{0, 1}, kTrack}, "fbHold_state_bg_2");
        if (passed > 0) bar.box({0, 1, step * float(passed), kTrack.height}, "fbHold_state_bg_3");
        for (int i = 0; i <= 3; ++i) drawStep(bar, {step * float(i), 0}, Phase(i + 1), i <= passed);
    });
    helpButton(middle + Point{kTrack.width / 2 + 30, 0}, showHelp);
}

void FBStrongHoldLayer::addButtons(float y)
{
    showIf(button({55, y}, text(kBet), FamilyBattleData::cmdFamilyHoldBetinfo), [] { return war.holdState != Phase::bidding; });
    showIf(button({size().width - 55, y}, text(kOwnReports), FamilyBattleData::sendMyFamilyBattle),
           [] { return war.holdState == Phase::fighting || war.holdState == Phase::free; });
}

}  // namespace zav
