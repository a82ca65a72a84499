#pragma once
// Where the number of a gift card is typed. The web service credits it; the window only tells the answer, and an answer that
// comes after it has closed reaches nobody.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"
#include "engine/ui/EditBox.h"

namespace zav {

class RegisterActivationCode : public LiveWindow<RegisterActivationCode, WindowFrame> {
public:
    static void open();  // unless it is open
    RegisterActivationCode();

    void close() override { removeSelf(); }

private:
    void submitHandler();
    void getActiveCom(const std::string& result, const std::string& card);

    engine::EditBox* card_;
    bool isPending_ = false;
};

}  // namespace zav
