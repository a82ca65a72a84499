#pragma once
// A player made of code, for the tour and for tests. It sees what is shown, taps, drags, types and waits; the clock moves by
// hand, so an hour of play takes a moment. What it is told to do and cannot do ends in Stuck, which says what it saw instead.
#include "desktop/Game.h"
#include "engine/scene/Node.h"

#include <stdexcept>

namespace desktop {

struct Stuck : std::runtime_error {
    using runtime_error::runtime_error;
};

class Player {
public:
    explicit Player(Game& game) : game_(game) {}
    virtual ~Player() = default;

    // --- time, in frames of a sixtieth of a second
    void turn(float seconds = 0);  // 0 = one frame
    // Waits for what the game, or a server on this machine, does in its own time.
    virtual void waitUntil(std::string_view what, const std::function<bool()>& isSo, float seconds = 10);
    void waitFor(std::string_view nameOrText, float seconds = 10);

    // --- hands. A node is meant by its name or by the text it shows; of several, the one on top.
    virtual engine::Point at(std::string_view nameOrText);  // its middle
    void tap(engine::Point at);
    void tap(engine::Node& node);
    void tap(std::string_view nameOrText) { tap(at(nameOrText)); }
    void drag(engine::Point from, engine::Point to, float seconds = 0.3f, float holdsFirst = 0);  // a hold lifts things
    void type(std::string_view text);  // into the attached field; "\n" is the return key

    // --- eyes. Only what is shown and lies on the screen; null when there is no such thing.
    engine::Node* find(std::string_view nameOrText) const;
    template <class T>
    T* find(std::string_view nameOrText = "") const
    {
        return dynamic_cast<T*>(findOnTop(
            [&](engine::Node& n) { return dynamic_cast<T*>(&n) && (nameOrText.empty() || isCalled(n, nameOrText)); }));
    }
    bool sees(std::string_view nameOrText) const { return find(nameOrText) != nullptr; }
    std::vector<std::string> texts() const;                      // all that can be read, from the back to the front
    static const std::string* textOf(const engine::Node& node);  // null when it is no label

    void savePicture(const std::string& pngFile);

protected:
    static constexpr int kFinger = 0;
    virtual void frame(bool draws);      // other turns draw nothing: that would take most of the time
    virtual void settle() {}             // before he aims at a node
    virtual void letReact() { turn(); }  // after a gesture
    [[noreturn]] void giveUp(const std::string& why) const;

private:
    using Check = std::function<bool(engine::Node&)>;
    engine::Node* findOnTop(const Check& isMeant) const;
    static bool isCalled(const engine::Node& node, std::string_view nameOrText);

    Game& game_;
};

}  // namespace desktop
