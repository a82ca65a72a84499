#pragma once
// The one floating tip: what an item or a skill does. It stays on the screen, hides the touch that closes it from everything
// else, and goes when another one comes.
#include "engine/scene/Scene.h"

namespace zav {

class TipsManager {
public:
    static void initManager(engine::Node* parent);  // the scene's top layer

    // `upperLeft` is the corner of the box, which hangs down from it; `centred` puts it in the middle instead.
    static void addTip(engine::Ref<engine::Node> content, engine::Point upperLeft, engine::Size size, bool centred = false);
    static void addTipWithNoneBg(engine::Ref<engine::Node> content, engine::Point upperLeft);  // as large as its content
    static engine::Node* getCurrentShowNode();  // the content; null without a tip
    static void removeAllTips();

private:
    inline static engine::Weak<engine::Node> parent_;
};

}  // namespace zav
