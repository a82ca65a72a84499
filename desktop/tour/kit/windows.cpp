// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "Components/buttons/UIHelpMark.h"
#include "Components/questions/PayCheckBox.h"
#include "Components/questions/SubmitTipWindow.h"
#include "Components/questions/SubmitTipWindow3.h"
#include "Components/questions/UIYesNoMsg.h"
#include "Components/windows/PartnerTips.h"
#include "activity/helper/HelperData.h"
#include "core/AlertGoldType.h"

namespace desktop {

using namespace zav;
using engine::make;

WindowLists kitWindows()
{
    return {
        {"kit",
         {{"message",
           [] {
               return make<SubmitTipWindow>(engine::Size{200, 80}, "银币 +500，声望 +20");
           }},
          {"question",
           [] {
               return make<SubmitTipWindow2>(engine::Size{200, 100}, "要重置所有提示吗？", "sample");
           }},
          {"price", [] { return make<CostGoldWindow>(text(1027, 20, 50), [] {}); }},
          {"payment", [] { return make<PayCheckBox>(); }},
          {"gold question",
           [] {
               return make<SubmitTipWindow3>(AlertGoldType::buyVigour, AlertParameters{20, 50, 3}, engine::kWhite);
           }},
          {"help", [] { return make<UIHelpMark>("每天可以免费祈福三次。"); }},
          {"small help", [] { return make<UIMountainTips>("每天可以挑战五次。", "涂油后伤害更高。"); }},
          {"properties",
           [] {
               return make<UIPropertyTips>(std::vector<ATTRDES>{{"决定出手的先后", "敏捷"}});
           }},
          {"yes or no",
           [] { return make<UIYesNoMsg>(UIYesNoMsg::Question{.text = "要删除好友吗？", .checked = false}, nullptr); }}}},
    };
}

}  // namespace desktop
