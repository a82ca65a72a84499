#pragma once
// A row of picture tabs, one of which is chosen.
//
//     auto* tabs = add(make<UITabCtrl>([this](int tab) { showPage(tab); }), {15, top});
//     for (int caption : {12502, 8035}) tabs->AddTab("TabBk", "TabBkSel", text(caption));
//     tabs->SetSel(0);
#include "Components/pictures/UIImage2.h"
#include "engine/draw/Label.h"
#include "engine/scene/Touch.h"

#include <functional>
#include <string>
#include <string_view>

namespace zav {

class UITabCtrl : public engine::TouchNode {
public:
    // onTab hears every choice, also one made by code and one of the tab that is chosen already.
    explicit UITabCtrl(std::function<void(int tab)> onTab = {});

    void AddTab(std::string_view normalFrame, std::string_view selectedFrame, const std::string& caption);
    // Pictures from files of their own: AddTab(make<UIImage2>("UI/tab.png"), make<UIImage2>("UI/tabChosen.png"), caption)
    void AddTab(engine::Ref<UIImage2> normal, engine::Ref<UIImage2> selected, const std::string& caption);
    void SetSel(int tab);  // one that was added
    int selected() const { return selected_; }

    bool touchBegan(const engine::Touch&) override;

private:
    struct Tab {
        engine::Sprite *normal, *selected;
    };
    std::function<void(int)> onTab_;
    std::vector<Tab> tabs_;
    int selected_ = 0;
};

}  // namespace zav
