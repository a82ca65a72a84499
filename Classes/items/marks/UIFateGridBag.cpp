#include "items/marks/UIFateGridBag.h"

#include "Components/questions/Alert.h"
#include "Components/questions/UIYesNoMsg.h"
#include "Components/questions/toastResult.h"
#include "engine/base/Scheduler.h"
#include "items/marks/MarkCell.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/UIMarkHunt.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/UIRoleWindow.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kMergeAll = 12541, kHunt = 12542, kTooFew = 12543, kBestOneStays = 12544, kMergeAllQuestion = 12545,
              kMergedInto = 12564;
constexpr int kAboutHunting = 18;  // of the guide's texts
constexpr int kColumns = 4;
constexpr float kStep = 52;
}  // namespace

UIFateGridBag::UIFateGridBag() : Form({230, 274})
{
    box({8, 18, 215, 252}, "UIAreaBk");
    for (uint8_t position = 0; position < kMarkBagSize; ++position) {
        auto* cell = put({37.5f + kStep * float(position % kColumns), 245 - kStep * float(position / kColumns)},
                         make<MarkCell>(position));
        cell->setName(formatText("markBag%d", position));
        keepFresh([cell] { cell->show(g_PlayerMarksManager.getBagMarkByPos(cell->index)); });
    }
    button({63, 37}, text(kMergeAll), [this] { askToMergeAll(); });
    UIButton3* hunt = button({168, 37}, text(kHunt), [this] { goHunting(); });
    after(this, 0.5f, "guide", [hunt] {
        if (!std::exchange(isNeedGuide, false)) return;
        GameGuideController::showMaskBgLayer({*hunt, {100, 60}});
        Node& talk = GameGuideController::showHalfRoleView(getGuideDes(kAboutHunting), true);
        talk.setPosition(talk.position() - Point{56, 0});  // clear of the button
    });

    refreshOn(kMarksChanged);
    observe<uint32_t>(this, kBagMergedInto, [](auto markId) {
        const MarkTemplate* keeper = g_MarkTemplateMgr.GetMarkTpl(markId);
        if (keeper) Alert::show(text(kMergedInto, keeper->name), 3, kNewsIcon);
    });
}

void UIFateGridBag::askToMergeAll()
{
    if (g_PlayerMarksManager.getBagMarksNum() < 2) return Alert::show(text(kTooFew));
    const UIYesNoMsg::Question question{.text = text(kMergeAllQuestion), .segments = {{text(kBestOneStays)}}};
    PopUpManager::addPopUp(true, make<UIYesNoMsg>(question, [](bool yes, bool) {
                               if (yes) g_PlayerMarksManager.CmdOnceSwallowAllMarks(false);
                           }));
}

void UIFateGridBag::goHunting()
{
    GameGuideController::removeMaskBgLayer();
    if (auto* window = UIRoleWindow::live()) window->close();
    UIMarkHunt::open();
}

}  // namespace zav
