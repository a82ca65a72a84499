#pragma once
// The flower window: a page for giving flowers to a friend, and one with those that the hero has received and their rewards.
// It is a panel within another window, placed by its lower left corner, and covers what lies under it there:
//
//     put({5, 5}, make<UIFlower>(Size{450, 250}));  // the hero's page alone
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class UIFlower : public LiveWindow<UIFlower, TouchPanel> {
public:
    static constexpr engine::Size kPage{450, 250};  // lies in the middle of a larger window

    // With a friend it opens on the page for giving, and goes when he is no friend any more.
    explicit UIFlower(engine::Size size = kPage, uint64_t friendId = 0);

private:
    void ask() const;  // for all that it shows
    void showGivePage();
    void ShowMyFlower();
    Form* replacePage(engine::Ref<Form> page);

    const uint64_t friendId_;
    Form* page_ = nullptr;
};

}  // namespace zav
