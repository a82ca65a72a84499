// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "ResLoader/predownload/PreLoadTipView.h"
#include "ResLoader/predownload/PreLoadView.h"
#include "login/account/KWLoginView.h"
#include "login/roles/ChangeNameBox.h"
#include "login/roles/GameSelectRole.h"
#include "login/roles/KWCreateRolePanel.h"

namespace desktop {

using namespace zav;
using engine::make;

WindowLists loginWindows()
{
    return {
        {"update", {window<PreLoadView>("later levels"), window<PreLoadTipView>("mobile network")}},
        {"login",
         {{"register",
           [] {
               const auto window = make<KWLoginView>();
               window->setViewState(KWViewState::reg);
               return window;
           }},
          {"new name", [] { return make<ChangeNameBox>(true, [](const std::string&) {}); }},
          window<KWCreateRolePanel>("create role"),
          window<GameSelectRole>("choose role")}},
    };
}

}  // namespace desktop
