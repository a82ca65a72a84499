#pragma once
// The guild window's page of the own guild: its members on the right, and on the left the guild or one of them in detail.
#include "Components/windows/Form.h"
#include "guild/FamilyData.h"

namespace zav {

class MembersInfoLayer;

class MembersListScrollView : public Form {
public:
    MembersListScrollView();

private:
    void selectRole(const MEMBER_INFO& member);
    void showGuild();
    void showMember(const MEMBER_INFO& member);

    const std::vector<MEMBER_INFO> members_ = g_FamilyData.members;  // a copy: a reply must not change who stands in a row
    engine::Node* details_;
    MembersInfoLayer* memberDetails_ = nullptr;
};

}  // namespace zav
