#pragma once
// The box where the player types the name of a new friend. It stays open until one is added.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class UIAddFriend : public LiveWindow<UIAddFriend, WindowFrame> {
public:
    UIAddFriend();
};

}  // namespace zav
