#pragma once
// All about one weapon, with its lock, and the ways to feeding, inlay and washing.
#include "Components/windows/WindowFrame.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class ArticaftTipsShow : public LiveWindow<ArticaftTipsShow, WindowFrame> {
public:
    explicit ArticaftTipsShow(uint64_t uid);
    static void open(uint64_t uid);  // unless one is open

private:
    void getIconDetailInfo();
    void addButtons();
    void showStoredLock();
    void lock_Click();
    void btnUpdate_Callback();
    void btnBed_Callback();
    void btnXilian_Callback();
    void gameGuide();

    const uint64_t uid_;
    bool showsLock_ = false;  // ahead of the server's reply
    engine::Node* inlayButton_ = nullptr;
};

}  // namespace zav
