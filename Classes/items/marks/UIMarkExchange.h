#pragma once
// Marks for fragments or silver, eight to a page.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class UIMarkExchange : public LiveWindow<UIMarkExchange, WindowFrame> {
public:
    UIMarkExchange();
    static void open();  // unless it is
};

}  // namespace zav
