// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "holyweapon/ArticaftData.h"
#include "holyweapon/forge/ArticaftForge.h"
#include "holyweapon/forge/ArticaftForgeGetHW.h"
#include "holyweapon/gems/GemstoneInlayFame.h"
#include "holyweapon/gems/GemstoneTips.h"
#include "holyweapon/washing/XilianLayer.h"
#include "holyweapon/weapons/ArticaftTipsShow.h"
#include "holyweapon/weapons/ArticaftUpgradeLayer.h"
#include "partner/role/UIRoleWindow.h"

namespace desktop {

using namespace zav;
using engine::make;

namespace {

// Opened by name, it shows the first weapon that the client knows of.
template <class T>
WindowEntry weaponWindow(std::string name)
{
    return {std::move(name), [] {
                const auto& weapons = g_ArticaftData.weapons();
                return make<T>(weapons.empty() ? 0 : weapons.begin()->first);
            }};
}

}  // namespace

WindowLists holyweaponWindows()
{
    return {
        {"holyweapon",
         {{"holy weapon tab", [] { return make<UIRoleWindow>(eRoleUIWindow::holyWeapons); }},
          window<ArticaftForge>("forge"),
          weaponWindow<ArticaftForgeGetHW>("drawn weapon"),
          weaponWindow<ArticaftTipsShow>("weapon tip"),
          weaponWindow<ArticaftUpgradeLayer>("weapon feeding"),
          weaponWindow<XilianLayer>("weapon washing"),
          weaponWindow<GemstoneInlayFame>("gem inlay"),
          {"gem tip", [] { return make<GemstoneTips>(101); }}}},
    };
}

}  // namespace desktop
