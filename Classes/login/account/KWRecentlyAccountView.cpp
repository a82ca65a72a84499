#include "login/account/KWRecentlyAccountView.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "login/account/KWBaselayer.h"

#include <algorithm>
#include <set>

namespace zav {

using namespace engine;

namespace {

constexpr Size kList{185, 156}, kRow{130, 25};
constexpr size_t kMostAccounts = 3;
constexpr int kTitle = 2246;

Ref<ShaderLabelFX> darkLabel(const std::string& text)
{
    auto label = make<ShaderLabelFX>(text, 10.f, kBlack);
    label->setShadow(false);
    return label;
}

// Guests have no name to log in with, and one address may stand for two accounts.
std::vector<TarnwickUserInfo> accountsToPick()
{
    std::vector<TarnwickUserInfo> saved = TarnwickUserInfoDataProxy::getInstance()->getKWUserList();
    if (saved.size() > kMostAccounts) {
        log(" KWRecentlyAccountView::onEnter() 帐号存储过多！");
        saved.resize(kMostAccounts);
    }
    std::set<std::string> seen;
    std::erase_if(saved, [&](const auto& info) { return info.user_type == "1" || !seen.insert(info.email).second; });
    return saved;
}

}  // namespace

KWRecentlyAccountView::KWRecentlyAccountView(std::function<void(const TarnwickUserInfo&)> onPicked)
{
    setSize(kList);
    setAnchor(kCentred);
    takeTouches(KWBaselayer::kPriority);
    add(make<NineSlice>(getUISpriteFrame("KW_selectRole_view_bg"), kList, Rect(22, 20, 15, 15)), kList.center());
    add(darkLabel(text(kTitle)), {kList.width / 2, kList.height - 15});

    auto* menu = add(make<Menu>(Menu::Items{}, KWBaselayer::kPriority), kList.center() - Point{0, 15});
    for (const TarnwickUserInfo& info : accountsToPick()) {
        const auto pick = [this, info, onPicked] {
            onPicked(info);
            removeSelf();
        };
        auto* row = menu->add(tintedItem("KW_selectRole_view_itembg", {255, 255, 10}, pick, kRow, Rect(16, 12, 3, 3)));
        auto* email = row->add(darkLabel(info.email), kRow.center());
        shrinkToWidth(*email, kRow.width - 10);
    }
    menu->alignInColumn(11);
    if (menu->children().empty()) return;
    setScale(0.2f);
    run(scaleTo(0.2f, 1));
}

void KWRecentlyAccountView::touchEnded(const Touch& touch)
{
    if (!holds(touch.position)) removeSelf();
}

}  // namespace zav
