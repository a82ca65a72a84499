// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "partner/formation/UIPhalanx.h"
#include "partner/formation/UIPhalanxOpenTip.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/skills/UIEsoOpenTip.h"
#include "partner/skills/UIEsoteric.h"
#include "partner/skills/UIUniSkill.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/team/UIInvitePartner.h"
#include "partner/team/UIRolePartnerList.h"
#include "partner/training/UIEducate.h"
#include "partner/training/UIGoldPill.h"
#include "partner/training/UIInherit.h"
#include "partner/training/UIMultiEducate.h"

namespace desktop {

using namespace zav;
using engine::make;

WindowLists partnerWindows()
{
    return {
        {"partner",
         {window<UIRoleWindow>("role"),
          window<UIRolePartnerList>("partners"),
          window<UIInvitePartner>("recruit"),
          window<UIPhalanx>("formation"),
          {"new cell", [] { return make<UIPhalanxOpenTip>(2, 23); }}}},
        {"skills",
         {window<UIEsoteric>("esoteric arts"),
          {"new esoteric art", [] { return make<UIEsoOpenTip>(uint8_t(1)); }},
          window<UIUniSkill>("unique skills")}},
        {"training",
         {window<UIEducate>("training"),
          {"batch training", [] { return make<UIMultiEducate>(g_PartnerSystem.mainRoleId(), uint8_t(0)); }},
          window<UIGoldPill>("gold pills"),
          {"inheritance", [] { return make<UIInherit>(g_PartnerSystem.mainRoleId()); }}}},
    };
}

}  // namespace desktop
