#include "guild/members/MembersListScrollView.h"

#include "Components/texts/TimeAndMoney.h"
#include "guild/members/FamilyInfoLayer.h"
#include "guild/members/FamilyLayer.h"
#include "guild/members/FamilyListLayer.h"
#include "guild/members/FamilyTipsLayer.h"
#include "guild/members/MembersInfoLayer.h"
#include "guild/members/looks.h"

namespace zav {

using namespace engine;

MembersListScrollView::MembersListScrollView() : Form(FamilyLayer::kContent)
{
    const auto fill = [this](Form& row, size_t index) {
        putMemberRow(row, members_[index]);
        row.label({54, 15}, GetTimeShow(members_[index].offlineSeconds, false), {.color = kSandText});
    };
    put(FamilyLayer::kRightPanel,
        make<FamilyListLayer>(FamilyLayer::kPanel,
                              FamilyListLayer::Rows{.count = [this] { return members_.size(); },
                                                    .fill = fill,
                                                    .tapped = [this](size_t i) { selectRole(members_[i]); }}));
    details_ = put(FamilyLayer::kLeftPanel, make<Node>());
    showGuild();
}

void MembersListScrollView::selectRole(const MEMBER_INFO& member)
{
    if (memberDetails_) {
        const bool showedEquipment = memberDetails_->showsEquipment();
        showMember(member);
        if (showedEquipment) memberDetails_->askEquipment();
        return;
    }
    auto tips = make<FamilyTipsLayer>(member, [this, member] { showMember(member); });
    put(size().center() - Point{tips->size().width + 5, tips->size().height / 2}, tips);
}

void MembersListScrollView::showGuild()
{
    memberDetails_ = nullptr;
    details_->removeAll();
    details_->add(make<FamilyInfoLayer>());
}

void MembersListScrollView::showMember(const MEMBER_INFO& member)
{
    details_->removeAll();
    memberDetails_ = details_->add(make<MembersInfoLayer>(member, [this] { showGuild(); }));
}

}  // namespace zav
