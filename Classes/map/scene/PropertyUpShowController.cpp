#include "map/scene/PropertyUpShowController.h"

#include "Components/texts/UIEffectMoveUp.h"
#include "core/config/TaskTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "map/figures/effects.h"
#include "map/tasks/TaskDataProxy.h"
#include "map/tasks/taskRewards.h"

#include <string>
#include <vector>

namespace zav {

using namespace engine;

namespace {

constexpr const char* kTick = "next effect";
constexpr float kInterval = 0.2f, kDigitsOverlap = 8, kLineHeight = 26;
constexpr Point kUnderLevelUp{0, -28};

// "Power +120", in the middle of the screen.
Ref<Node> powerNumber(int change)
{
    frames().addSheet("UI/fightNum.plist");
    const auto line = make<Node>();
    float x = 0;
    const auto append = [&](const std::string& frame, float scale, float gap) {
        auto* sprite = line->add(make<Sprite>(getUISpriteFrame(frame)), Point{x, 0});
        sprite->setName(frame);
        sprite->setAnchor({0, 0.5f});
        sprite->setScale(scale);
        x += sprite->bounds().size.width + gap;
    };
    const bool isGain = change > 0;
    append(isGain ? "fightPower_+" : "fightPower_-", 0.75f, 0);
    for (char c : (isGain ? "+" : "") + std::to_string(change))
        append(std::string(isGain ? "addblood_" : "hurt_") + c, 1, -kDigitsOverlap);

    line->setPosition(director().center() - Point{x / 2, 0});
    line->setPassesOpacity(true);
    return line;
}

}  // namespace

PropertyUpShowController::PropertyUpShowController(Node& layer) : layer_(layer), powerShelves_(*layer.add(make<Node>(), 1))
{
    observe(this, kLevelChanged, [this] { showEffect(PropertyUpEnum::level, hero().level); });
    observe<int>(this, kPowerChanged, &PropertyUpShowController::changeFightValue);
    observe<int>(this, kTaskRewarded, &PropertyUpShowController::rewardTaskHandler);
}

void PropertyUpShowController::changeFightValue(int powerBefore)
{
    showEffect(PropertyUpEnum::power, int(hero().power - uint32_t(powerBefore)));
}

void PropertyUpShowController::rewardTaskHandler(int taskId)
{
    const TaskConfigVO* task = TaskTables::getTaskConfigById(uint32_t(taskId));
    if (!task) return log("PropertyUpShowController::rewardTaskHandler======ERROR!");
    // Not among the pop-ups: the guide's tip or the module that the same task brings closes those.
    layer_.add(make<UIEffectMoveUp>(rewardsOf(*task)), kUnderLevelUp, 1);
}

void PropertyUpShowController::showEffect(PropertyUpEnum kind, int value)
{
    queue_.push_back({kind, value});
    if (isScheduled(this, kTick)) return;
    every(this, kInterval, kTick, [this](float) { playNext(); });
    playNext();
}

// The tick outlasts the last effect: one that comes right after it still waits its turn.
void PropertyUpShowController::playNext()
{
    if (queue_.empty()) return unschedule(this, kTick);
    const PropertyUpInfo effect = queue_.front();
    queue_.pop_front();
    if (effect.kind == PropertyUpEnum::level)
        layer_.add(passingEffect("levelup"), director().center())->setName("levelup");
    else if (effect.value != 0)
        showPower(effect.value);
}

// All rise equally far, so the earlier ones move up a line. They do so in their shelves, which carry them as they rise.
void PropertyUpShowController::showPower(int change)
{
    float height = kLineHeight * float(powerShelves_.children().size());
    for (const Ref<Node>& shelf : powerShelves_.children()) {
        shelf->stopActions();
        shelf->run(moveTo(kInterval / 2, {0, height}));
        height -= kLineHeight;
    }
    Node* shelf = powerShelves_.add(make<Node>());
    shelf->add(powerNumber(change))
        ->run(sequence(easeOut(moveBy(2, {0, director().size().height / 4}), 2), fadeOut(0.15f),
                       call([shelf] { shelf->removeSelf(); })));
}

}  // namespace zav
