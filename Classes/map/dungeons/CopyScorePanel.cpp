#include "map/dungeons/CopyScorePanel.h"

#include "Net/messages/CopyMessages.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Notifications.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "map/dungeons/PartnerInfoItem.h"
#include "map/scene/MapScene.h"
#include "partner/partner.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kInsight = 2029, kScore = 2030;
constexpr const char* kMottos[] = {"天才之名，潜力无限！", "超强实力，无人能敌！", "忍界霸者，盖世无双！"};

Ref<Label> inInk(const std::string& words, float anchorX)
{
    auto label = make<Label>(words, 18.f);
    label->setColor({61, 12, 12});
    label->setAnchor({anchorX, 0.5f});
    return label;
}
}  // namespace

CopyScorePanel::CopyScorePanel(const PSVRCopyScore& score) : UIPopupWindow(0)
{
    useSheet("MapCopy");
    layOut("UIStudio/CopyScoreView_1.json").setPosition(director().center());
    showGains(score);
    countUpTo(score.attackScore + score.defenceScore);
    showStars("ImageView_29", score.attackScore / 10, "attFightIcon");
    showStars("ImageView_29_0", score.defenceScore / 10, "defFightIcon");
    showGrade(score.grade);
    widgetTap("btn", [this] {
        PopUpManager::removePopUp(this);
        post(kShowRewardBox);
    });
}

// Two rows of three cards, or three of four smaller ones; the insight follows the last.
void CopyScorePanel::showGains(const PSVRCopyScore& score)
{
    const std::vector<const PlayerPartner*> team = defaultLineUp();
    const bool isCrowded = team.size() + (score.extra > 0) > 6;
    const int inRow = isCrowded ? 4 : 3;
    Widget& cards = widget("Panel_38");
    cards.setScale(isCrowded ? 2 / 3.f : 1);
    const Size room = cards.size() * (1 / cards.scaleX());
    int count = 0;
    const auto nextPlace = [&] {
        const int place = count++;
        return Point{room.width / float(inRow) * float(place % inRow), room.height - 43 - 48.f * float(place / inRow)};
    };
    for (const PlayerPartner* partner : team)
        cards.add(make<PartnerInfoItem>(), nextPlace())->setPartnerInfo(*partner, score.experience, score.bonus > 0);

    Widget& insight = widget("Panel_42");
    insight.setVisible(score.extra > 0);
    insight.setPosition(nextPlace());
    widget("Label_44").setText(text(kInsight, score.extra));
}

void CopyScorePanel::countUpTo(int points)
{
    Widget& paper = widget("Panel_41");
    const Point at{62, paper.size().height / 2};
    paper.add(inInk(text(kScore), 1), at);
    paper.add(inInk(formatText("/%d", 100), 0), at + Point{35, 0});
    auto* counter = paper.add(inInk("", 0), at);
    everySixtieth(counter, "count", [counter, points, shown = 0]() mutable {
        counter->setText(formatText("%03d", std::min(shown, points)));
        if (shown >= points) unschedule(counter);
        shown += 2;
    });
}

void CopyScorePanel::showStars(const char* place, int lit, const char* frame)
{
    for (int i = 0; i < 5; ++i)
        widget(place).add(make<Sprite>(getUISpriteFrame(i < lit ? frame : "fightBgIcon")), {23.f * float(i) - 38, 0});
}

void CopyScorePanel::showGrade(int grade)
{
    for (int i = 1; i <= 3; ++i)
        widget(formatText("img_%d", i)).setPicture(i <= grade ? "avaluateNormal.png" : "avaluateDisabled.png");
    widget("score_des").setText(grade >= 1 && grade <= 3 ? Language::layoutText(kMottos[grade - 1]) : "");
}

}  // namespace zav
