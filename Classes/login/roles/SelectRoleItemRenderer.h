#pragma once
// A card of the role choice: one of the account's roles, or a free place for a new one.
#include "engine/ui/Menu.h"
#include "login/account/AccountInfoProxy.h"

namespace zav {

class GraySprite;

class SelectRoleItemRenderer : public engine::Node {  // anchor (0.5, 0.5)
public:
    // Without a role: a free place.
    SelectRoleItemRenderer(const ProtocolRoleInfo* role, std::function<void(SelectRoleItemRenderer&)> onTap);
    ~SelectRoleItemRenderer() override;

    bool isInfo() const { return head_; }  // it shows a role
    uint64_t roleId() const { return role_.id; }
    void selected(bool selected);                         // of a role: in colour, in a frame that moves
    void setDestination(engine::Point place, int waits);  // it flies there, after as many tenths of a second
    using Node::removeSelf;
    void removeSelf(engine::Point place);  // it flies there and is gone; a tap does nothing meanwhile

private:
    void addHead();
    void addTexts();
    void addButtons(const std::function<void()>& choose);

    ProtocolRoleInfo role_;
    GraySprite* card_;
    engine::Menu* menu_;
    GraySprite* head_ = nullptr;  // of a role only
    std::string headFile_;
    engine::Ref<engine::Sprite> frame_;  // while it is selected
};

}  // namespace zav
