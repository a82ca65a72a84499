#include "fight/guildboss/RFChallenge.h"

#include "Components/buttons/LayerMenu.h"
#include "Components/pictures/Portrait.h"
#include "Components/pictures/UIImage2.h"
#include "Components/pictures/figures.h"
#include "activity/activity.h"
#include "engine/base/Log.h"
#include "fight/guildboss/statusViews.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kPeriodLines[] = {12615, 12616, 12617};
constexpr float kGroupGap = 8;

const stRFBaseInfo& info() { return g_RFData.info(); }
bool isResting() { return info().status == RFStatus::rest; }
int periodLine() { return size_t(info().status) < std::size(kPeriodLines) ? kPeriodLines[size_t(info().status)] : 0; }

}  // namespace

RFChallenge::RFChallenge() : LiveWindow("UIStudio/RebronChallenge_Family.json", periodLine)
{
    useSheet("bossAssets");
    const Rect title = widget("lbTitle@").bounds();
    auto* bar = widget("ImageView_22").add(make<Form>());
    bar->helpMark({title.right() + 14, title.center().y}, {g_RFConfig.help()});

    initScrollView();
    initBossHead();
    Form* rest = widget("pnlControl").add(restView([this] { return selected_; }));
    Form* battle = widget("pnlControl").add(battleView());
    keepFresh([rest, battle] {
        rest->setVisible(isResting());
        battle->setVisible(!isResting());
        (isResting() ? rest : battle)->refresh();
    });

    choiceCallBack(info().shownGroup());
    if (!selected_) log("当前关卡异常");
    observe(this, kGuildBossTold, [this] { choiceCallBack(info().currentGroup); });
    refreshOn(kGuildBossChanged);
}

void RFChallenge::close()
{
    RFScreen::close();
    RFData::sendRFExit();
}

// It begins with the current group in view.
void RFChallenge::initScrollView()
{
    const Size view = widget("m_pnlScrollView").size();
    const float step = make<Sprite>(getUISpriteFrame("rfNormalMissionBG"))->size().width + kGroupGap;
    auto strip = make<Form>(Size{std::max(view.width, step * float(g_RFConfig.groups().size()) + kGroupGap), view.height});
    auto* scroll = widget("m_pnlScrollView").add(make<ScrollView>(view, strip, Scroll::horizontal));

    Point at{(kGroupGap - step) / 2, view.height / 2 + 5};
    for (const auto& [_, group] : g_RFConfig.groups()) {
        at.x += step;
        addGroup(*strip, at, group);
        if (group.groupid != info().shownGroup()) continue;
        scroll->setOffset({std::clamp(view.width / 2 - at.x, view.width - strip->size().width, 0.f), 0});
    }
}

void RFChallenge::addGroup(Form& strip, Point at, const stBossAttr& group)
{
    const int id = group.groupid;
    auto plate = make<GraySprite>(getUISpriteFrame(group.isHard() ? "rfHardMissionBG" : "rfNormalMissionBG"));
    auto item = make<MenuItem>(plate, nullptr, nullptr, [this, id] {
        if (isResting() || info().currentGroup == 0) choiceCallBack(id);
    });
    item->setName(formatText("boss%d", id));
    strip.put(at, make<LayerMenu>(item));
    auto* head = strip.put(at + Point{0, 7}, make<Portrait>(group.modelId(), Size{60, 42}));
    strip.label(at - Point{0, plate->size().height / 2 - 4}, group.groupname, {.anchor = {0.5f, 0}});

    showIf(strip.picture(at, "rfMissionFocus"), [this, id] { return selected_ && selected_->groupid == id; });
    auto* arrow = strip.picture({at.x, 6}, "InheritArrow");
    arrow->setRotation(180);
    arrow->setScale(0.7f);
    showIf(arrow, [id] { return id == info().shownGroup(); });
    keepFresh([id, plate = plate.get(), head] {
        const bool isGray = !isResting() && id != info().currentGroup;
        plate->setGray(isGray);
        head->setGray(isGray);
    });
}

void RFChallenge::initBossHead()
{
    auto* head = widget("pnlBoosHead").add(make<Form>(widget("pnlBoosHead").size()));
    const Size room = head->size();
    boss_ = head->put(room.center(), make<Node>());
    auto* name = head->label({room.width / 2, 7}, "", {.fontSize = 12, .anchor = {0.5f, 0}});
    auto* loot = head->pictureButton({room.width - 26, room.height - 26}, "rfItemBG1", "",
                                     [this] { showGiftContents(selected_->loot); });
    loot->setName("loot");
    loot->add(make<UIImage2>(getIconSource("gift_004")), loot->size().center())->setAnchor(kCentred);

    keepFresh([this, name, loot, kill = &widget("m_spKillMark"), thisWeek = &widget("m_spThisWeekMark")] {
        name->setText(selected_ ? selected_->bossName() : "");
        loot->setVisible(selected_ != nullptr);
        kill->setVisible(info().status == RFStatus::auction);
        kill->setPicture(info().hitPoints > 0 ? "rfUnKilledMark.png" : "rfKilledMark.png");
        thisWeek->setVisible(selected_ && selected_->groupid == info().shownGroup());
    });
}

void RFChallenge::choiceCallBack(int group)
{
    if (const stBossAttr* chosen = g_RFConfig.getBossAttrByGroupId(group)) {
        selected_ = chosen;
        boss_->removeAll();
        boss_->add(standingPicture(chosen->modelId()))->setScale(0.7f);
    }
    refresh();
}

}  // namespace zav
