#pragma once
// The system window: mail, settings, support and frequent questions, one page at a time. Mail and support come with their
// server's reply, and only while theirs is the tab that was tapped last.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

namespace zav {

class SysSetting : public LiveWindow<SysSetting, UIWindow2> {
public:
    SysSetting();

private:
    enum class Tab { mail, settings, support, faq };
    void addTabs();
    void addMailBadge(engine::Node& tab);
    void choose(Tab tab);
    bool awaits(Tab tab) const { return tab_ == tab && !page_; }
    void showPage(const engine::Ref<engine::Node>& page);
    void showFaq();

    Form* content_;
    Tab tab_ = Tab::mail;
    engine::Weak<engine::Node> page_;
};

}  // namespace zav
