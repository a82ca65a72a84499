#include "activity/events/ActNewSignIn.h"

#include "Components/pictures/UIRewardItemNode.h"
#include "Components/questions/Alert.h"
#include "activity/events/Activity.h"
#include "activity/events/ActivityConfig.h"
#include "activity/looks.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <map>

namespace zav {

using namespace engine;

namespace {

constexpr int kFromVip = 30010;
constexpr int kColumns = 5;
constexpr float kCell = 66;
constexpr const char* kBackgrounds[] = {"actSignInBG4.png", "actSignInBG3.png", "actSignInBG1.png", "actSignInBG1.png"};

struct Multiple {
    int text;
    ColorStyle color;
};
const std::map<int, Multiple> kMultiples = {{2, {30011, 0}}, {3, {30012, 9}}, {4, {30013, 8}}};

const SignInDay& today() { return g_Activity.state().today; }

void signInCallBack()
{
    const stNewSignInInfo* row = today().row();
    if (!row) return;
    if (today().multiple != 0 && hero().vipLevel < row->viplevel)
        Alert::show3(AlertGoldType::signInNeedsVip, {row->viplevel});
    else if (today().getDayState(today().number) != eNewSignInState::done)
        Activity::CmdSignIn(today().number);
}

class ActNewSignInBtn : public Form {
public:
    explicit ActNewSignInBtn(const stNewSignInInfo& row) : Form({kCell, kCell})
    {
        const eNewSignInState state = today().getDayState(row.signinnum);
        setName(formatText("day%d", row.signinnum));
        layOut("UIStudio/actNewSignInBtn.json");
        widget("imgBG1").setPicture(kBackgrounds[size_t(state)]);
        for (const char* mark : {"imgBG2", "imgReceived"}) widget(mark).setVisible(state == eNewSignInState::done);
        widget("imgLight").setVisible(row.specialicon);
        if (row.specialicon) widget("imgLight").run(repeatForever(rotateBy(10, 360)));

        put("pnlIcon", make<UIRewardItemNode>(row.reward))->setShut(row.signinnum <= today().number);  // later days tell
        if (row.signinnum == today().number) widgetTap("pnlIcon", signInCallBack);

        widget("imgVipMark").setVisible(row.viplevel > 0);
        if (row.viplevel > 0) addVipLine(row);
    }

private:
    void addVipLine(const stNewSignInInfo& row)
    {
        const Rect level = label("pnlVipLevel", text(kFromVip, row.viplevel), {.color = kYellowText, .fontSize = 8})->bounds();
        const auto multiple = kMultiples.find(row.viprate);
        if (multiple == kMultiples.end()) return;
        label("pnlVipLevel", text(multiple->second.text), {.color = multiple->second.color, .fontSize = 8})
            ->setPosition(level.right() + 1, level.center().y);
    }
};

}  // namespace

ActNewSignIn::ActNewSignIn()
{
    Activity::todayShowedSignIn = true;
    useSheet("activity");
    setSize(layOut("UIStudio/actNewSignIn.json").size());
    showDays();
    if (auto* view = widget("pnlScrollView").part<ScrollView>()) {
        const int rows = (today().number + kColumns - 1) / kColumns;  // down to today's
        const float top = view->leastOffset().y, below = kCell * float(rows) - view->size().height;
        view->setOffset({0, std::clamp(top + below, top, std::max(top, 0.f))});
    }
    observe(this, kSignInChanged, [this] { showDays(); });
    observe(this, kSignedIn, [this] { onSignedIn(); });
}

// The first set says which days there are.
void ActNewSignIn::showDays()
{
    const ActivityConfig::SignInSet& days = g_ActivityConfigTpl.signInSets[0];
    const float height = kCell * float((days.size() + kColumns - 1) / kColumns);
    if (auto* view = widget("pnlScrollView").part<ScrollView>()) view->setContentSize({view->size().width, height});
    Widget& grid = widget("pnlSVContainer");
    grid.removeAll();
    for (const auto& [number, day] : days) {
        const int index = number - 1;
        if (const stNewSignInInfo* row = g_ActivityConfigTpl.signInDay(today().kind, number))
            grid.add(make<ActNewSignInBtn>(*row),
                     {kCell * float(index % kColumns), height - kCell * float(index / kColumns + 1)});
    }
}

void ActNewSignIn::onSignedIn()
{
    showDays();
    const stNewSignInInfo* row = today().row();
    if (!row) return;
    const std::string name = nameOf(row->reward);
    const uint32_t count = row->reward.count, multiple = today().multiple;
    if (multiple > 1 && multiple == row->viprate)
        Alert::show3(AlertGoldType::signedInVip, {name, count, count * (multiple - 1)});
    else
        Alert::show3(AlertGoldType::signedIn, {name, count * multiple, row->viplevel});
}

}  // namespace zav
