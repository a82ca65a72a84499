#include "guild/management/FamilyManagement.h"

#include "Components/lists/RowList.h"
#include "guild/FamilyData.h"
#include "guild/management/FamilyAnnouncementLayer.h"
#include "guild/management/FamilyApplicationNode.h"
#include "guild/management/FamilyImpeach.h"
#include "guild/management/FamilyLogScrollView.h"
#include "guild/management/smallPages.h"
#include "guild/members/FamilyLayer.h"
#include "guild/spoils/SpoilsPage.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;
using Page = FAMILY_MANAGEMENT_TYPE;

namespace {

constexpr float kHeight = FamilyLayer::kPanel.height, kMargin = 5;
const Rect kLeft{10, 9, 138, kHeight}, kRight{154.5f, 9, 295.5f, kHeight};

struct Entry {
    int caption;
    GuildPost lowest, highest = GuildPost::leader;  // of the offices that have it
};
constexpr Entry kEntries[] = {
    // by page
    {12063, GuildPost::member}, {12067, GuildPost::elder},  {12064, GuildPost::member},
    {12069, GuildPost::leader}, {12065, GuildPost::member}, {12070, GuildPost::leader},
    {12068, GuildPost::elder},  {12071, GuildPost::leader}, {12066, GuildPost::member, GuildPost::elder},
};

std::vector<Page> pagesOfHero()
{
    const GuildPost post = g_FamilyData.heroPost();
    std::vector<Page> pages;
    for (size_t i = 0; i < std::size(kEntries); ++i)
        if (post >= kEntries[i].lowest && post <= kEntries[i].highest) pages.push_back(Page(i));
    if (g_FamilyData.info.renameFlag != 1) std::erase(pages, Page::rename);
    return pages;
}

}  // namespace

FamilyManagement::FamilyManagement() : LiveWindow(FamilyLayer::kContent)
{
    box(kLeft, "bgPanel_A");
    box(kRight, "bgPanel_A");
    menu_ = put(kLeft.origin + Point{6, kMargin}, make<RowList>(Size{kLeft.size.width - 12, kHeight - 2 * kMargin - 2}, 4.f));
    page_ = put(kRight.origin + Point{kMargin, kMargin}, make<Node>());

    observe(this, kGuildChanged, [this] { showMenu(); });
    observe(this, kApplicantsArrived, [this] {
        const bool isShown = !page_->children().empty();  // it refreshes itself
        if (!isShown && !g_FamilyData.applicantPage.applicants.empty()) fill(Page::applications, make<FamilyApplicationNode>());
    });
    showMenu();
    choose(Page::log);
}

void FamilyManagement::showMenu()
{
    if (std::exchange(offered_, pagesOfHero()) == offered_) return;
    menu_->clear();
    for (const Page page : offered_) {
        auto row = make<Form>(make<Sprite>(getUISpriteFrame("chatName_normal"))->size());
        const Point middle = row->size().center();
        row->picture(middle, "chatName_normal");
        showIf(row->picture(middle, "chatName_highLight"), [this, page] { return chosen_ == page; });
        row->bitmapLabel(middle, text(kEntries[size_t(page)].caption), "torvik");
        menu_->addRow(row, [this, page] {
            if (page != chosen_ || page_->children().empty()) choose(page);
        });
    }
    if (std::ranges::count(offered_, chosen_) == 0) choose(Page::log);
}

void FamilyManagement::choose(Page page)
{
    chosen_ = page;
    page_->removeAll();
    refresh();
    switch (page) {
        case Page::log:
            return fill(page, make<FamilyLogScrollView>());
        case Page::applications:
            return FamilyData::SendFamilyMemberList(1);
        case Page::spoils:
            return fill(page, make<SpoilsPage>(kPageSize));
        case Page::transfer:
            return fill(page, make<FamilyTransferScrollView>());
        case Page::leave:
            return fill(page, make<FamilyLeaveNode>());
        case Page::levelUp:
            return fill(page, make<FamilyLevelUpNode>());
        case Page::declaration:
            return fill(page, make<FamilyAnnouncementLayer>());
        case Page::rename:
            return fill(page, make<FamilyChangeName>());
        case Page::impeachment:
            return fill(page, make<FamilyImpeach>());
    }
}

void FamilyManagement::fill(Page page, Ref<Node> content)
{
    if (page != chosen_) return;
    page_->removeAll();
    page_->add(content);
}

}  // namespace zav
