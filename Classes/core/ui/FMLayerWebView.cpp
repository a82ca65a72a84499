#include "core/ui/FMLayerWebView.h"

#include "core/app/Shell.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

void FMLayerWebView::showWebView(const std::string& address)
{
    const Rect shown = director().shownArea();  // pixels; as large as the screen, unless a window was drawn out
    const Size window = director().size();
    const float scale = shown.size.width / window.width;
    const int width = int(size().width), height = int(size().height);  // whole points
    const Point at = parent() ? parent()->toWorld(position()) : position();
    const int x = int(shown.left() + float(int(at.x)) * scale);
    const int y = int(director().frameSize().height - shown.top() + float(int(window.height - (float(height) + at.y))) * scale);

    if (!address_.empty()) shell().removeWebView();
    shell().showWebView(x, y, int(float(width) * scale), int(float(height) * scale));
    setURL(address);
    log("x %d y %d  width %d  height %d factor %f", x, y, int(float(width) * scale), int(float(height) * scale), scale);
    // When a phone is unfolded it would stay where it was, and may cover the close button.
    everyFrame(this, "size", [=, this](float) {
        if (director().shownArea() != shown) showWebView(address_);
    });
}

void FMLayerWebView::setURL(const std::string& address)
{
    address_ = address;
    shell().setWebViewUrl(address);
}

void FMLayerWebView::onExit()
{
    Layer::onExit();
    shell().removeWebView();
}

}  // namespace zav
