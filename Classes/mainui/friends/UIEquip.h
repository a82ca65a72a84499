#pragma once
// Another player's partners with what they wear, one to a page; a tap on an item tells about it. It keeps a copy of the record,
// opens on his own role, brings no background and is placed by its lower left corner. Its owner takes it away:
//
//     viewer_ = put({5, 5}, make<UIEquip>(member, [this] { viewer_->removeSelf(); }));
#include "Components/windows/Form.h"
#include "mainui/friends/Relation.h"

namespace zav {

class PagedStrip;

class UIEquip : public Form {
public:
    static constexpr engine::Size kSize{205, 250};
    UIEquip(Relation player, std::function<void()> onReturn);

    void SetCurPartner(uint32_t partnerId);  // one without a page changes nothing

private:
    void ShowTipsView(engine::Point at, size_t slot);

    const Relation player_;
    std::vector<uint32_t> pages_;  // the partners that have a template
    PagedStrip* strip_;
};

}  // namespace zav
