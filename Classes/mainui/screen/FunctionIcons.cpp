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
    due_[icon] = isDue;
    arrange();
}

bool FunctionIcons::isDue(MainButton icon) const
{
    const auto told = due_.find(icon);
    return told == due_.end() ? !isMoving(icon) && isUnlocked(icon) : told->second;
}

void FunctionIcons::decideAnew()
{
    std::erase_if(due_, [](const auto& told) { return !isMoving(told.first); });
    arrange();
}

void FunctionIcons::onNewMap(bool isHome)
{
    isHome_ = isHome;
    isGuiding_ = false;
    decideAnew();
}

void FunctionIcons::setGuiding(bool isGuiding)
{
    isGuiding_ = isGuiding;
    arrange();
}

bool FunctionIcons::isShown(MainButton icon) const
{
    if (!isHome_ || !isDue(icon)) return false;
    if (!isMoving(icon)) return true;
    return !isGuiding_ && isUnlocked(icon) && icon != MainButton::sevenDays;  // that one never shows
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
