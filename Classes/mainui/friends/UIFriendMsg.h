#pragma once
// The notice that somebody has added the hero as a friend, with the offer to add him in return.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"
#include "mainui/friends/Relation.h"

namespace zav {

class UIFriendMsg : public LiveWindow<UIFriendMsg, WindowFrame> {
public:
    explicit UIFriendMsg(const FriendMsg& notice);

private:
    UIFriendMsg(const engine::Ref<ShaderLabelFX>& message, const std::string& name);
};

}  // namespace zav
