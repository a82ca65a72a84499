#pragma once
// The strengthening tab of the role window: a page for each partner with what he wears, and beside it what the next level of
// the chosen piece brings and costs.
#include "partner/role/RoleTab.h"

namespace zav {

class PagedStrip;
struct Player_Item;

class UIItemConfirm : public RoleTab {
public:
    UIItemConfirm();

    void SetCurPartner(uint32_t id) override;
    uint32_t curPartner() const override { return partnerId_; }

private:
    engine::Ref<engine::Node> makePage(uint32_t partnerId);
    void addSlot(Form& page, uint32_t partnerId, int bodySlot);
    void addStrengthenButton();
    void onPage(int page);
    void refreshPages();
    void select(uint64_t uid);
    const Player_Item* selected() const;
    void showPreview();
    void strengthen();
    void PlayAnimate();

    std::vector<uint32_t> team_;  // in the order of the pages
    uint32_t partnerId_ = 0;
    uint64_t selectedUid_ = 0;
    PagedStrip* strip_ = nullptr;
    engine::Node* preview_ = nullptr;
};

}  // namespace zav
