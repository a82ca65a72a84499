#include "desktop/Player.h"

#include "engine/base/Clock.h"
#include "engine/draw/Label.h"
#include "engine/scene/Director.h"
#include "engine/ui/TextField.h"

#include <chrono>
#include <thread>

namespace desktop {

using namespace engine;

static Point middleOf(const Node& node) { return node.toWorld(node.size().center()); }

// Whether its middle can be seen: on the screen, and not scrolled out of a clipped parent.
static bool isInView(const Node& node)
{
    const Point middle = middleOf(node);
    if (!Rect({}, director().size()).contains(middle)) return false;
    for (const Node* n = &node; n; n = n->parent())
        if (n->clip() && !n->clip()->contains(n->fromWorld(middle))) return false;
    return true;
}

// --- time

void Player::turn(float seconds)
{
    const int frames = std::max(1, int(std::lround(seconds / kFrameSeconds)));
    for (int i = 0; i < frames; ++i) frame(false);
}

void Player::frame(bool draws)
{
    advanceClock(1 / 60.);
    game_.turn(kFrameSeconds, draws);
}

void Player::waitUntil(std::string_view what, const std::function<bool()>& isSo, float seconds)
{
    using namespace std::chrono;
    const auto patience = steady_clock::now() + 30s;  // for a server that has the processor's leavings
    for (float waited = 0; !isSo(); waited += kFrameSeconds) {
        if (waited < seconds)
            turn();
        else if (steady_clock::now() < patience)
            game_.turn(1e-6f, false);  // the game's time has run out, but an answer may still be on its way
        else
            giveUp("waited in vain until " + std::string(what));
        std::this_thread::sleep_for(100us);
    }
}

void Player::waitFor(std::string_view nameOrText, float seconds)
{
    waitUntil(
        "\"" + std::string(nameOrText) + "\" is shown", [&] { return sees(nameOrText); }, seconds);
}

// --- hands

void Player::tap(Point at)
{
    touchBegan(kFinger, at);
    turn();
    touchEnded(kFinger, at);
    letReact();
}

void Player::tap(Node& node)
{
    const Ref<Node> kept(&node);
    settle();
    if (!node.isShown() || !isInView(node)) giveUp("\"" + node.name() + "\" cannot be tapped: it is not shown");
    tap(middleOf(node));
}

Point Player::at(std::string_view nameOrText)
{
    if (Node* node = find(nameOrText)) return middleOf(*node);
    const bool isHidden = findNode(director().scene(), [&](Node& node) { return isCalled(node, nameOrText); });
    giveUp("\"" + std::string(nameOrText) + "\" cannot be tapped: " + (isHidden ? "it is not shown" : "there is none"));
}

void Player::drag(Point from, Point to, float seconds, float holdsFirst)
{
    const int moves = std::max(1, int(std::lround(seconds / kFrameSeconds)));
    touchBegan(kFinger, from);
    if (holdsFirst > 0) turn(holdsFirst);
    for (int i = 1; i <= moves; ++i) {
        turn();
        touchMoved(kFinger, from + (to - from) * (float(i) / float(moves)));
    }
    touchEnded(kFinger, to);
    letReact();
}

void Player::type(std::string_view text)
{
    typeText(text);
    letReact();
}

// --- eyes

const std::string* Player::textOf(const Node& node)
{
    if (auto* label = dynamic_cast<const Label*>(&node)) return &label->text();
    if (auto* label = dynamic_cast<const BitmapLabel*>(&node)) return &label->text();
    return nullptr;
}

bool Player::isCalled(const Node& node, std::string_view nameOrText)
{
    if (node.name() == nameOrText) return true;
    const std::string* text = textOf(node);
    return text && *text == nameOrText;
}

// From the back to the front, as they are drawn.
static void visitShown(Node& node, const std::function<void(Node&)>& f)
{
    if (!node.isVisible()) return;
    f(node);
    for (const Ref<Node>& child : node.children()) visitShown(*child, f);
}
static void visitShown(const std::function<void(Node&)>& f)
{
    if (Scene* scene = director().scene()) visitShown(*scene, f);
    visitShown(director().overlay(), f);
}

Node* Player::findOnTop(const Check& isMeant) const
{
    Node* found = nullptr;
    visitShown([&](Node& node) {
        if (isMeant(node) && isInView(node)) found = &node;
    });
    return found;
}

Node* Player::find(std::string_view nameOrText) const
{
    return findOnTop([&](Node& node) { return isCalled(node, nameOrText); });
}

std::vector<std::string> Player::texts() const
{
    std::vector<std::string> all;
    visitShown([&](Node& node) {
        if (const std::string* text = textOf(node); text && !text->empty() && isInView(node)) all.push_back(*text);
    });
    return all;
}

void Player::savePicture(const std::string& pngFile)
{
    frame(true);
    if (!director().savePicture(pngFile)) giveUp("the picture " + pngFile + " cannot be written");
}

void Player::giveUp(const std::string& why) const
{
    std::string message = why + ". The screen says:";
    for (const std::string& text : texts()) message += " \"" + text + "\"";
    throw Stuck(message);
}

}  // namespace desktop
