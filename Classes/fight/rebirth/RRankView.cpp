#include "fight/rebirth/RRankView.h"

#include "Components/buttons/LayerMenu.h"
#include "Components/lists/RowList.h"
#include "core/config/RebornTables.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "fight/arena/ArenaData.h"
#include "fight/rebirth/RebornController.h"

namespace zav {

using namespace engine;

namespace {

constexpr float kRowHeight = 29;
constexpr int kTabPause = 700;  // milliseconds

struct Tab {
    RebirthDifficulty difficulty;
    const char *button, *image, *picture, *litPicture;
};
constexpr Tab kTabs[] = {
    {kCommonRebirth, "R_common_btn1", "R_common_image", "Rebirth_common.png", "Rebirth_common_light.png"},
    {kHardRebirth, "R_kunnan_btn2", "R_kunnan_image", "Rebirth_kunnan.png", "Rebirth_kunnan_light.png"},
    {kHeroRebirth, "R_hero_btn3", "R_hero_image", "Rebirth_hero.png", "Rebirth_hero_light.png"},
};

std::string groupNameOf(const ProtocolRebirthFightMsg& entry)
{
    const RebornChapterCopyGroupInfo* group = RebornTables::getRebornGroupInfo(entry.chapterId, entry.groupId);
    return group ? group->groupname : formatText("%d-%d", entry.chapterId, entry.groupId);
}

}  // namespace

RRankView::RRankView() : RebirthPage("UIStudio/H3_1.json")
{
    button("R_closeLayer", text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    list_ = widget("layer").add(make<RowList>(widget("layer").size()));
    for (const Tab& tab : kTabs) {
        const auto isOther = [this, &tab] { return difficulty_ != tab.difficulty; };
        widgetTap(tab.button, [this, &tab] { setSelectedIndex(tab.difficulty); }, {isOther});
        keepFresh([isOther, &tab, image = &widget(tab.image)] { image->setPicture(isOther() ? tab.picture : tab.litPicture); });
    }
    observe<ProtocolRankInfos>(this, kRebirthRankingTold, &RRankView::rankInfoChangeHandler);
    setSelectedIndex(kCommonRebirth);
}

void RRankView::setSelectedIndex(uint8_t difficulty)
{
    if (!tapping_.take(kTabPause)) return;
    difficulty_ = difficulty;
    list_->clear();
    refresh();
    RebornController::CmdRanking(difficulty);
}

void RRankView::rankInfoChangeHandler(const ProtocolRankInfos& ranking)
{
    if (ranking.difficulty != difficulty_) return;
    list_->clear();
    for (const ProtocolRebirthFightMsg& entry : ranking.entries) list_->addRow(rowOf(entry));
}

Ref<Node> RRankView::rowOf(const ProtocolRebirthFightMsg& entry)
{
    constexpr float y = kRowHeight / 2;
    constexpr TextLook centred{.anchor = kCentred};
    auto row = make<Form>(Size{list_->size().width, kRowHeight});
    auto* line = row->picture({row->size().width / 2, 1}, "bossListBgLine");
    line->setScale(1.7f, 1);
    row->label({32, y}, groupNameOf(entry), centred);
    row->label({94, y}, entry.name, centred);
    row->label({173, y}, Util::monetarySimplification(entry.power), centred);
    row->label({235, y}, toString(entry.level), centred);

    auto replay =
        make<MenuItem>(make<Sprite>(getUISpriteFrame("View_Icon_find")), nullptr, nullptr, [this, id = entry.reportId] {
            if (id != 0 && tapping_.take(kTapPause)) ArenaData::CmdCheckBattleReport(id);
        });
    replay->setName("replay " + entry.name);
    row->put({278, y}, make<LayerMenu>(replay));
    return row;
}

}  // namespace zav
