#include "activity/centre/DailyAttendance.h"

#include "Components/lists/RowList.h"
#include "Components/pictures/DrawnShapes.h"
#include "activity/centre/FirstRechargeGift.h"
#include "activity/centre/RechargeGifts.h"
#include "activity/events/Activity.h"
#include "core/script/ZavScript.h"

namespace zav {

using namespace engine;

namespace {
enum Tag { signIn = 1011, firstCash, fillCash };
constexpr int kSignIn = 12337, kFirstCash = 12338, kFillCash = 12339;
constexpr Size kSize{415, 259}, kTab{98, 30};
}  // namespace

DailyAttendance::DailyAttendance() : Form(kSize)
{
    tabs_ = put({4, 4}, make<RowList>(Size{kTab.width, kSize.height - 9}));
    put({105, kSize.height - 6}, make<Line>(1.f, kSize.height - 12, Color{168, 161, 128}, 128))->setRotation(90);
    content_ = put({109, 3}, make<Node>());

    const ActivityState& state = g_Activity.state();
    if (state.hasSignInTab) addTab(signIn, text(kSignIn));
    for (const auto& [name, activity] : g_luaScript.activities()) {
        if (name == "firstCash")
            addTab(firstCash, text(kFirstCash));
        else if (name == "fillCash")
            addTab(fillCash, text(kFillCash));
        else
            addTab(activity.id, activity.text);
    }
    if (state.hasSignInTab)
        select(signIn);
    else if (state.hasFirstRechargeTab || state.hasRebateTab)
        select(state.hasFirstRechargeTab ? firstCash : fillCash);
}

void DailyAttendance::addTab(int tag, const std::string& caption)
{
    const Rect plate{0, 1, kTab.width, kTab.height - 2};
    Form* tab = tabs_->addRow(make<Form>(kTab), [=, this] { select(tag); });
    tab->box(plate, "attendance_leftselectedBg2");
    showIf(tab->box(plate, "attendance_leftselectedBg"), [=, this] { return selected_ == tag; });
    tab->bitmapLabel(kTab.center(), caption, "torvik");
}

void DailyAttendance::select(int tag)
{
    selected_ = tag;
    refresh();
    switch (tag) {
        case signIn:  // the scripts' own page holds it
            return;
        case firstCash:
            if (shown_ != tag) showPage(tag, make<FirstRechargeGift>());
            return;
        case fillCash:
            if (shown_ != tag) showPage(tag, make<RechargeGifts>());
            return;
        default:
            return showPage(tag, g_luaScript.onActivetyClick(tag));
    }
}

void DailyAttendance::showPage(int tag, Ref<Node> page)
{
    shown_ = tag;
    content_->removeAll();
    if (page) content_->add(page);
}

}  // namespace zav
