#include "map/guide/Tutorial.h"

#include "Net/messages/wishes.h"
#include "activity/activity.h"
#include "core/Door.h"
#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/base/Scheduler.h"
#include "engine/ui/TextField.h"
#include "mainui/mainui.h"
#include "map/MapMode.h"
#include "map/dungeons/SweepView.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideLayer.h"
#include "map/guide/GuideTipLayer.h"
#include "map/guide/GuideUI.h"
#include "map/guide/guidedTasks.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"
#include "map/story/PlotController.h"
#include "map/tasks/CopyTaskMenu.h"
#include "map/tasks/TaskDataProxy.h"
#include "partner/partner.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kHighestVip = 12366;
constexpr int kAboutTaskIcon = 1, kAboutBag = 23;  // of the guide's texts
constexpr int kTasksBeforeOwnGuide[] = {10, 21};   // the partners that they bring get a guide of their own
constexpr Size kBagHole{45, 45};

const ConfigGuide* recordOf(GuideKind kind) { return RuleTables::getGuideData(uint8_t(kind)); }

// The VIP level may be told after the gold, so the next one is that which his gold does not reach.
std::string rechargeWords(const ConfigGuide& record)
{
    for (int level = hero().vipLevel + 1; level <= highestVipLevel(); ++level)
        if (const uint32_t needed = goldForVipLevel(level); needed > hero().rechargeGold)
            return formatText(record.guidedesc, hero().rechargeGold, needed - hero().rechargeGold, level);
    return text(kHighestVip, hero().rechargeGold, highestVipLevel());
}

void greet(const std::string& words)
{
    const auto talk = make<GuideCommonLayer>(words, GuideCommonLayer::Stands::inTheMiddle);
    talk->showBlackBg();
    talk->whenClosed = [] {
        CopyTaskMenu::showGuide();
        GameGuideController::showHalfRoleView(getGuideDes(kAboutTaskIcon), true);
    };
    GuideLayer::live()->say(talk);
}

void pointToBag()
{
    GuideCommonLayer& talk = GameGuideController::showHalfRoleView(getGuideDes(kAboutBag), false);
    talk.showBlackBg();
    talk.whenClosed = [] {
        menuBottomCallBack(MainButton::bag);
        GameGuideController::showMaskBgLayer(Rect(unfoldedPlace(MainButton::bag, isUnlocked) - kBagHole.center(), kBagHole));
    };
}

void speak(GuideKind kind, const ConfigGuide& record)
{
    if (kind == GuideKind::greeting) return greet(record.guidedesc);
    if (kind == GuideKind::bag) return pointToBag();
    const auto offers = kind == GuideKind::shop ? GuideTipLayer::Offers::wayToShop : GuideTipLayer::Offers::nothing;
    GuideLayer::live()->say(
        make<GuideTipLayer>(kind == GuideKind::recharge ? rechargeWords(record) : record.guidedesc, offers));
}

void showGuideTip(GuideKind kind)
{
    if (!recordOf(kind)) return;
    Tutorial::tellInTown("guide " + std::to_string(int(kind)), [kind]() -> Node* {
        if (const ConfigGuide* record = recordOf(kind)) speak(kind, *record);  // an update may have taken it away
        return nullptr;  // the guide's own layer tells when she has finished
    });
}

}  // namespace

bool isTriggerOf(GuideKind kind, uint32_t levelOrTask) { return recordOf(kind) && recordOf(kind)->triggerparam == levelOrTask; }

Tutorial::Tutorial()
{
    observe(this, kMapChanged, [this] { playGuideHandler(); });
    observe<int>(this, kModuleOpened, [this](auto module) {
        announced_ = module;
        GuideUI::moduleOpenHandler(announced_);
    });
    observe<int>(this, kTaskRewarded, &Tutorial::onTaskRewarded);
    observe(this, kLevelChanged, [] {
        if (isTriggerOf(GuideKind::bag, hero().level)) showGuideTip(GuideKind::bag);
    });
    observe(this, kRechargedGoldChanged, [] {
        if (!isRechargeOpen()) showGuideTip(GuideKind::recharge);
    });
    everyFrame(this, "news", [this](float) { tellNext(); });
}

// --- the occasions

void Tutorial::playGuideHandler()
{
    if (MapScene::mapType() != kTownMap) return;
    const ConfigGuide* greeting = recordOf(GuideKind::greeting);
    if (greeting && TaskDataProxy::isInState(greeting->triggerparam, taskOffered)) showGuideTip(GuideKind::greeting);
}

void Tutorial::onTaskRewarded(int taskId)
{
    const bool hasOwnGuide = std::ranges::count(kTasksBeforeOwnGuide, taskId) > 0;
    if (!hasOwnGuide && taskMakesPartnerRecruitable(uint32_t(taskId))) return showGuideTip(GuideKind::newPartner);
    if (isTriggerOf(GuideKind::shop, uint32_t(taskId))) return showGuideTip(GuideKind::shop);
    if (uint32_t(taskId) == kFirstCopyTask) openDoor(Door::activityPage);
}

// --- one after the other

void Tutorial::onModuleVisited() { isVisiting_ = !PlayerDataProxy::isModuleOpenEffectPlay(announced_); }

void Tutorial::tellInTown(const std::string& name, Tell tell, std::function<bool()> isStillNews)
{
    Tutorial* tutorial = live();
    if (!tutorial) return;
    std::erase_if(tutorial->news_, [&](const News& older) { return older.name == name; });
    tutorial->news_.push_back({name, std::move(tell), std::move(isStillNews)});
}

bool Tutorial::isFree() const
{
    if (MapScene::mapType() != kTownMap || g_MapScene->isLoading() || MapScene::isChanging()) return false;
    if (mapData().isInFight || PlotController::isActive() || SweepView::live()) return false;
    if (isVisiting_ || isTrainingResultOpen() || isWriting(g_MapScene)) return false;
    // Between two steps of a guidance the guide is idle.
    if (PlayerDataProxy::isModuleOpenEffectPlay(announced_) && !PopUpManager::isPopUpClear()) return false;
    return GuideLayer::live()->isIdle();
}

void Tutorial::tellNext()
{
    const bool hasLeft = PopUpManager::isPopUpClear() && !isAnyWished();
    if (hasLeft || !GuideLayer::live()->isIdle()) isVisiting_ = false;
    if (told_) isVisiting_ = true;

    std::erase_if(news_, [](const News& news) { return !news.isStillNews(); });
    const bool hasModules = !hero().newModules.empty() && !hero().newModulesWait;
    if ((news_.empty() && !hasModules) || !isFree()) return;
    g_MapScene->stopHeroBaseWalking();  // or he would arrive meanwhile, and a dialogue lie over what she shows
    g_MapScene->forgetTouchedRole();
    if (news_.empty()) return PlayerDataProxy::openNextModule();
    const News next = std::move(news_.front());
    news_.erase(news_.begin());
    PopUpManager::removeAllPopUp();
    told_ = next.tell();
}

}  // namespace zav
