#pragma once
// The holy weapons' tab of the role window: the partners' slots beside the weapon bag, or gem composing beside the gem bag.
#include "core/ui/LiveWindow.h"
#include "holyweapon/ArticaftData.h"
#include "partner/role/RoleTab.h"

namespace zav {

class ArticaftBag;
class ArticaftRoles;

class ArticaftFrameLayer : public LiveWindow<ArticaftFrameLayer, RoleTab> {
public:
    ArticaftFrameLayer();
    inline static bool isNeedGuide = false;  // the guide has a word to say when it next opens

    void SetCurPartner(uint32_t) override;  // it always begins with the weapons, and with the hero
    void OnAddToParent() override;
    void PlayModuleOpenEffect();  // the tutorial's last step: from the first cell to the first slot

private:
    void addSwitch(engine::Point at, int caption, ArticaftLayerType view);
    void update(ArticaftLayerType view);
    void showWeapons();
    void showGems();

    ArticaftLayerType view_ = ArticaftLayerType::weapons;
    engine::Node* panels_ = nullptr;
    engine::Weak<ArticaftRoles> roles_;
    engine::Weak<ArticaftBag> bag_;
};

}  // namespace zav
