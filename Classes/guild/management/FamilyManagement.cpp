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

namespace zav {

using namespace engine;
using Page = FAMILY_MANAGEMENT_TYPE;

namespace {

constexpr float kHeight = FamilyLayer::kPanel.height, kMargin = 5;
const Rect kLeft{10, 9, 138, kHeight}, kRight{154.5f, 9, 295.5f, kHeight};

constexpr int kLog = 12063, kSpoils = 12064, kLeave = 12065, kImpeach = 12066, kApplications = 12067, kDeclaration = 12068,
              kTransfer = 12069, kLevelUp = 12070, kRename = 12071;

struct Entry {
    Page page;
    int caption;
    GuildPost lowest, highest = GuildPost::leader;  // of the offices that have it
};
constexpr Entry kEntries[] = {
    {Page::log, kLog, GuildPost::member},
    {Page::applications, kApplications, GuildPost::elder},
    {Page::spoils, kSpoils, GuildPost::member},
    {Page::transfer, kTransfer, GuildPost::leader},
    {Page::leave, kLeave, GuildPost::member},
    {Page::levelUp, kLevelUp, GuildPost::leader},
    {Page::declaration, kDeclaration, GuildPost::elder},
    {Page::rename, kRename, GuildPost::leader},
    {Page::impeachment, kImpeach, GuildPost::member, GuildPost::elder},
};

std::vector<Page> pagesOfHero()
{
    const GuildPost post = g_FamilyData.heroPost();
    std::vector<Page> pages;
    for (const Entry& entry : kEntries)
        if (post >= entry.lowest && post <= entry.highest) pages.push_back(entry.page);
    if (g_FamilyData.info.renameFlag != 1) std::erase(pages, Page::rename);
    return pages;
}

// They show what the server tells, and only another tap asks it again. The rest keep what was typed.
bool isAskedAnew(Page page) { return page == Page::log || page == Page::spoils || page == Page::applications; }

int captionOf(Page page) { return std::ranges::find(kEntries, page, &Entry::page)->caption; }

// Null for the applications, whose page comes with the reply.
Ref<Node> makePage(Page page)
{
    switch (page) {
        case Page::log:
            return make<FamilyLogScrollView>();
        case Page::spoils:
            return make<SpoilsPage>(FamilyManagement::kPageSize);
        case Page::transfer:
            return make<FamilyTransferScrollView>();
        case Page::leave:
            return make<FamilyLeaveNode>();
        case Page::levelUp:
            return make<FamilyLevelUpNode>();
        case Page::declaration:
            return make<FamilyAnnouncementLayer>();
        case Page::rename:
            return make<FamilyChangeName>();
        case Page::impeachment:
            return make<FamilyImpeach>();
        case Page::applications:
            break;
    }
    return nullptr;
}

}  // namespace

FamilyManagement::FamilyManagement() : Form(FamilyLayer::kContent)
{
    box(kLeft, "bgPanel_A");
    box(kRight, "bgPanel_A");
    menu_ = put(kLeft.origin + Point{6, kMargin}, make<RowList>(Size{kLeft.size.width - 12, kHeight - 2 * kMargin - 2}, 4.f));
    page_ = put(kRight.origin + Point{kMargin, kMargin}, make<Node>());

    observe(this, kGuildChanged, [this] { showMenu(); });
    observe(this, kApplicantsArrived, [this] { showApplicants(); });
    showMenu();
    choose(Page::log);
}

void FamilyManagement::showMenu()
{
    if (offered_ == pagesOfHero()) return;
    offered_ = pagesOfHero();
    menu_->clear();
    for (const Page page : offered_) {
        auto row = make<Form>(make<Sprite>(getUISpriteFrame("chatName_normal"))->size());
        const Point middle = row->size().center();
        row->picture(middle, "chatName_normal");
        showIf(row->picture(middle, "chatName_highLight"), [this, page] { return chosen_ == page; });
        row->bitmapLabel(middle, text(captionOf(page)), "torvik");
        menu_->addRow(row, [this, page] {
            if (page != chosen_ || isAskedAnew(page)) choose(page);
        });
    }
    if (std::ranges::count(offered_, chosen_) == 0) choose(Page::log);
}

void FamilyManagement::choose(Page page)
{
    chosen_ = page;
    page_->removeAll();
    refresh();
    if (page == Page::applications) return FamilyData::SendFamilyMemberList(1);
    page_->add(makePage(page));
}

// Once it is there, the page follows the replies by itself.
void FamilyManagement::showApplicants()
{
    if (chosen_ != Page::applications || !page_->children().empty()) return;
    if (!g_FamilyData.applicantPage.applicants.empty()) page_->add(make<FamilyApplicationNode>());
}

}  // namespace zav
