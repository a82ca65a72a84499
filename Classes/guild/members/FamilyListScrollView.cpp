#include "guild/members/FamilyListScrollView.h"

#include "core/text/commonTexts.h"
#include "guild/FamilyData.h"
#include "guild/members/FamilyInfoLayer.h"
#include "guild/members/FamilyLayer.h"
#include "guild/members/FamilyListLayer.h"
#include "guild/members/looks.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kMore = 12056, kMembers = 12058;

const FAMILY_LIST& list() { return g_FamilyData.familyList; }

void fillRow(Form& row, size_t index)
{
    const FAMILY_INFO& guild = list().families[index].info;
    putBadge(row, {25, 24}, guild.badge);
    putFigure(row, {52, 33}, text(kRankHead), std::to_string(guild.statB));
    row.label({100, 33}, guild.name, {.color = kYellowText});
    putFigure(row, {52, 15}, text(kLevelHead), toString(guild.level));
    putFigure(row, {100, 15}, text(kMembers), formatText("%d/%d", guild.memberCount, guild.memberLimit));
    if (list().families[index].canApply || FamilyData::isHeroInGuild()) return;
    row.picture({row.size().width - 21, 24}, "familyApplication")->setName("applied");
}

void fillMore(Form& row)
{
    const auto askNextPage = [] { FamilyData::SendFamilyList(FamilyData::kGuildsAPage, uint8_t(list().pageNo + 1)); };
    row.button(row.size().center(), text(kMore), askNextPage, {.waitsFor = FamilyData::kList});
}

}  // namespace

FamilyListScrollView::FamilyListScrollView() : Form(FamilyLayer::kContent)
{
    FamilyListLayer::Rows rows{
        .count = [] { return list().families.size(); }, .fill = fillRow, .tapped = [this](size_t) { showSelected(); }};
    if (list().pageNo < list().pageCount) rows.fillFoot = fillMore;
    list_ = put(FamilyLayer::kLeftPanel, make<FamilyListLayer>(FamilyLayer::kPanel, rows));
    list_->refreshOn(kGuildListChanged);
    details_ = put(FamilyLayer::kRightPanel, make<Node>());
    keepFresh([this] { showSelected(); });
    refreshOn(kGuildListChanged);
}

void FamilyListScrollView::showSelected()
{
    details_->removeAll();
    if (list_->selected() < list().families.size()) details_->add(make<FamilyInfoLayer>(list().families[list_->selected()]));
}

}  // namespace zav
