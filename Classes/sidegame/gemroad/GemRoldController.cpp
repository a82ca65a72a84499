#include "sidegame/gemroad/GemRoldController.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/questions/spendGold.h"
#include "Components/questions/toastResult.h"
#include "Net/messages/awaitedReplies.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Language.h"
#include "engine/engine.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapScene.h"
#include "sidegame/gemroad/GemRoldDataProxy.h"
#include "sidegame/gemroad/GemRoldView.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr const char* kShadow = "shadowPlayer";
constexpr int kShadowsName = 12234, kLongestPaidMove = 6, kStartEvent = 0, kRainbowEvent = 7;
constexpr int kDrawRefused = 2124, kMoveRefused = 2125, kTriggerRefused = 2126;
constexpr ResultToast kToasts[] = {{PGemDrawCard::code, kAnyRefusal, kDrawRefused, kWarningIcon},
                                   {PGemUseCard::code, kAnyRefusal, kMoveRefused, kWarningIcon},
                                   {PGemTrigger::code, kAnyRefusal, kTriggerRefused, kWarningIcon}};
constexpr const char* kSquares[] = {"gemrold_orange", "gemrold_white", "gemrold_red",   "gemrold_yellow",
                                    "gemrold_purple", "gemrold_blue",  "gemrold_green", "gemrold_color"};

GemRoldDataProxy& data() { return *GemRoldDataProxy::getInstance(); }
PSVRGemRoadInfo& state() { return data().state; }

float scaleOf(const ChequerVO& square) { return square.event == kStartEvent || square.event == kRainbowEvent ? 1 : 0.8f; }

Ref<Sprite> pictureOf(const ChequerVO& square)  // empty for an event that is not known
{
    if (square.event < 0 || square.event >= std::ssize(kSquares)) return make<Sprite>();
    auto picture = make<Sprite>(getUISpriteFrame(kSquares[square.event]));
    picture->setScale(scaleOf(square) * std::min(MapConfig::MAP_SCALE, 1.f));
    return picture;
}

void takeCardHandler(const PGemDrawCard& reply)
{
    if (toastResult(kToasts, reply.code, reply.result)) return;
    state().freeMoves = reply.freeMoves;
    state().cards = reply.cards;
    post(kGemRoadChanged);
}

void dropCard(int steps)
{
    std::vector<uint8_t>& cards = state().cards;
    if (const auto card = std::ranges::find(cards, steps); card != cards.end()) cards.erase(card);
}

}  // namespace

GemRoldController& GemRoldController::getInstance()
{
    static auto* only = new GemRoldController;
    return *only;
}

// --- coming and going

void GemRoldController::enter()
{
    if (!isActive() && data().loadConfig(false)) data().board().enter();
}

void GemRoldController::start()
{
    dispose();
    data().loadConfig(false);
    view_ = g_MapScene->getModeLayer()->add(make<GemRoldView>());  // it holds the sheets
    createBoxs();
    addShadow();
    observe<std::string>(this, kPathWalkOver, [this](const auto& id) {
        if (id == kShadow) pathWalkOver();
    });
    gotoChequer(state().steps);
    followShadow();
}

void GemRoldController::dispose()
{
    stopObserving(this);
    isMoving_ = false;
    clearGlowItems();
    if (shadow_ && g_MapScene) g_MapScene->removeShadowRole(kShadow);
    if (view_) view_->removeSelf();
    view_ = nullptr;
}

void GemRoldController::createBoxs()
{
    for (const auto& [id, square] : data().board().squares) g_MapScene->getHoweLayer()->add(pictureOf(square), square.place());
}

void GemRoldController::addShadow()
{
    RoleBaseVO figure = hero();
    figure.id = kShadow;
    figure.name = text(kShadowsName);
    if (const ChequerVO* square = data().board().find(state().square)) {
        figure.posX = square->cell.x;
        figure.posY = square->cell.y;
    }
    shadow_ = RoleView::createRoleView(g_MapScene->getRoleLayer());
    shadow_->index = 1;
    shadow_->setPlayerVO(figure);
    shadow_->setTouchEnabled(false);
    const ChequerVO* next = data().board().find(data().squareAfter(1));
    if (next && next->cell.x < figure.posX) shadow_->setDirection(true);
    g_MapScene->addShadowRole(kShadow, shadow_.get());
}

// Where the two would hide each other, he keeps a little ahead: the six squares stay in view.
void GemRoldController::followShadow()
{
    if (!shadow_) return;
    Point place{shadow_->position().x, 3 * cellHeight()};
    if (std::abs(shadow_->position().y - place.y) < 2 * cellHeight())
        place.x += (shadow_->facesLeft() ? -1.5f : 1.5f) * cellWidth();
    g_MapScene->setHeroDistination(place.x, place.y, true);
}

// --- paying for steps

// None behind square 0, where every walk ends.
void GemRoldController::showGlowStepItem()
{
    clearGlowItems();
    glows_ = g_MapScene->getHoweLayer()->add(make<Node>());
    const int stepsToStart = data().board().last() + 1 - state().square;
    for (int steps = 1; steps <= std::min(kLongestPaidMove, stepsToStart); ++steps) {
        const ChequerVO* square = data().board().find(data().squareAfter(steps));
        if (!square) continue;
        auto* glow = glows_->add(make<Sprite>(getUISpriteFrame("gemTrigger")), square->place());
        glow->setAnchor({0.5f, 0});
        glow->setScale(scaleOf(*square));

        auto area = make<Node>();
        area->setSize(pictureOf(*square)->bounds().size);
        auto item = make<MenuItem>(area, nullptr, nullptr, [this, steps] {
            if (!isMoving()) spendGold(AlertGoldType::gemRoadSteps, {data().getGoldGem(), steps});
        });
        item->setName("walk " + std::to_string(steps));
        glows_->add(make<CCMyNormalMenu>(item), square->place());
    }
}

void GemRoldController::clearGlowItems()
{
    if (glows_) glows_->removeSelf();
    glows_ = nullptr;
}

// --- a move: the request, the walk, what waits at its end

bool GemRoldController::isMoving() const { return isMoving_ || isAwaited(PGemUseCard::code) || isAwaited(PGemTrigger::code); }

void GemRoldController::selectStep(Move move, int steps)
{
    if (!isActive() || isMoving()) return;
    if (move == Move::card) {
        if (std::ranges::count(state().cards, steps) == 0) return;
        if (steps == 0) {
            dropCard(0);
            return post(kGemRoadChanged);
        }
        playedCard_ = steps;
    }
    PGemUseCard::send(uint8_t(move), uint8_t(steps));
}

void GemRoldController::protocolHandler(NetPacket& packet)
{
    PacketReader in(packet);
    switch (packet.opcode()) {
        case PSVRGemRoadInfo::code:
            state() = PSVRGemRoadInfo::read(in);
            data().mostFreeMoves = std::max(data().mostFreeMoves, state().freeMoves);
            return post(kGemRoadChanged);
        case PGemDrawCard::code:
            return takeCardHandler(PGemDrawCard::read(in));
        case PGemUseCard::code:
            return useCardHandler(PGemUseCard::read(in));
        case PGemTrigger::code:
            return triggerHandler(PGemTrigger::read(in));
    }
}

void GemRoldController::useCardHandler(const PGemUseCard& reply)
{
    state().steps = reply.steps;
    if (toastResult(kToasts, reply.code, reply.result)) return;
    if (Move(reply.mode) == Move::paid) {
        state().goldMoves = reply.movesLeft;
    } else {
        state().freeMoves = reply.movesLeft;
        dropCard(playedCard_);
    }
    clearGlowItems();
    gotoChequer(reply.steps);
    post(kGemRoadChanged);
}

void GemRoldController::gotoChequer(int steps)
{
    isMoving_ = steps > 0 && isActive();
    if (!isMoving_) return;
    std::vector<RoleWalkPoint> path;
    for (int step = 1; step <= steps; ++step) {
        const int square = data().squareAfter(step);
        if (const ChequerVO* row = data().board().find(square)) path.push_back(row->cell);
        if (square == 0) break;
    }
    if (path.empty() || !shadow_) return pathWalkOver();
    g_MapScene->toPath(kShadow, path);
}

void GemRoldController::pathWalkOver()
{
    state().square = uint8_t(data().squareAfter(std::exchange(state().steps, 0)));
    isMoving_ = false;
    PGemTrigger::send(state().square);
    followShadow();
}

void GemRoldController::triggerHandler(const PGemTrigger& reply)
{
    state().steps = reply.steps;
    isMoving_ = isActive() && reply.steps > 0;
    post(kGemRoadChanged);
    if (toastResult(kToasts, reply.code, reply.result) || !isActive()) return;
    if (isMoving_) after(view_.get(), 1, "further", [this] { gotoChequer(state().steps); });
    view_->showRewards(reply.rewards);
}

}  // namespace zav
