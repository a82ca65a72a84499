#include "map/dungeons/dungeons.h"

#include "Components/questions/Alert.h"
#include "Net/messages/MapMessages.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "mainui/mainui.h"
#include "map/dungeons/CopyBoxPanel.h"
#include "map/dungeons/CopyScorePanel.h"
#include "map/dungeons/MapCopyPanel.h"
#include "map/dungeons/MapCopyPanel2.h"
#include "map/dungeons/SweepView.h"
#include "map/scene/MapDataProxy.h"

namespace zav {

using engine::make;

namespace {
constexpr int kNoSuchCopy = 2134;
}

void openNormalCopies(uint32_t copyId, uint32_t taskId)
{
    if (!SweepView::live()) MapCopyPanel::openOnce(copyId, taskId);
}

void openEliteCopies(uint32_t townMapId, uint32_t copyId)
{
    if (!SweepView::live()) MapCopyPanel2::openOnce(townMapId, copyId);
}

bool isCopyWindowOpen() { return MapCopyPanel::live() || MapCopyPanel2::live() || SweepView::live(); }

uint32_t usableVigour() { return hero().phyPower + getSceneBufInfo(kVigourBuff).value; }

bool hasVigour(uint32_t needed)
{
    if (usableVigour() < needed) Alert::show(text(kTooLittleVigour), 3, kErrorIcon);
    return usableVigour() >= needed;
}

void enterCopyMap(const MapCopyVO& copy, bool checkVigour)
{
    const ConfigCopyVO* row = copy.getConfigCopyInfo();
    if (!row) return Alert::show(text(kNoSuchCopy, copy.copyId), 3, kWarningIcon);
    if (checkVigour && !hasVigour(row->needvigour)) return;
    if (PSwitchMap::send(row->mapid, copy.copyId)) mapData().nextCopy = copy;
}

void showCopyScore(const PSVRCopyScore& score) { PopUpManager::addPopUp(make<CopyScorePanel>(score), true); }

void showCopyBox(uint32_t boxId, const std::vector<RewardVO>& rewards)
{
    PopUpManager::addPopUp(make<CopyBoxPanel>(boxId, rewards));
}

}  // namespace zav
