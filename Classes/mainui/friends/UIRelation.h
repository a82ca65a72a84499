#pragma once
// The friends window: a page for each list of g_RelationSystem, which it asks for when it opens.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"
#include "mainui/friends/Relation.h"

namespace zav {

class RelationPage;

class UIRelation : public LiveWindow<UIRelation, UIWindow2> {
public:
    inline static RelationList m_CurPage = RelationList::friends;  // the next window opens on it too
    inline static bool isNeedGuide = false;                        // the module has just opened

    UIRelation();

private:
    void addTabs();
    void addListButtons();
    void SetCurPage(RelationList list);
    void showNotice();
    RelationPage& page(RelationList list) { return *pages_[size_t(list)]; }

    std::array<RelationPage*, 3> pages_ = {};
    bool hasAddedNearby_ = false;  // since the friends were last shown
};

}  // namespace zav
