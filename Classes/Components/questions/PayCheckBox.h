#pragma once
// Asks before the channel's own payment. Both buttons close it.
#include "Components/windows/WindowFrame.h"
#include "core/ui/Aside.h"

namespace zav {

class PayCheckBox : public WindowFrame, public Aside {
public:
    explicit PayCheckBox(const std::string& prompt = text(1007), const std::string& submit = text(1020),
                         const std::string& cancel = text(11067));
};

}  // namespace zav
