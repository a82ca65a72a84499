#include "fight/result/FightingCapacityLayer.h"

#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "fight/result/FCapacityController.h"
#include "fight/result/SystemCell.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr size_t kMostCells = 8;

const FCapacityController& advisor() { return *FCapacityController::getInstance(); }
}  // namespace

FightingCapacityLayer::FightingCapacityLayer() : LiveWindow(0)
{
    useSheet("VipRights");
    useSheet("WeakSystem");
    Widget& page = layOut("UIStudio/FightingCapacity.json");
    page.setPosition(size().center() - page.size().center());
    showCapacity(advisor().capacity());
    showRank();
    showSystems();

    const auto close = [this] { PopUpManager::removePopUp(this); };
    widgetTap("btnCancel", close);
    observe(this, kAdviceTaken, close);
}

void FightingCapacityLayer::showCapacity(uint32_t capacity)
{
    if (capacity == 0) return log("战斗力为0");
    Widget& panel = widget("capacityPanel");
    auto* row = panel.add(make<Node>(), Point{0, panel.size().height / 2});
    float x = 0;
    for (char c : std::to_string(capacity)) {
        auto* digit = row->add(make<Sprite>(getUISpriteFrame({&c, 1})), Point{x, 0});
        digit->setAnchor({0, 0.5f});
        x += digit->size().width;
    }
    row->setSize({x, 0});
    if (panel.size().width > 0) shrinkToWidth(*row, panel.size().width);  // a layout file may not say
}

// A system that is not open yet counts, with no marks.
void FightingCapacityLayer::showRank()
{
    const std::vector<WeakSystem>& systems = advisor().systems();
    if (systems.empty()) return;
    unsigned sum = 0;
    for (const WeakSystem& system : systems) sum += system.marks;
    if (const std::string rank = advisor().rankOf(sum / unsigned(systems.size())); isRank(rank))
        picture("levelPanel", "marks" + rank)->setName("rank " + rank);
}

void FightingCapacityLayer::showSystems()
{
    const std::vector<WeakSystem>& systems = advisor().systems();
    for (size_t i = 0; i < std::min(systems.size(), kMostCells); ++i)
        widget("contentPanel").add(make<SystemCell>(systems[i]), Point{i % 2 ? 211.f : 5.f, 191 - 60 * float(i / 2)});
}

}  // namespace zav
