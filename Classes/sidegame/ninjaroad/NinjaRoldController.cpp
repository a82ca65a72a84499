#include "sidegame/ninjaroad/NinjaRoldController.h"

#include "Components/pictures/ShaderSprite.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/messages/awaitedReplies.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/engine.h"
#include "mainui/screen/MainUiLayer.h"
#include "map/figures/RoleView.h"
#include "map/scene/HeroWalk.h"
#include "map/scene/MapScene.h"
#include "sidegame/ninjaroad/NinRoadView.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"
#include "sidegame/ninjaroad/RanklistPanel.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kNoStanding = 2159;
enum Event { kStart, kGreen, kRed, kBlue, kEnd };

NinjaDataProxy& data() { return *NinjaDataProxy::getInstance(); }
PSVRNinjiaRoldInfo& state() { return data().state; }

bool hasNoMove() { return state().square == data().board().last() || state().throwsLeft == 0; }

void holdMainScreen(bool holds)
{
    if (MainUiLayer* screen = MainUiLayer::live()) screen->setWalkingState(holds);
}

std::string frameOf(int event, bool isVisited)
{
    if (event == kStart) return "ninjiarold_start";
    if (event == kEnd) return "ninjiarold_end";
    const std::string color = event == kRed ? "red" : event == kBlue ? "blue" : "green";
    return "ninjiarold_" + color + (isVisited ? "_gray" : "");
}

}  // namespace

NinjaRoldController& NinjaRoldController::getInstance()
{
    static auto* only = new NinjaRoldController;
    return *only;
}

// --- coming and going

void NinjaRoldController::enter(int gameId)
{
    if (isActive()) return;
    data().loadConfig(false);
    data().gameId = gameId;
    data().board().enter();
}

void NinjaRoldController::start()
{
    data().loadConfig(false);
    endChain();
    view_ = g_MapScene->getModeLayer()->add(make<NinRoadView>());  // it holds the sheets
    squares_ = g_MapScene->getHoweLayer()->add(make<Node>());
    createBoxes();
    observe<std::string>(this, kPathWalkOver, [this](const auto& id) {
        if (isWalking_ && id == hero().id) pathWalkOver();
    });
    onMissedReply(this, PFamilyTriggerEvent::code, [this] { endChain(); });
    walkStart_ = state().square;
    if (const ChequerVO* square = data().board().find(walkStart_)) g_MapScene->walk().putOn(square->cell);
    const bool isEventDue = walkStart_ != 0 && walkStart_ != data().board().last() && !state().visited.contains(state().square);
    if (isEventDue) changePos();
    data().walksFreely = hasNoMove();  // the state may have come before the map told which game this is
}

void NinjaRoldController::reset(const MapVO&)
{
    if (isActive()) dispose();
}

void NinjaRoldController::dispose()
{
    stopObserving(this);
    endChain();
    data().gameId = 0;
    state().ranks.clear();
    state().visited.clear();
    if (view_) view_->removeSelf();
    view_ = nullptr;
}

bool NinjaRoldController::mayWalk() const { return data().walksFreely && !isWalking_; }
bool NinjaRoldController::mayCast() const { return !isInChain_ && !isAwaited(PCastdice::code); }

void NinjaRoldController::createBoxes()
{
    if (!squares_) return;
    squares_->removeAll();
    for (const auto& [id, square] : data().board().squares) {
        const bool isVisited = state().visited.contains(uint8_t(id));
        const auto frame = getUISpriteFrame(frameOf(square.event, isVisited));
        auto* shown = squares_->add(make<GraySprite>(frame, isVisited), square.place());
        const ChequerVO* next = data().board().find(id + 1);
        if ((square.event == kRed || square.event == kBlue) && next && next->cell.x < square.cell.x) shown->setScale(-1, 1);
    }
}

// --- from the server

void NinjaRoldController::ninjaRoldProtocolHandler(NetPacket& packet)
{
    PacketReader in(packet);
    switch (packet.opcode()) {
        case PSVRNinjiaRoldInfo::code:
            state() = PSVRNinjiaRoldInfo::read(in);
            data().isNewDay = false;
            data().loadConfig(false);
            data().walksFreely = !isInChain_ && hasNoMove();  // where his last cast ends an event is due
            return post(kNinjaRoadChanged);
        case PCastdice::code:
            return diceHandler(PCastdice::read(in));
        case PFamilyTriggerEvent::code:
            return triggerHandler(PFamilyTriggerEvent::read(in));
        case PNinjiaRoldRankChange::code:
            state().ranks = PNinjiaRoldRankChange::read(in).ranks;
            return post(kNinjaRoadChanged);
        case PFamilyScoreInfo::code:
            return ninjiafamily(PFamilyScoreInfo::read(in));
    }
}

void NinjaRoldController::ninjiafamily(const PFamilyScoreInfo& reply)
{
    if (reply.result != 0) return Alert::show(text(kNoStanding), 3, kWarningIcon);
    if (isActive() && isWished(reply.code)) RanklistPanel::openOnce(reply);
}

// --- the chain of a cast

void NinjaRoldController::diceHandler(const PCastdice& reply)
{
    data().isNewDay = false;
    if (reply.result != 0) post(kNinjaRoadChanged);  // the new day may have brought no casts
    if (reply.result != 0 || !isActive()) return endChain();
    isInChain_ = true;
    holdMainScreen(true);
    data().walksFreely = false;  // where this cast ends an event is due
    state().throwsLeft = reply.throwsLeft;
    state().square = reply.square;
    state().contribution = reply.contribution;
    view_->showDice(reply.points, [this] {
        post(kNinjaRoadChanged);
        gotoChequer();
    });
}

void NinjaRoldController::gotoChequer()
{
    const int target = state().square, step = target > walkStart_ ? 1 : -1;
    std::vector<RoleWalkPoint> path;
    for (int id = walkStart_; id != target; id += step) {
        const ChequerVO* square = data().board().find(id + step);
        if (!square) break;
        path.push_back(square->cell);
    }
    if (path.empty() || !g_MapScene->getHeroView()) return pathWalkOver();
    isWalking_ = true;
    holdMainScreen(true);
    g_MapScene->toPath(hero().id, path);
}

void NinjaRoldController::pathWalkOver()
{
    isWalking_ = false;
    if (data().walksFreely) return endChain();
    changePos();
}

void NinjaRoldController::changePos()
{
    if (!data().board().find(state().square) || !PFamilyTriggerEvent::send(state().square)) return endChain();
    isInChain_ = true;
    walkStart_ = state().square;
    state().visited.insert(state().square);
    createBoxes();
}

void NinjaRoldController::triggerHandler(const PFamilyTriggerEvent& reply)
{
    if (reply.result != 0 || !isActive()) return endChain();
    log("事件触发，总积分数 %d ，前进格子数 %d", int(reply.score), reply.square - walkStart_);
    const bool endsHere = reply.square == state().square;
    if (endsHere)
        endChain();
    else
        sendOnTo(reply.square);
    if (RoleView* hero = g_MapScene->getHeroView(); hero && reply.score != state().score)
        hero->addNinjiaroadPointEffect(int(std::max(reply.score, state().score) - std::min(reply.score, state().score)));
    state().score = reply.score;
    state().bestScore = reply.bestScore;
    post(kNinjaRoadChanged);
    data().walksFreely = endsHere && reply.showsRewards;  // where he is sent on to an event is due
    if (reply.showsRewards) view_->showReward(reply.rewards);
}

void NinjaRoldController::sendOnTo(int square)
{
    if (const ChequerVO* from = data().board().find(state().square)) {
        const FrameList frames = SpriteFrameManager::getFightFrames(square < state().square ? "backeffect" : "goeffect");
        auto* effect = g_MapScene->getHoweLayer()->add(make<Sprite>(), from->place());
        after(effect, 0.5f, "begins", [=] { playOnce(effect, frames, 0.0625f, [effect] { effect->removeSelf(); }); });
    }
    state().square = uint8_t(square);
    after(view_.get(), 1, "walks on", [this] { gotoChequer(); });
    view_->playJump(square - walkStart_);
}

void NinjaRoldController::endChain()
{
    isWalking_ = isInChain_ = false;
    holdMainScreen(false);
}

}  // namespace zav
