#include "mainui/screen/FunctionIcons.h"

#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

FunctionIcons::FunctionIcons(const IconButton::Tap& onTap)
{
    for (const MainButton icon : mainButtons(MainButton::helper, MainButton::sevenDays))
        icons_.push_back(add(make<IconButton>(icon, onTap)));
    arrange();
}

void FunctionIcons::setDue(MainButton icon, bool isDue)
{
    if (isDue)
        due_.insert(icon);
    else
        due_.erase(icon);
    arrange();
}

void FunctionIcons::onNewMap(bool isHome)
{
    isHome_ = isHome;
    isGuiding_ = false;
    arrange();
}

void FunctionIcons::setGuiding(bool isGuiding)
{
    isGuiding_ = isGuiding;
    arrange();
}

bool FunctionIcons::isShown(MainButton icon) const
{
    if (!isHome_ || !isUnlocked(icon)) return false;
    if (!isMoving(icon)) return true;
    if (isGuiding_ || !due_.contains(icon)) return false;
    return icon != MainButton::sevenDays;  // due or not
}

void FunctionIcons::arrange()
{
    const Size screen = director().size();
    Point inRow = helperPlace();
    float columnTop = screen.height - 60;
    for (IconButton* icon : icons_) {
        icon->setVisible(isShown(icon->which));
        if (!icon->isVisible()) continue;
        const Size size = icon->size();
        if (isMoving(icon->which)) {
            icon->setPosition(Point{screen.width - 5, columnTop} - size.center());
            columnTop -= size.height - 5;
        } else {
            icon->setPosition(inRow);
            inRow.x -= size.width;
        }
    }
}

}  // namespace zav
