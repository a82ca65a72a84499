#include "map/dungeons/CopyPanel.h"

#include "Components/lists/PagedStrip.h"
#include "Components/questions/Alert.h"
#include "core/Feature.h"
#include "core/config/MapTables.h"
#include "map/dungeons/CopyItemRenderer.h"
#include "map/scene/MapDataProxy.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kTarget = 3100;

void pointAt(Form& page, Point copy, bool fromTheLeft)
{
    const Point at = copy + Point{fromTheLeft ? -26.f : 26.f, 36};
    auto* bubble = page.picture(at, "bubbleInfo");
    bubble->setFlipX(fromTheLeft);
    bubble->setZ(1);
    page.label(at, text(kTarget), kCentredText)->setZ(1);
}
}  // namespace

CopyPanel::CopyPanel(CopyType type, const Look& look, uint32_t targetCopy) : targetCopy_(targetCopy), type_(type), look_(look)
{
    box(look.area, "UIAreaBk");
    Sprite* watermark = picture(look.area.center(), "Ren");
    watermark->setScale(1.5f);
    watermark->setOpacity(36);
    const PageRules rules{
        .swipe = look.area.size.width / float(slots()), .within = std::numeric_limits<float>::max(), .slide = 0.2f};
    pages_ = put(look.area.origin, make<PagedStrip>(
                                       look.area.size, 0, [this](int page) { return makePage(page); }, rules));
    put({look.area.center().x, look.area.bottom() - 9}, pages_->dots());

    observe<PGetCopyInfo>(this, kCopiesListed, &CopyPanel::onList);
    observe(this, kNewDay, [this] {
        if (list_.cityMapId != 0 && !awaitsList()) askForList(list_.cityMapId);
    });
}

// --- the list

void CopyPanel::askForList(uint32_t townMapId)
{
    awaitedTown_ = townMapId;
    PGetCopyInfo::send(townMapId, type_);
    refresh();
}

// A refusal names neither town nor type. It empties the pages: they may be those of another town.
void CopyPanel::onList(const PGetCopyInfo& reply)
{
    if (reply.result != 0 && isUnanswered(reply.code)) return;  // that of a town which he has left since
    if (!awaitedTown_ || (reply.result == 0 && (reply.cityMapId != awaitedTown_ || reply.type != type_))) return;
    if (reply.result != 0) Alert::show(text(look_.refusal), 3, kWarningIcon);
    awaitedTown_.reset();
    const bool isNewTown = std::exchange(list_, reply).cityMapId != reply.cityMapId;
    std::erase_if(list_.copies, [](const MapCopyVO& copy) { return !copy.getConfigCopyInfo(); });
    createCopyList(isNewTown);
    refresh();
}

void CopyPanel::setEntriesLeft(uint32_t copyId, uint8_t entries)
{
    const auto copy = std::ranges::find(list_.copies, copyId, &MapCopyVO::copyId);
    if (copy != list_.copies.end()) copy->remainCount = entries;
    if (items_[copyId]) items_[copyId]->changeAtkNum(entries);
}

// --- its pages

int CopyPanel::pagesFor(int open, int configured, int onAPage)
{
    return std::max(open / onAPage + (open % onAPage == 0 && configured % onAPage == 0 ? 0 : 1), 1);
}

void CopyPanel::createCopyList(bool isNewTown)
{
    const std::vector<MapCopyVO>& copies = list_.copies;
    auto target = std::ranges::find(copies, targetCopy_, &MapCopyVO::copyId);
    if (targetCopy_ != 0 && target == copies.end() && !copies.empty()) {  // not open yet: the last one leads there
        target = copies.end() - 1;
        targetCopy_ = target->copyId;
    }

    configured_ = list_.result == 0 ? int(MapTables::getCopys(list_.cityMapId, type_).size()) : 0;
    pages_->setPages(pagesFor(int(copies.size()), configured_, slots()));
    if (!isNewTown) return;  // the player goes on where he was
    pages_->rest();
    pages_->showPage(0);
    if (target != copies.end()) pages_->turnTo(int(target - copies.begin()) / slots());
}

Ref<Node> CopyPanel::makePage(int number)
{
    auto page = make<Form>(look_.area.size);
    for (int slot = 0; slot < slots(); ++slot) {
        const int index = number * slots() + slot, column = slot % look_.columns;
        const Point at{float(int(float(column) * 86.5f) + 45), float(188 - slot / look_.columns * 110)};
        if (index >= int(list_.copies.size())) {
            if (index < configured_) page->picture(at, "copyitembg_lock");
            continue;
        }
        const MapCopyVO& copy = list_.copies[size_t(index)];
        if (!copy.getConfigCopyInfo()) continue;  // an update has taken it away since the list came
        items_[copy.copyId] = page->put(at, make<CopyItemRenderer>(
                                                copy, index + 1, [this, id = copy.copyId] { enter(id); }, sweepOf(copy)));
        if (copy.copyId != targetCopy_) continue;
        pointAt(*page, at, column == look_.columns - 1);
        if (teachesSweep()) items_[copy.copyId]->showGuide();
    }
    return page;
}

void CopyPanel::enter(uint32_t copyId)
{
    const bool isAnotherTown = awaitedTown_.value_or(list_.cityMapId) != list_.cityMapId;
    if (MapScene::isChanging() || isAnotherTown) return;  // he means a copy of the town that he has just chosen
    g_MapScene->leaveFor([copy = *std::ranges::find(list_.copies, copyId, &MapCopyVO::copyId)] { enterCopyMap(copy, true); });
}

}  // namespace zav
