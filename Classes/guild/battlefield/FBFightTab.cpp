#include "guild/battlefield/FBFightTab.h"

#include "engine/ui/TextField.h"
#include "guild/battlefield/FBFightChat.h"
#include "guild/battlefield/FBFightGo.h"
#include "guild/battlefield/ReportList.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/pieces.h"
#include "mainui/chat/MainUiData.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kLastArena = 12181, kThirdArena = 12182, kSecondArena = 12183, kFirstArena = 12184, kChat = 12185,
              kCommand = 12186;
constexpr float kTabHeight = 23;
const FamilyBattleData& war = g_FamilyBattleData;
}  // namespace

FBFightTab::FBFightTab()
    : Form(kPage),
      hasChat_(war.getMyView() != WarView::onlooker),
      hasCommand_(war.getMyView() == WarView::attackLeader && !war.battle().isDecided()),
      marksArena_(war.holdState == eStringHoldType::fighting)
{
    box({{}, kPage}, "bgPanel_B2");
    page_ = add(make<Node>());
    redrawn({0, kPage.height}, [this](Form& strip) { drawTabs(strip); });
    choose(hasCommand_ ? command : firstArena);

    observe(this, kAttackFought, [this] { onAttackFought(); });
    observe(this, kGuildHistoryArrived, [this] {
        if (current_ == chat && page_->children().empty()) page_->add(make<FBFightChat>(kPage));
    });
}

void FBFightTab::drawTabs(Form& strip)
{
    const struct {
        Tab tab;
        int caption;
        float left, width;
        bool isShown = true;
    } tabs[] = {
        {lastArena, kLastArena, 4, 44},     {thirdArena, kThirdArena, 50, 40},         {secondArena, kSecondArena, 92, 40},
        {firstArena, kFirstArena, 134, 40}, {command, kCommand, 259, 50, hasCommand_}, {chat, kChat, 311, 45, hasChat_}};

    for (const auto& one : tabs) {
        if (!one.isShown) continue;
        const Rect place{one.left, 0, one.width, kTabHeight};
        const auto frame = getUISpriteFrame(one.tab == current_ ? "fbTabBG2" : "fbTabBG1");
        strip.touchable(place.center(), make<NineSlice>(frame, place.size), [this, tab = one.tab] {
            if (tab != current_) choose(tab);
        });
        strip.label(place.center(), text(one.caption), kCentredText);
        if (marksArena_ && !war.battle().isDecided() && one.tab <= lastArena && one.tab == war.battle().fightArena)
            strip.picture({place.right() - 6, place.top() - 5}, "fbAttIcon")->setScale(0.5f);
    }
}

void FBFightTab::choose(Tab tab)
{
    current_ = tab;
    refresh();
    page_->removeAll();
    reports_ = nullptr;
    if (tab == chat) return MainUiData::sendRequestOfflineMSG(CHAT_CHANNEL_TYPE::guild);
    if (tab == command) return page_->addChild(make<FBFightGo>(kPage).get());
    reports_ = page_->add(make<ReportList>(Size{kPage.width - 10, kPage.height - 8}, war.getMyView()), {5, 4});
    reportsSeen_ = 0;
    listNewReports();
}

// The newest stays in view, unless he has scrolled up to older ones.
void FBFightTab::listNewReports()
{
    const bool showsNewest = reports_->offset().y >= 0;
    const size_t listed = reports_->count();
    for (const auto& all = war.battle().reports; reportsSeen_ < all.size(); ++reportsSeen_)
        if (all[reportsSeen_].arena == current_) reports_->addReport(all[reportsSeen_]);
    if (!showsNewest || reports_->count() == listed) return;
    reports_->scrollToBottom();
    reports_->restUnlessTapped();  // a finger on its way was meant for another report
}

void FBFightTab::onAttackFought()
{
    if (war.battle().isDecided() && !isWriting(page_)) {
        if (current_ == command) hasCommand_ = false;
        return choose(firstArena);
    }
    refresh();
    if (reports_) listNewReports();
}

}  // namespace zav
