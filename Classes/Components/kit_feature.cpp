// What the common windows plug into the game.
#include "Components/buttons/UIHelpMark.h"
#include "Components/questions/SubmitTipWindow3.h"
#include "Components/questions/UIYesNoMsg.h"
#include "Components/windows/PartnerTips.h"
#include "core/Feature.h"

namespace zav {

using engine::make;

const Feature& kitFeature()
{
    static const Feature feature{
        .name = "kit",
        .windows = {{"message",
                     [] {
                         return make<SubmitTipWindow>(engine::Size{200, 80}, "银币 +500，声望 +20");
                     }},
                    {"question",
                     [] {
                         return make<SubmitTipWindow2>(engine::Size{200, 100}, "要重置所有提示吗？", "sample");
                     }},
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
                     [] {
                         return make<UIYesNoMsg>(UIYesNoMsg::Question{.text = "要删除好友吗？", .checked = false}, nullptr);
                     }}},
    };
    return feature;
}

}  // namespace zav
