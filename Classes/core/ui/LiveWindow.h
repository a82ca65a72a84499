#pragma once
// A window of which one is open at a time:
//
//     class UIBag : public LiveWindow<UIBag, UIWindow2> { ... };
//     UIBag::openOnce();
//     if (auto* bag = UIBag::live()) bag->refresh();
//
// live() is the open window, or null. It turns null as soon as it, or the window that it is part of, starts to leave, so a new
// one may open while the old one slides out; the old one never clears the new one's entry. How a leaving window loses its
// touches: PopUpManager.
#include "core/ui/PopUpManager.h"

#include <utility>

namespace zav {

template <class T, class Base = engine::Layer>
class LiveWindow : public Base {
public:
    using Base::Base;

    static T* live()
    {
        LiveWindow* window = open_.get();
        return window && !PopUpManager::isLeaving(window) ? static_cast<T*>(window) : nullptr;
    }

    // Slides a new one in, made of the arguments. Null, and nothing happens, while one is open.
    template <class... Arguments>
    static T* openOnce(Arguments&&... arguments)
    {
        return live() ? nullptr : PopUpManager::addPopUp(engine::make<T>(std::forward<Arguments>(arguments)...));
    }

private:
    inline static engine::Weak<LiveWindow> open_;
    // In here, so that the constructors can be those of the base.
    struct Entry {
        explicit Entry(LiveWindow* window) { open_ = window; }
    };
    [[no_unique_address]] Entry entry_{this};
};

}  // namespace zav
