#include "engine/scene/Node.h"

#include "engine/base/Attempts.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Touch.h"

#include <algorithm>
#include <numbers>

namespace engine {

static constexpr int kRest = 0x5e57;  // an action's tag
static unsigned nextOrder = 0;

static std::vector<Node*>& nodesWithActions()
{
    static auto* all = new std::vector<Node*>;  // outlives every node
    return *all;
}

static std::vector<Node*>& opaqueNodes()
{
    static auto* all = new std::vector<Node*>;
    return *all;
}

static const Node* firstSeen = nullptr;  // what is drawn before it would be hidden; null from there on

Node::~Node()
{
    setOpaque(false);
    for (const Ref<Node>& child : children_) child->parent_ = nullptr;
    if (inActionList_) std::ranges::replace(nodesWithActions(), this, nullptr);
}

// --- children

void Node::addChild(Node* child, int z, int tag)
{
    if (!child) return;
    Ref<Node> kept = child;
    if (child->parent_) child->parent_->remove(child, false);
    if (z != kOwnZ) child->z_ = z;
    if (tag != kNoTag) child->tag_ = tag;
    child->order_ = nextOrder++;
    child->parent_ = this;
    if (!children_.empty() && children_.back()->z_ > child->z_) unsorted_ = true;
    children_.push_back(kept);
    if (running_) child->enter();
}

void Node::remove(Node* child, bool cleanup)
{
    if (!child || child->parent_ != this) return;
    Ref<Node> kept = child;
    child->exit();
    if (cleanup) child->cleanUp();
    if (child->parent_ != this) return;  // its onExit has removed it
    child->parent_ = nullptr;
    children_.erase(std::ranges::find(children_, kept));
}

void Node::removeTag(int tag, bool cleanup) { remove(child(tag), cleanup); }

void Node::removeAll(bool cleanup)
{
    const auto children = children_;
    for (const Ref<Node>& child : children) remove(child.get(), cleanup);
}

void Node::removeSelf(bool cleanup)
{
    if (parent_) parent_->remove(this, cleanup);
}

const std::vector<Ref<Node>>& Node::children() const
{
    if (unsorted_) {
        unsorted_ = false;
        std::ranges::sort(children_, {}, [](const Ref<Node>& n) { return std::pair(n->z_, n->order_); });
    }
    return children_;
}

Node* Node::child(int tag) const
{
    auto found = std::ranges::find(children_, tag, [](const Ref<Node>& n) { return n->tag_; });
    return found == children_.end() ? nullptr : found->get();
}

bool Node::isInside(const Node& other) const
{
    for (const Node* n = this; n; n = n->parent_)
        if (n == &other) return true;
    return false;
}

bool Node::liesUnder(const Node& other) const
{
    if (isInside(other)) return false;
    if (other.isInside(*this)) return true;
    for (const Node* mine = this; mine->parent_; mine = mine->parent_)
        for (const Node* its = &other; its->parent_; its = its->parent_)
            if (mine->parent_ == its->parent_) return std::pair(mine->z_, mine->order_) < std::pair(its->z_, its->order_);
    return false;
}

void Node::setZ(int z)
{
    if (z == z_) return;
    z_ = z;
    order_ = nextOrder++;
    if (parent_) parent_->unsorted_ = true;
}

// --- place and shape

void Node::setPosition(Point p) { position_ = p; }
void Node::setAnchor(Point anchor) { anchor_ = anchor; }
void Node::setIgnoresAnchor(bool ignores) { ignoresAnchor_ = ignores; }
void Node::setSize(Size size) { size_ = size; }
void Node::setScale(float x, float y) { scale_ = {x, y}; }
void Node::setRotation(float degrees) { rotation_ = degrees; }

Transform Node::toParent() const
{
    const Point pivot{anchor_.x * size_.width, anchor_.y * size_.height};
    const Point at = ignoresAnchor_ ? position_ + pivot : position_;
    Transform t{scale_.x, 0, 0, scale_.y, 0, 0};
    if (rotation_ != 0) {
        const float angle = -rotation_ * std::numbers::pi_v<float> / 180, cos = std::cos(angle), sin = std::sin(angle);
        t = {cos * scale_.x, sin * scale_.x, -sin * scale_.y, cos * scale_.y, 0, 0};
    }
    const Point turned = t(pivot);
    t.tx = at.x - turned.x;
    t.ty = at.y - turned.y;
    return t;
}

Transform Node::toWorld() const
{
    Transform t = toParent();
    for (const Node* n = parent_; n; n = n->parent_) t = n->toParent() * t;
    return t;
}

Rect Node::bounds() const { return toParent().bounds({{}, size_}); }
bool Node::holds(Point world) const { return Rect({}, size_).contains(fromWorld(world)); }

// --- look

bool Node::isShown() const
{
    for (const Node* n = this; n; n = n->parent_)
        if (!n->visible_) return false;
    return true;
}

void Node::setOpacity(int opacity) { opacity_ = uint8_t(std::clamp(opacity, 0, 255)); }
void Node::setColor(Color color) { color_ = color; }

void Node::setOpaque(bool opaque)
{
    if (opaque == isOpaque_) return;
    isOpaque_ = opaque;
    opaque ? opaqueNodes().push_back(this) : void(std::erase(opaqueNodes(), this));
}

bool Node::fills(Size screen) const
{
    constexpr float kRounding = 0.1f;  // points: no pixel has its middle in there
    const Point low{kRounding, kRounding}, high{screen.width - kRounding, screen.height - kRounding};
    const auto isFilledBy = [&](const Node& node, const Rect& own) {
        const Transform world = node.toWorld();
        const Rect seen = world.bounds(own);
        return world.b == 0 && world.c == 0 && seen.contains(low) && seen.contains(high);
    };
    if (opacity_ < 255 || !isFilledBy(*this, {{}, size_})) return false;
    for (const Node* n = this; n; n = n->parent_)
        if (!n->visible_ || (n->passesOpacity_ && n->opacity_ < 255) || (n->clip_ && !isFilledBy(*n, *n->clip_))) return false;
    return true;
}

void Node::visitScreen(Renderer& renderer)
{
    for (const Node* node : opaqueNodes())
        if (node->running_ && node->isInside(*this) && node->fills(size_) && (!firstSeen || firstSeen->liesUnder(*node)))
            firstSeen = node;
    visit(renderer, {}, 1);
    firstSeen = nullptr;
}

void Node::visit(Renderer& renderer, const Transform& parent, float parentOpacity)
{
    if (!visible_ || (firstSeen && !firstSeen->isInside(*this))) return;
    if (firstSeen == this) firstSeen = nullptr;
    const Transform world = parent * toParent();
    shownOpacity_ = parentOpacity * float(opacity_) / 255;
    const float passedOn = passesOpacity_ ? shownOpacity_ : parentOpacity;

    if (clip_) renderer.pushClip(world.bounds(*clip_));
    const auto& all = children();
    size_t next = 0;
    for (; next < all.size() && all[next]->z_ < 0; ++next) all[next]->visit(renderer, world, passedOn);
    renderer.pushTransform(world);
    if (!firstSeen) draw(renderer);
    renderer.popTransform();
    for (; next < all.size(); ++next) all[next]->visit(renderer, world, passedOn);
    if (clip_) renderer.popClip();
}

// --- life in the running tree

void Node::enter()
{
    if (running_) return;
    running_ = true;
    onEnter();
    const auto children = children_;  // a child may come or go in another's onEnter
    for (const Ref<Node>& child : children)
        if (running_ && child->parent_ == this) child->enter();
}

void Node::exit()
{
    if (!running_) return;
    running_ = false;
    onExit();
    const auto children = children_;
    for (const Ref<Node>& child : children) child->exit();
}

void Node::cleanUp()
{
    stopActions();
    unschedule(this);
    const auto children = children_;
    for (const Ref<Node>& child : children) child->cleanUp();
}

// --- actions

Action* Node::run(Ref<Action> action)
{
    if (!inActionList_) nodesWithActions().push_back(this);
    inActionList_ = true;
    action->restart();
    action->freshTurns_ = 1;
    actions_.push_back(action);
    return action.get();
}

void Node::stopActions()
{
    const ActionList all = actions_;
    for (const Ref<Action>& action : all) action->halt(*this);
    forgetEndedActions();
}

void Node::stopAction(int tag)
{
    if (Ref<Action> found = action(tag)) {
        found->halt(*this);
        forgetEndedActions();
    }
}

Action* Node::action(int tag) const
{
    auto found = std::ranges::find_if(actions_, [&](const Ref<Action>& a) { return a->tag() == tag && !a->isHalted(); });
    return found == actions_.end() ? nullptr : found->get();
}

void Node::rest(float seconds)
{
    stopAction(kRest);
    if (seconds > 0) run(delay(seconds))->setTag(kRest)->freshTurns_ = 2;  // he sees it after the first, which may be slow
}

void Node::restUnlessTapped()
{
    if (!touchUnderWay()) rest();
}

bool Node::rests() const { return action(kRest) || (parent_ && parent_->rests()); }

// An action may stop itself and others of this node, and start new ones: those wait for the next turn.
void Node::runActions(float seconds)
{
    runsActions_ = true;
    Attempts attempts;
    const size_t now = actions_.size();
    for (size_t i = 0; i < now; ++i) {
        Ref<Action> action = actions_[i];
        // The turn before may have been a slow one, which built the window that now slides in: that is no time of the slide.
        float left = seconds;
        if (action->freshTurns_ > 0) {
            --action->freshTurns_;
            left = std::min(seconds, kFrameSeconds);
        }
        if (action->isHalted()) continue;
        bool isOver = true;  // also when it throws
        attempts.run([&] { isOver = action->step(*this, left); });
        if (isOver) action->halt(*this);
    }
    runsActions_ = false;
    forgetEndedActions();
    attempts.end();
}

void Node::forgetEndedActions()
{
    if (!runsActions_) std::erase_if(actions_, [](const Ref<Action>& a) { return a->isHalted(); });
}

void runActions(float seconds)
{
    std::vector<Node*>& all = nodesWithActions();
    Attempts attempts;
    const size_t now = all.size();
    for (size_t i = 0; i < now; ++i)
        if (Node* node = all[i]; node && !node->isPaused()) attempts.run([=] { node->runActions(seconds); });
    std::erase_if(all, [](Node* node) {
        if (node && node->actions_.empty()) node->inActionList_ = false;
        return !node || node->actions_.empty();
    });
    attempts.end();
}

size_t runningActions()
{
    size_t count = 0;
    for (const Node* node : nodesWithActions())
        if (node) count += node->actions_.size();
    return count;
}

}  // namespace engine
