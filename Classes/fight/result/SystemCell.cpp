#include "fight/result/SystemCell.h"

#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "fight/result/FCapacityController.h"
#include "fight/result/FightResultPanel.h"
#include "partner/role/UIRolePartner.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/skills/UIEsoteric.h"
#include "partner/team/UIRolePartnerList.h"

#include <map>

namespace zav {

using namespace engine;

namespace {

const std::map<std::string, const char*> kBackgroundOfRank = {
    {"S", "bgYellow.png"}, {"A", "bgPurple.png"}, {"B", "bgBlue.png"}, {"C", "bgGreen.png"}, {"D", "bgWhite.png"},
};

enum System { arts, strengthening, goldPills, holyWeapons, training, marks, souls };

void openWindowOf(int system)
{
    switch (system) {
        case arts:
            return UIEsoteric::open();
        case strengthening:
            return UIRolePartnerList::open(eRoleUIWindow::strengthen);
        case goldPills:
            return UIRoleWindow::open()->partnerPage()->SetRightPartUI(eRoleUIRight::goldPills);
        case holyWeapons:
            return void(UIRoleWindow::open(eRoleUIWindow::holyWeapons));
        case training:
            return UIRoleWindow::open()->partnerPage()->SetRightPartUI(eRoleUIRight::training);
        case marks:
            return UIRolePartnerList::open(eRoleUIWindow::marks);
        case souls:
            return UIRolePartnerList::open();
        default:
            return log("功能未开放～～default");
    }
}

// The window opens last: the battle's end may clear the pop-ups.
void takeAdvice(int system)
{
    post(kAdviceTaken);
    post(kCloseFightResult, 0);
    openWindowOf(system);
}

}  // namespace

bool isRank(const std::string& rank) { return kBackgroundOfRank.contains(rank); }

SystemCell::SystemCell(const WeakSystem& system)
{
    const FCapacityController& advisor = *FCapacityController::getInstance();
    const SystemElement element = advisor.elementOf(system.systemId);
    useSheet("WeakSystem");
    setSize(layOut("UIStudio/WeakSystemCell.json").size());
    widget("systemName").setText(element.name);
    if (!element.callpic.empty()) widget("systemIcon").setPicture(element.callpic + ".png");
    auto* advice = label("systemTextPanel", system.valid ? element.opendes : element.closedes, {.fontSize = 12});
    advice->setPosition(10, advice->position().y);

    if (!system.valid) {
        advice->setColor(kRed);
        widget("systemBg").setVisible(false);
        widget("systemMarks").setVisible(false);
        return;
    }
    widgetTap("TouchPanel", [id = system.systemId] { takeAdvice(id); });
    if (const std::string rank = advisor.rankOf(system.marks); isRank(rank)) {
        widget("systemMarks").setPicture("marks" + rank + ".png");
        widget("systemBg").setPicture(kBackgroundOfRank.at(rank));
    }
}

}  // namespace zav
