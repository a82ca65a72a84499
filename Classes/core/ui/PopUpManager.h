#pragma once
// The pop-up layer: windows slide in from the right over the current scene and slide out again.
#include "engine/scene/Scene.h"

#include <functional>

namespace zav {

class PopUpManager {
public:
    static void initManager(engine::ColorLayer* layer);  // of the scene that begins; null when it ends
    static void dispose() { initManager(nullptr); }

    // Slides it to the place where it stands now, as soon as its large sheets are read, then calls `whenIn`. A modal window
    // darkens what lies behind it. Without a parent it goes to the pop-up layer, without that to the running scene, at once.
    template <class T>
    static T* addPopUp(engine::Ref<T> window, bool modal = false, engine::Node* parent = nullptr,
                       std::function<void()> whenIn = {})
    {
        add(window.get(), modal, parent, std::move(whenIn));
        return window.get();
    }
    static void addPopUp(bool atOnce, engine::Ref<engine::Node> window);  // at once: without sliding or darkening

    // A window that leaves takes no touch any more, nor do its controls. Asked for again: nothing.
    static void removePopUp(engine::Node* window);
    // At once, and the tip that may hang over one.
    static void removeAllPopUp(const std::function<bool(engine::Node& window)>& stays = {});
    static bool isSliding(const engine::Node* window);  // in or out
    static bool isLeaving(const engine::Node* window);  // or a window that it is part of; also one that went in this turn

    static bool isPopUpClear() { return popsCount() == 0; }
    static int popsCount();
    static bool isModel() { return modal_; }  // the last added window is modal

private:
    static void add(engine::Node* window, bool modal, engine::Node* parent, std::function<void()> whenIn);
    static void darken(bool dark);
    inline static engine::Weak<engine::ColorLayer> layer_;
    inline static bool modal_ = false;
};

}  // namespace zav
