#pragma once
// The scene tree. Design points, y up; rotation in degrees clockwise. A parent holds its children and draws them by z, then
// in order of adding; those with a z below 0 lie behind the parent itself. Opacity and tint do not reach children unless a
// node is told to pass its opacity on: then it reaches all that hangs below it.
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/scene/Actions.h"

#include <limits>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class Renderer;

class Node : public Object {
public:
    static constexpr int kNoTag = -1;
    static constexpr int kOwnZ = std::numeric_limits<int>::min();  // when added: the child keeps its z

    Node() = default;
    ~Node() override;

    // --- children. The child comes back as its own type: auto* icon = add(make<Sprite>("a.png"), {10, 20});
    template <class T>
    T* add(Ref<T> child, int z = kOwnZ, int tag = kNoTag)
    {
        addChild(child.get(), z, tag);
        return child.get();
    }
    template <class T>
    T* add(Ref<T> child, Point at, int z = kOwnZ, int tag = kNoTag)
    {
        child->setPosition(at);
        return add(std::move(child), z, tag);
    }
    // A child of another parent moves here. Without a z or tag it keeps its own.
    void addChild(Node* child, int z = kOwnZ, int tag = kNoTag);
    // With cleanup its actions and schedules stop, and those of its children.
    void remove(Node* child, bool cleanup = true);
    void removeTag(int tag, bool cleanup = true);
    void removeAll(bool cleanup = true);
    void removeSelf(bool cleanup = true);

    Node* parent() const { return parent_; }
    bool isInside(const Node& other) const;          // it is that node, or hangs below it
    bool liesUnder(const Node& other) const;         // of one tree: it is drawn before that node, or is one of its parents
    const std::vector<Ref<Node>>& children() const;  // in drawing order; walk a copy when you add or remove meanwhile
    Node* child(int tag) const;
    template <class T>
    T* child(int tag) const
    {
        return dynamic_cast<T*>(child(tag));
    }

    int z() const { return z_; }
    void setZ(int z);  // over its equals; safe while the parent's children are walked
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    const std::string& name() const { return name_; }  // for finding it: layout files and tests
    void setName(std::string name) { name_ = std::move(name); }

    // --- place and shape
    Point position() const { return position_; }
    virtual void setPosition(Point p);
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    Point anchor() const { return anchor_; }
    void setAnchor(Point anchor);  // may lie outside 0..1
    // A layer's position ignores its anchor until it is told to honour it.
    void setIgnoresAnchor(bool ignores);
    bool ignoresAnchor() const { return ignoresAnchor_; }
    Size size() const { return size_; }
    virtual void setSize(Size size);
    float scaleX() const { return scale_.x; }
    float scaleY() const { return scale_.y; }
    virtual void setScale(float x, float y);
    void setScale(float scale) { setScale(scale, scale); }
    float rotation() const { return rotation_; }
    void setRotation(float degrees);
    Rect bounds() const;  // in the parent's space, scaled and turned

    Transform toParent() const;
    Transform toWorld() const;
    Point toWorld(Point own) const { return toWorld()(own); }
    Point fromWorld(Point world) const { return toWorld().inverse()(world); }
    // Whether the node's own rectangle holds a point of the world, as scrolled and scaled by its parents.
    bool holds(Point world) const;

    // --- look
    bool isVisible() const { return visible_; }
    virtual void setVisible(bool visible) { visible_ = visible; }
    bool isShown() const;  // it and all its parents are visible
    int opacity() const { return opacity_; }
    virtual void setOpacity(int opacity);  // 0 to 255
    Color color() const { return color_; }
    virtual void setColor(Color color);
    // While it is shut, neither it nor its children take a touch, and those under way are cancelled for them.
    bool isShut() const { return shut_; }
    void setShut(bool shut) { shut_ = shut; }
    // It has only just come, or changed what it does, and a finger on its way was meant for what he saw before: for a moment
    // isHit() says no to it and to all that hangs below it. While a scene rests, or what covers, no touch begins there at all.
    // 0 ends it.
    void rest(float seconds = 0.3f);
    static constexpr float kSecondTap = 0.6f;  // of what costs, and comes where he has just tapped
    void restUnlessTapped();  // the same for what may come by itself; not when a tap of his has just asked for it
    bool rests() const;       // it or a parent
    void setPassesOpacity(bool passes) { passesOpacity_ = passes; }
    // Draws itself and its children only inside this rectangle of its own space.
    void setClip(std::optional<Rect> clip) { clip_ = clip; }
    const std::optional<Rect>& clip() const { return clip_; }
    // Nothing shines through its own rectangle, its opacity() aside. While that fills the screen, what lies under it is not
    // drawn. Pictures without a transparent pixel and plain colours are opaque by themselves.
    void setOpaque(bool opaque);

    // --- life in the running tree. The parent enters first, then its children. Overriders call the base first.
    virtual void onEnter() {}
    virtual void onExit() {}
    bool isRunning() const { return running_; }
    bool isPaused() const override { return !running_ || paused_; }

    // --- actions: they stand still while the node is outside the running tree or paused
    Action* run(Ref<Action> action);  // from the next turn on, which counts as one frame, however slow it was
    void stopActions();
    void stopAction(int tag);
    Action* action(int tag) const;
    void pause() { paused_ = true; }  // actions and schedules of this node alone
    void resume() { paused_ = false; }

    void visit(Renderer& renderer, const Transform& parent, float parentOpacity);

protected:
    virtual void draw(Renderer&) {}
    float shownOpacity() const { return shownOpacity_; }  // 0 to 1, what its parents pass on included; while drawing

private:
    friend class Director;
    friend void runActions(float seconds);
    friend size_t runningActions();
    void enter();
    void exit();
    void cleanUp();
    void runActions(float seconds);
    void forgetEndedActions();
    void visitScreen(Renderer& renderer);  // a scene: all that is seen of it
    bool fills(Size screen) const;

    Node* parent_ = nullptr;
    mutable std::vector<Ref<Node>> children_;
    mutable bool unsorted_ = false;
    int z_ = 0, tag_ = kNoTag;
    unsigned order_ = 0;
    std::string name_;
    Point position_, anchor_, scale_{1, 1};
    Size size_;
    float rotation_ = 0, shownOpacity_ = 1;
    uint8_t opacity_ = 255;
    Color color_;
    bool visible_ = true, running_ = false, paused_ = false, passesOpacity_ = false, ignoresAnchor_ = false, shut_ = false;
    bool isOpaque_ = false;
    std::optional<Rect> clip_;
    ActionList actions_;
    bool inActionList_ = false, runsActions_ = false;
};

// All nodes below one, itself included, depth first; f gives back true to stop there.
template <class F>
Node* findNode(Node* root, const F& f)
{
    if (!root || f(*root)) return root;
    for (const Ref<Node>& child : root->children())
        if (Node* found = findNode(child.get(), f)) return found;
    return nullptr;
}

}  // namespace engine
