#include "sidegame/ninjaroad/NinRoadView.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/pictures/CustomActions.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Components/windows/UIWindow2.h"
#include "Components/windows/WindowFrame.h"
#include "Net/messages/awaitedReplies.h"
#include "core/Feature.h"
#include "core/text/Language.h"
#include "core/text/commonTexts.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/SpriteFrameManager.h"
#include "engine/engine.h"
#include "map/tasks/TaskController.h"
#include "sidegame/ninjaroad/NinjaDataProxy.h"
#include "sidegame/ninjaroad/NinjaRoldController.h"
#include "sidegame/ninjaroad/RanklistPanel.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPriceOfCast = 2160, kNameHead = 2161, kScoreHead = 2162, kNoCasts = 2163, kNoContribution = 2164,
              kBestScore = 2165, kCastsLeft = 2166, kContribution = 2167, kScore = 2168, kNoReward = 2169, kRewardTitle = 2170;
constexpr size_t kBestThree = 3;

const NinjaDataProxy& data() { return *NinjaDataProxy::getInstance(); }
const PSVRNinjiaRoldInfo& state() { return data().state; }

bool isBusy() { return UIWindow2::refrenceIndex > 0 || isAwaited(PFamilyScoreInfo::code); }

void askForRules()
{
    if (!isBusy()) PFamilyScoreInfo::send();
}

void cast()
{
    if (isBusy() || !NinjaRoldController::getInstance().mayCast()) return;
    if (data().throwsLeft() == 0) return Alert::show(text(kNoCasts), 3, kWarningIcon);
    if (state().contribution < data().dedcontribution) return Alert::show(text(kNoContribution), 3, kWarningIcon);
    PCastdice::send();
}

class RewardBox : public WindowFrame {
public:
    explicit RewardBox(const std::vector<RewardVO>& rewards) : WindowFrame({180, 115}, "", {.panel = "tipPanelBg"})
    {
        label({90, 97}, text(kRewardTitle), kCentredText);
        for (const RewardVO& reward : rewards) {
            const bool isSilver = RewardType(reward.type) == RewardType::silver;
            if (!isSilver && RewardType(reward.type) != RewardType::fame) continue;
            const float y = isSilver ? 76 : 54;
            picture({57, y}, isSilver ? "copper" : "fame");
            label({75, y}, TaskController::getRewardStr(reward));
        }
        button({90, 23}, text(kOkCaption), [this] { close(); });
    }
};

}  // namespace

NinRoadView::NinRoadView()
{
    for (const char* sheet : {"ninjiaRold", "dice", "fightNum", "goeffect", "backeffect"}) useSheet(sheet);
    const Point corner{20, size().height - 102}, die{size().width - 46, size().height - 120};
    addRanking(corner);
    addFigures({size().width / 2, corner.y + 87});
    pictureButton(die, "ninjiaroldBtn", "ninjiaroldBtnTouch", cast);
    put(die - Point{0, 20}, createBMFontWith("使用骰子", "Fonts/contentFnt.fnt"));
    refreshOn(kNinjaRoadChanged);
    refreshOn(kNewDay);
}

void NinRoadView::addRanking(Point corner)
{
    box({corner, {125, 97}}, "bgPanel_B2")->setOpacity(200);
    for (const float y : {75.f, 32.f}) picture(corner + Point{62, y}, "bossListBgLine")->setScale(0.8f, 1);
    label(corner + Point{36, 85}, text(kNameHead), kCentredText);
    label(corner + Point{98, 85}, text(kScoreHead), kCentredText);
    Node* list = put(corner + Point{-19, 62}, make<Node>());
    keepFresh([list] {
        list->removeAll();
        for (size_t i = 0; i < std::min(kBestThree, state().ranks.size()); ++i)
            list->add(rankRow(state().ranks[i], false), {0, -14 * float(i)});
    });
    label(
        corner + Point{62, 24}, [] { return text(kBestScore, state().bestScore); }, kCentredText);

    auto link = make<MenuItem>(createBMFontWith("点击查看详细规则", "Fonts/contentFnt.fnt"), nullptr, nullptr, askForRules);
    link->setScale(0.7f);
    put(corner + Point{62, 10}, make<CCMyNormalMenu>(link));
}

void NinRoadView::addFigures(Point top)
{
    box({top - Point{64, 62}, {128, 72}}, "bossListBg");
    picture(top - Point{0, 9}, "bossListBgLine")->setScale(0.8f, 1);
    label(
        top, [] { return text(kCastsLeft, data().throwsLeft()); }, kCentredText);
    label(
        top - Point{0, 19}, [] { return text(kContribution, state().contribution); }, kCentredText);
    label(top - Point{0, 35}, text(kPriceOfCast, data().dedcontribution), kCentredText);
    label(
        top - Point{0, 51}, [] { return text(kScore, state().score); }, kCentredText);
}

void NinRoadView::showDice(int points, std::function<void()> then)
{
    auto* die = add(make<Sprite>(), director().center() - Point{40, 0});
    die->setName("die");
    playForever(die, SpriteFrameManager::getFightFrames("dice"), 1 / 32.f);
    const auto land = [die, points] {
        die->stopAction(kPlayingFrames);
        die->setFrame(getUISpriteFrame(formatText("diceresult_%d", points)));
    };
    die->run(sequence(ParabolaAction::createParabolaAction(1 + float(random01()), director().center() - Point{0, 10}),
                      call(land), delay(0.6f), fadeOut(0.3f), call(std::move(then)), vanish()));
}

void NinRoadView::playJump(int steps)
{
    if (steps == 0) return;
    auto* effect = add(make<Form>(Size{}), {size().width - 150, size().height - 105});
    effect->setName("sent on");
    effect->picture({-2, 0}, steps > 0 ? "ninjiaroad_go" : "ninjiaroad_back")->setAnchor({1, 0.5f});
    float x = 3;
    for (const char digit : std::to_string(std::abs(steps))) {
        Sprite* figure = effect->picture({x, 0}, std::string(steps > 0 ? "addblood_" : "hurt_") + digit);
        figure->setAnchor({0, 0.5f});
        x += figure->size().width;
    }
    effect->run(sequence(moveBy(0.7f, {-10, 0}), vanish()));
}

void NinRoadView::showReward(std::vector<RewardVO> rewards)
{
    after(this, 0.4f, "reward", [rewards = std::move(rewards)] {
        if (rewards.empty()) return Alert::show(text(kNoReward), 3, kWarningIcon);
        PopUpManager::addPopUp(make<RewardBox>(rewards));
    });
}

}  // namespace zav
