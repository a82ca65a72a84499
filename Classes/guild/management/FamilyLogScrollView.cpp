#include "guild/management/FamilyLogScrollView.h"

#include "engine/ui/TableView.h"
#include "guild/FamilyData.h"
#include "guild/management/FamilyManagement.h"
#include "guild/members/looks.h"
#include "mainui/bulletins/composeBulletin.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kFirstTab = 12059, kKinds = 3;
constexpr Size kPage = FamilyManagement::kPageSize, kTab{54, 25}, kLine{kPage.width - 10, 36};
constexpr float kTabsAt = 230, kTabGap = 35;

std::string lineOf(const FAMILY_LOG_INFO& entry)
{
    const size_t count = entry.params.size();
    return (count >= 1 && count <= 3) || count == 7 ? CombinationOfStringsByFamily(entry.type, entry.params) : "";
}

Ref<Node> makeLine(size_t index, Node*)
{
    auto row = make<Form>(kLine);
    row->label({5, kLine.height / 2}, lineOf(g_FamilyData.logs[index]), {.wrapsAt = kLine.width - 10});
    row->box({0, 0, kLine.width, 1}, "dividingLine");
    return row;
}

}  // namespace

FamilyLogScrollView::FamilyLogScrollView() : Form(kPage)
{
    for (int kind = 0; kind < kKinds; ++kind) addTab(kind);
    picture({kPage.width / 2, kTabsAt - 14.5f}, "dividingLine2")->setScale(1.3f, 1);
    lines_ =
        put({5, 0}, make<TableView>(Size{kLine.width, kPage.height - 35}, TableView::Source{.cell = kLine, .make = makeLine}));
    observe(this, kGuildLogArrived, [this] { lines_->setCount(g_FamilyData.logs.size()); });
    selectedHandler(0);
}

void FamilyLogScrollView::addTab(int kind)
{
    const Point middle{kPage.width / 2 + float(kind - 1) * (kTab.width + kTabGap), kTabsAt};
    const auto onTap = [this, kind] {
        if (kind != kind_ && !isAwaited(FamilyData::kLog)) selectedHandler(kind);
    };
    touchable(middle, make<NineSlice>(getUISpriteFrame("fbTabBG1"), kTab), onTap);
    showIf(box({middle - kTab.center(), kTab}, "fbTabBG2"), [this, kind] { return kind_ == kind; });
    label(middle, text(kFirstTab + kind), kCentredText);
}

void FamilyLogScrollView::selectedHandler(int kind)
{
    kind_ = kind;
    lines_->setCount(0);
    refresh();
    FamilyData::SendFamilyLog(kind);
}

}  // namespace zav
