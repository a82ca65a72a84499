#include "map/dungeons/MapCopyPanel2.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/DrawnShapes.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "map/dungeons/SweepView.h"
#include "map/dungeons/VigourBar.h"
#include "map/scene/MapScene.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kNoList = 2146, kResetFailed = 2147, kNothingToSweep = 2155, kNoResetLeft = 2156, kSweep = 8016, kReset = 8017;
constexpr Size kTowns{93, 255}, kTownRow{93, 35};

std::vector<const TeleporterVO*> townsWithEliteCopies()
{
    auto towns = MapTables::getTeleporters();
    std::erase_if(towns, [](const TeleporterVO* town) {
        return town->haveelitecopy != 1 || town->needlevel > hero().level ||
               !MapTables::getMapInfoByMapId(town->destinationmapid);
    });
    std::ranges::stable_sort(towns, std::greater(), &TeleporterVO::needlevel);
    return towns;
}
}  // namespace

MapCopyPanel2::MapCopyPanel2(uint32_t townMapId, uint32_t targetCopy)
    : LiveWindow(eliteCopy, {.area = {111, 17, 350, 255}, .columns = 4, .refusal = kNoList}, targetCopy)
{
    setTitle("精英副本");
    put({115, 293}, make<VigourBar>([] { return !MapScene::isChanging(); }));
    addTowns(townMapId);
    addButtons();
    observe<PResetCopyNum>(this, kCopiesReset, &MapCopyPanel2::onReset);
}

// --- the towns

void MapCopyPanel2::addTowns(uint32_t wanted)
{
    const Rect area({15, 17}, kTowns);
    put(area.center(), make<GraphShapeSquare>(kTowns, Color{21, 11, 11}, 160));
    auto* list = put(area.origin, make<RowList>(kTowns));
    const auto towns = townsWithEliteCopies();
    if (towns.empty()) return;

    for (const TeleporterVO* town : towns) {
        const uint32_t id = town->destinationmapid;
        auto row = make<Form>(kTownRow);
        row->box({0.5f, 2, 92, 31}, "taskItembg");
        showIf(row->picture(kTownRow.center(), "heroCopyListTouched"), [this, id] { return id == chosenTown_; });
        row->label(kTownRow.center(), MapTables::getMapInfoByMapId(id)->name, kCentredText);
        list->addRow(row, [this, id] { listItemChange(id); });
    }
    const auto found = std::ranges::find(towns, wanted, &TeleporterVO::destinationmapid);
    const size_t first = found == towns.end() ? 0 : size_t(found - towns.begin());
    const float hidden = float(first + 1) * kTownRow.height - kTowns.height;
    list->setOffset(list->offset() + Point{0, std::max(hidden, 0.f)});
    listItemChange(towns[first]->destinationmapid);
}

void MapCopyPanel2::listItemChange(uint32_t townMapId)
{
    if (MapScene::isChanging()) return;
    if (std::exchange(chosenTown_, townMapId) != 0) targetCopy_ = 0;
    askForList(townMapId);
}

// --- sweep and reset

// Both act on the list, so both wait while another one is on its way.
void MapCopyPanel2::addButtons()
{
    const ButtonLook look{.enabledIf = [this] { return !awaitsList(); }, .waitsFor = PResetCopyNum::code};
    const auto sweep = [this] { saodang(); };
    const auto reset = [this] { resetCopyNum(); };
    showIf(button({319, 293}, text(kSweep), sweep, look),
           [this] { return std::ranges::any_of(list_.copies, SweepView::canSweep); });
    showIf(button({392, 293}, text(kReset), reset, look), [this] { return list_.cityMapId != 0 && nextReset(); });
}

const CopyRefreshVO* MapCopyPanel2::nextReset() const
{
    const CopyRefreshVO* next = MapTables::getCopyRefreshVO(list_.resetsUsed + 1);
    return next && next->needviplevel <= hero().vipLevel ? next : nullptr;
}

void MapCopyPanel2::resetCopyNum()
{
    if (MapScene::isChanging()) return;
    const CopyRefreshVO* next = nextReset();
    if (!next) return Alert::show(text(kNoResetLeft), 3, kWarningIcon);
    if (hero().gold < next->usegold) return Alert::show(text(kLacksGold), 3, kWarningIcon);
    spendGold(AlertGoldType::resetCopy, {next->usegold, chosenTown_});
}

void MapCopyPanel2::onReset(const PResetCopyNum& reply)
{
    if (reply.result != 0) return Alert::show(text(kResetFailed), 3, kWarningIcon);
    list_.resetsUsed = reply.resetsUsed;
    for (const auto& copy : reply.copies) setEntriesLeft(copy.copyId, copy.entries);
    refresh();
}

void MapCopyPanel2::saodang()
{
    if (MapScene::isChanging() || SweepView::live()) return;
    if (list_.copies.empty()) return Alert::show(text(kNothingToSweep), 3, kWarningIcon);
    close();
    PopUpManager::addPopUp(make<SweepView>(chosenTown_, list_.copies));
}

}  // namespace zav
