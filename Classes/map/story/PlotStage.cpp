#include "map/story/PlotStage.h"

#include "Components/pictures/playFrames.h"
#include "core/ui/MapBackground.h"
#include "engine/base/Scheduler.h"
#include "map/figures/PlotRoleView.h"
#include "map/figures/effects.h"
#include "map/scene/ScrollMapLayer.h"
#include "map/story/plotActor.h"

#include <algorithm>
#include <limits>

namespace zav {

using namespace engine;

namespace {
PlotRoleView& asFigure(const Ref<Node>& node) { return static_cast<PlotRoleView&>(*node); }
}  // namespace

PlotStage::PlotStage(const ConfigScenePlayMovie& movie, const MapVO* background) : movie_(movie), background_(background)
{
    MapResourceManager::addRes(background);
    if (background) setOLMaplayer(background->olfiletype, this);
    for (ScrollMapLayer** layer : {&ground_, &figures_, &effects_}) {
        *layer = add(make<ScrollMapLayer>());
        (*layer)->mapWidth = background ? int(background->width) : std::numeric_limits<int>::max();
    }
    changeMapPos(movie.camerapos);
    placeCamera(cameraGoal_);
    setBgMaplayer(background, ground_, ground_->position().x);
    everySixtieth(this, "update", [this] { update(); });
}

void PlotStage::onExit()
{
    Node::onExit();
    MapResourceManager::removeRes(background_);
}

void PlotStage::update()
{
    const float step = 2 * float(ROLE_SPEED);
    if (camera_ != cameraGoal_) placeCamera(std::clamp(cameraGoal_, camera_ - step, camera_ + step));
    // A copy: an arrival brings the next actions, with figures that come and go.
    for (const Ref<Node>& figure : std::vector(figures_->children()))
        if (figure->isRunning()) asFigure(figure).walking();
}

void PlotStage::placeCamera(float x)
{
    camera_ = x;
    for (ScrollMapLayer* layer : {ground_, figures_, effects_}) layer->updatePosition(x);
    ground_->loopMapItem();
}

// --- actors

PlotRoleView* PlotStage::figure(int id) const { return figures_->child<PlotRoleView>(id); }

void PlotStage::addRoleView(int id, Point foot, bool facesLeft)
{
    const auto cast = movie_.actors.find(uint32_t(id));
    const int side = cast == movie_.actors.end() ? 0 : cast->second.ismine;
    auto* figure = figures_->add(make<PlotRoleView>(plotActor(id), side), kOwnZ, id);
    figure->setPosXY(foot);
    figure->setDirection(facesLeft);
}

void PlotStage::moveRoleView(int id, Point foot, bool removeOnArrival)
{
    leaving_.erase(id);
    if (removeOnArrival) leaving_.insert(id);
    figure(id)->setDestination(foot.x, foot.y);
}

void PlotStage::onArrival(int id)
{
    if (leaving_.erase(id)) figures_->removeTag(id);
}

bool PlotStage::isAnybodyWalking() const
{
    return std::ranges::any_of(figures_->children(), [](const Ref<Node>& figure) { return asFigure(figure).isWalking(); });
}

// --- effects

Sprite* PlotStage::addEffect(Point foot)
{
    auto* effect = effects_->add(make<Sprite>(), foot);
    effect->setName("effect");
    effect->setAnchor({0.5f, 0.05f});
    return effect;
}

void PlotStage::playEffect(const FrameList& frames, Point foot, int times, std::function<void()> whenAllAreOver)
{
    ++playingOnce_;
    const auto end = [this, whenAllAreOver = std::move(whenAllAreOver)] {
        if (--playingOnce_ == 0) whenAllAreOver();
    };
    addEffect(foot)->run(
        sequence(delay(kEffectDelay), repeat(animate(frames, kEffectFrameSeconds), times), call(end), vanish()));
}

void PlotStage::loopEffect(const FrameList& frames, Point foot, int untilAction)
{
    Sprite* effect = addEffect(foot);
    effect->setTag(untilAction);
    playForever(effect, frames, kEffectFrameSeconds);
}

void PlotStage::endEffectAt(int action)
{
    while (Node* effect = effects_->child(action)) effect->removeSelf();
}

}  // namespace zav
