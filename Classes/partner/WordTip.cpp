#include "partner/WordTip.h"

namespace zav {

using namespace engine;

void WordTip::show(Node& window, const std::string& words, Point finger)
{
    constexpr int kOverTheWindow = 100;
    window.add(make<WordTip>(words), kOverTheWindow)->hangFrom(finger + Point{8, -8});
}

WordTip::WordTip(const std::string& words)
{
    auto line = make<ShaderLabelFX>(words, 10.f, kYellow);
    setSize({line->size().width + 14, line->size().height + 10});
    box({{0, 0}, size()}, "TipsBk");
    put(size().center(), line);
}

}  // namespace zav
