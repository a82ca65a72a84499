#include "sidegame/gemroad/GemRoldView.h"

#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/messages/awaitedReplies.h"
#include "core/config/FigureTables.h"
#include "core/text/Language.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/engine.h"
#include "holyweapon/HolyTemplateMgr.h"
#include "holyweapon/holyweapon.h"
#include "map/figures/RoleView.h"
#include "map/scene/MapScene.h"
#include "sidegame/gemroad/GemRoldController.h"
#include "sidegame/gemroad/GemRoldDataProxy.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kNoPaidMoves = 2127, kCardsSteps = 2132, kChooseCard = 2133, kMovesLeft = 11053;
constexpr float kCardStep = 52;

GemRoldController& road() { return GemRoldController::getInstance(); }
const PSVRGemRoadInfo& state() { return GemRoldDataProxy::getInstance()->state; }

Ref<Form> cardSelector()
{
    auto selector = make<Form>(Size{});
    selector->add(make<ColorLayer>(kBlack, 200), {-140, 25})->setSize({280, 20});
    selector->label({0, 35}, text(kChooseCard), kCentredText);
    float x = -kCardStep * float(state().cards.size() - 1) / 2;
    for (const int steps : state().cards) {
        const auto play = [steps] { road().selectStep(GemRoldController::Move::card, steps); };
        selector->pictureButton({x, -10}, "gemSelectNormal", "gemSelectTouched", play)->setName("card");
        selector->bitmapLabel({x, -10}, text(kCardsSteps, steps), "torvik");
        x += kCardStep;
    }
    return selector;
}

Ref<Node> gemIcon(const hwGemTemplate& gem, uint32_t count)
{
    auto icon = make<Form>(Size{});
    icon->setName("rising gem");
    icon->setPassesOpacity(true);
    const Sprite* picture = icon->picture({0, 0}, gem.iconid);
    if (count >= 2) icon->label({picture->size().width / 2 + 10, 0}, formatText("X%d", count))->setOutline(1);
    return icon;
}

void keepOverHero(Node& node)
{
    const RoleView* hero = g_MapScene ? g_MapScene->getHeroView() : nullptr;
    if (!hero) return;
    const float head = hero->getModelVO() ? float(hero->getModelVO()->headcoord) : 0;
    node.setPosition(hero->position() + Point{g_MapScene->getMapPositionX(), head + 30});
}

}  // namespace

GemRoldView::GemRoldView()
{
    for (const char* sheet : {"gemstone", "gamstone", "gem_getgemeffect"}) useSheet(sheet);
    const Point paid{38, 190}, drawn{size().width - 38, 190};
    addButton({38, 270}, "gembox", "gembox_touch", "宝石箱", openGemShop);
    addButton(paid, "gemGold", "gemGoldTouch", "指定步数", [this] { onPaidSteps(); });
    addButton(drawn, "gemFree", "gemFreeTouch", "抽取步数", [this] { onFreeSteps(); });
    label(
        paid + Point{0, 28}, [] { return text(kMovesLeft, state().goldMoves); }, kCentredText)
        ->setOutline(1);
    label(
        drawn + Point{0, 28}, [] { return text(kMovesLeft, state().freeMoves); }, kCentredText)
        ->setOutline(1);
    selector_ = add(make<Node>(), director().center() + Point{0, 55});
    keepFresh([this] { showCards(); });
    refreshOn(kGemRoadChanged);
}

void GemRoldView::addButton(Point at, const char* frame, const char* pressed, const char* caption, std::function<void()> act)
{
    pictureButton(at, frame, pressed, [act = std::move(act)] {
        if (!road().isMoving()) act();
    });
    put(at - Point{0, 18}, createBMFontWith(caption, "Fonts/contentFnt.fnt"));
}

void GemRoldView::onPaidSteps()
{
    if (road().isGlowing()) return road().clearGlowItems();
    if (state().goldMoves == 0) return Alert::show(text(kNoPaidMoves), 3, kWarningIcon);
    road().showGlowStepItem();
    selector_->removeAll();
    road().followShadow();
}

void GemRoldView::onFreeSteps()
{
    if (!selector_->children().empty() || isAwaited(PGemDrawCard::code) || road().isMoving()) return;
    road().clearGlowItems();
    if (!state().cards.empty()) return showCards();
    PGemDrawCard::send();
    road().followShadow();
}

void GemRoldView::showCards()
{
    selector_->removeAll();
    selector_->restUnlessTapped();  // after a move the other card comes back by itself: he may be tapping the map there
    if (!state().cards.empty() && !road().isMoving() && !road().isGlowing()) selector_->add(cardSelector());
}

void GemRoldView::showRewards(const std::vector<RewardVO>& rewards)
{
    for (size_t i = 0; i < rewards.size(); ++i) {
        if (RewardType(rewards[i].type) != RewardType::gem) continue;
        if (const hwGemTemplate* gem = g_HolyTemplateMgr.GetGemTpl(rewards[i].value))
            addIcon(int(i), gemIcon(*gem, rewards[i].count));
    }
}

void GemRoldView::addIcon(int place, Ref<Node> icon)
{
    Node* overHero = add(make<Node>());
    everyFrame(overHero, "follows", [overHero](float) { keepOverHero(*overHero); });  // who is still walking up
    Node* gem = overHero->add(std::move(icon));
    gem->setVisible(false);
    auto* effect = overHero->add(make<Sprite>());
    const auto moveStone = [=] {
        effect->removeSelf();
        gem->setVisible(true);
        gem->run(together(fadeOut(1), moveBy(1, {0, 30})));
        overHero->run(sequence(delay(1), vanish()));
    };
    after(effect, 1.5f * float(place), "begins",
          [=] { playOnce(effect, SpriteFrameManager::getFightFrames("gem_getgemeffect"), 0.1f, moveStone); });
}

}  // namespace zav
