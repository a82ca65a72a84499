#include "Components/windows/WindowFrame.h"

#include "core/ui/PopUpManager.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

WindowFrame::WindowFrame(Size panel, const std::string& title, const FrameLook& look) : TouchPanel(look.priority), panel_(panel)
{
    setCovers(Covers::screen);
    if (!look.sheet.empty()) useSheet(std::string(look.sheet));
    if (look.darkness > 0) add(make<ColorLayer>(kBlack, look.darkness));
    setOrigin(director().center() - panel.center() + look.offset);
    box({{}, panel}, look.panel);
    refreshOnNewLevel();
    if (title.empty()) return;
    const Rect plate(panel.width / 2 - 45, panel.height - 37.5f, 90, 27.5f);
    box(plate, "popTitleBG");
    bitmapLabel(plate.center(), title, look.titleFont);
}

void WindowFrame::close() { PopUpManager::removePopUp(this); }

}  // namespace zav
