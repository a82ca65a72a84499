#include "partner/role/RoleTab.h"

#include "engine/scene/Director.h"

namespace zav {

using namespace engine;

RoleTab::RoleTab()
{
    const Size screen = director().size();
    const Point corner{std::trunc(screen.width / 2 - 240), std::trunc(screen.height - 320)};
    setSize({480, 274});
    overlay_ = add(make<Node>(), corner * -1, 255);
    overlay_->setSize(screen);
}

}  // namespace zav
