#include "map/figures/IRoleBaseView.h"

#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/config/FigureTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/MapResourceManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "map/MapMode.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kPriority = 1;  // after the map, which does not swallow
constexpr Point kFeet{0.5f, 0.05f};
constexpr float kLoadInterval = 0.2f, kExitFrameSeconds = 0.125f;
constexpr float kPlaceholderHeight = 80;
constexpr const char* kModel = "model";
constexpr float kSlightestTurn = 5;  // degrees

float heading(RoleWalkPoint from, RoleWalkPoint to)
{
    return std::atan2(float(to.y - from.y), float(to.x - from.x)) * 180 / std::numbers::pi_v<float>;
}

// The points at which a path turns, and its last.
std::deque<RoleWalkPoint> corners(RoleWalkPoint from, const std::vector<RoleWalkPoint>& path)
{
    std::deque<RoleWalkPoint> kept;
    for (size_t i = 0; i + 1 < path.size(); from = path[i++])
        if (std::abs(heading(path[i], path[i + 1]) - heading(from, path[i])) > kSlightestTurn) kept.push_back(path[i]);
    kept.push_back(path.back());
    return kept;
}

bool mapTakesTouches() { return g_MapScene && !g_MapScene->isCovered() && MapScene::mode().mayWalk(); }

}  // namespace

bool isBystander(const RoleBaseVO& role) { return role.roleType == kPlayerRole && role.id != hero().id; }

IRoleBaseView::IRoleBaseView() : sprite_(add(make<AnimateLoaderSprite>(), 3))
{
    sprite_->setAnchor(kFeet);
    sprite_->fewestFrames = 1;
    setTouchEnabled(true);
}

// --- how it looks

void IRoleBaseView::takeRecord(const RoleBaseVO& record)
{
    record_ = record;
    sprite_->setName(record.name);
    if (record_.roleType == kExitRole) sprite_->secondsPerFrame = kExitFrameSeconds;
    IRoleBaseView::setPosXY(footPoint(record_.posX, record_.posY));
    if (index == 0 || isModelInMemory()) return loadModel();
    sprite_->prepView();
    every(this, kLoadInterval, kModel, [this, waits = index](float) mutable {
        if (--waits == 0 || isModelInMemory()) loadModel();
    });
}

bool IRoleBaseView::isModelInMemory() const { return MapResourceManager::modelActionResHash.contains(getModelSource()); }

void IRoleBaseView::changeModel(uint32_t modelId)
{
    record_.modelId = modelId;
    loadModel();
}

std::string IRoleBaseView::getModelSource() const
{
    const ConfigNpcModelVO* model = getModelVO();
    if (!model) return "";
    return record_.roleType == kNpcRole || record_.roleType == kExitRole ? model->npcresource : model->modelresource;
}

void IRoleBaseView::loadModel()
{
    unschedule(this, kModel);
    const std::string source = getModelSource();
    if (!source.empty()) return sprite_->setModelSoure(source, record_.actionState);
    logFault("%s has no model: %u", record_.name.c_str(), record_.modelId);
    sprite_->prepView();
}

void IRoleBaseView::runAction(int action)
{
    if (std::exchange(record_.actionState, action) != action) sprite_->setAction(action);
}

Rect IRoleBaseView::getFrameRect() const { return {{}, sprite_->size()}; }

float IRoleBaseView::headHeight() const
{
    const ConfigNpcModelVO* model = getModelVO();
    return model ? float(model->headcoord) : kPlaceholderHeight;
}

void IRoleBaseView::showShadow()
{
    auto* shadow = add(make<Sprite>(getUISpriteFrame("roleshadow")));
    shadow->setScale(0.3f);
    shadow->setOpacity(191);
    shadow->setAnchor(kFeet);
    shadow->setPosition(0, -shadow->size().height / 6);
}

void IRoleBaseView::showName(NameColor color)
{
    hideName();
    name_ = addLabel(record_.name, 10, color);
}

// With an edge: the ground behind it may have any colour.
ShaderLabelFX* IRoleBaseView::addLabel(const std::string& text, float fontSize, NameColor color)
{
    auto* label = add(make<ShaderLabelFX>(text, fontSize, getLabelColorByType(color)), {0, headHeight() + 10}, 5);
    label->setShadow(false);
    label->setOutline(1);
    return label;
}

void IRoleBaseView::hideName()
{
    if (name_) std::exchange(name_, nullptr)->removeSelf();
}

void IRoleBaseView::setDirection(bool left) { sprite_->setFlipX(left); }
bool IRoleBaseView::facesLeft() const { return sprite_->flipX(); }

// --- walking

void IRoleBaseView::setPosXY(Point point)
{
    setPosition(point);
    if (record_.roleType != kExitRole) setZ(int(skyline() - point.y));  // the lower one stands in front
    const RoleWalkPoint cell = cellAt(point);
    record_.posX = cell.x;
    record_.posY = cell.y;
}

void IRoleBaseView::setDestination(float x, float y)
{
    destination_ = {x, y};
    isWalking_ = true;
    runAction(kRunning);
    if (x != position().x) setDirection(x < position().x);
}

void IRoleBaseView::setPathArray(const std::vector<RoleWalkPoint>& path)
{
    if (path.empty()) return;
    path_ = corners({record_.posX, record_.posY}, path);
    headFor(path_.front());
}

void IRoleBaseView::headFor(RoleWalkPoint cell)
{
    const Point point = footPoint(cell.x, cell.y);
    setDestination(point.x, point.y);
}

void IRoleBaseView::walking()
{
    if (!isWalking_) return;
    const Point way = destination_ - position();
    const float left = way.length(), step = float(record_.speed);
    if (left >= step && left > 0) return setPosXY(position() + way * (step / left));
    setPosXY(destination_);
    stopWalking();
}

void IRoleBaseView::stopWalking()
{
    if (hasPath()) path_.pop_front();
    if (hasPath()) return headFor(path_.front());
    halt(kStanding);
    post(kPathWalkOver, record_.id);
}

void IRoleBaseView::halt(int action)
{
    isWalking_ = false;
    path_.clear();
    runAction(action);
}

// --- touches

void IRoleBaseView::setTouchEnabled(bool enabled) { enabled ? takeTouches(kPriority) : ignoreTouches(); }

float IRoleBaseView::touchHeight() const { return name_ ? name_->position().y + name_->size().height / 2 : headHeight(); }

bool IRoleBaseView::containsTouchLocation(const Touch& touch) const
{
    if (record_.roleType == kPlayerRole) return isSeenAt(touch.position);  // the ground beside him may be meant
    const float width = sprite_->size().width, height = touchHeight(), below = height * kFeet.y;
    return Rect(-width * kFeet.x, -below, width, height + below).contains(fromWorld(touch.position));
}

bool IRoleBaseView::isSeenAt(Point world) const { return sprite_->isSeenAt(world); }

// Their pictures have empty margins, which overlap: who is seen there is meant, and of several the one in front.
bool IRoleBaseView::isAnotherMeant(const Touch& touch) const
{
    const bool isSeen = isSeenAt(touch.position);
    return std::ranges::any_of(parent()->children(), [&](const Ref<Node>& child) {
        const auto* other = dynamic_cast<const IRoleBaseView*>(child.get());
        return other && other->takesTouches() && other->touchPriority() == touchPriority() &&
               other->containsTouchLocation(touch) && other->isSeenAt(touch.position) && (!isSeen || liesUnder(*other));
    });
}

bool IRoleBaseView::touchBegan(const Touch& touch)
{
    if (record_.roleType == kNoRole || !mapTakesTouches()) return false;
    if (!containsTouchLocation(touch) || isAnotherMeant(touch)) return false;
    log("点击的是%s", record_.name.c_str());
    setPressed(true);
    post(kRolePressed, record_);
    return true;
}

// Sliding off counts as letting go.
void IRoleBaseView::touchMoved(const Touch& touch)
{
    if (!containsTouchLocation(touch)) letGo();
}

void IRoleBaseView::touchEnded(const Touch&) { letGo(); }

void IRoleBaseView::letGo()
{
    if (!isPressed_) return;
    setPressed(false);
    if (mapTakesTouches()) post(kRoleReleased, record_);
}

void IRoleBaseView::setPressed(bool pressed)
{
    isPressed_ = pressed;
    sprite_->setHightlight(pressed && record_.roleType != kExitRole);
}

}  // namespace zav
