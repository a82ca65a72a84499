#include "partner/training/UIMultiEducate.h"

#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/EducateTemplateMgr.h"
#include "partner/training/PlayerEducate.h"
#include "partner/training/UIListCtrl.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kResult = 2311, kPrice = 2312, kFirstValue = 2313, kSave = 8008, kBatch = 8010;
constexpr float kInfoLeft = 245;  // over the second column of the list, which begins one row lower
}  // namespace

UIMultiEducate::UIMultiEducate(uint32_t partnerId, uint8_t style) : partnerId_(partnerId), style_(style)
{
    const Point title = titleBar().center();
    box({title.x - 55, title.y - 10, 110, 20}, "PropertyBk");
    bitmapLabel(title, text(kBatch), "torvik");
    box({10, 32, 460, 243}, "UIAreaBk");
    results_ = put({14, 36}, make<UIListCtrl>());

    label({kInfoLeft, 261}, [this] { return price(); }, {.color = kCreamText});
    for (size_t i = 0; i < EducateValue().size(); ++i)
        label({kInfoLeft + 72 * float(i), 245}, [=] {
            const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
            return partner ? text(kFirstValue + int(i), partner->educateValues[i], educateLimit(*partner)) : "";
        });

    const auto train = [=] { g_PlayerEducate.CmdMultiEducatePartner(partnerId, style); };
    const auto save = [this] { g_PlayerEducate.CmdMultiEducateSavePartner(partnerId_, uint8_t(results_->GetCurSel())); };
    button({174, 17}, text(kBatch), train, {.waitsFor = PlayerEducate::trainBatch})->setName("train");
    // The server would take the row from results that he has not seen.
    const auto hasSeenAll = [] { return !isAwaited(PlayerEducate::trainBatch); };
    showIf(button({306, 17}, text(kSave), save, {.enabledIf = hasSeenAll, .waitsFor = PlayerEducate::saveOfBatch}),
           [this] { return results_->GetCurSel() >= 0; });
    refreshOn(kAwaitedChanged);
    observe(this, kPartnerLevelUp, [this] {
        refresh();
        rest();  // he costs more now
    });
    observe<EducateBatch>(this, kEducateBatch, &UIMultiEducate::show);
}

bool UIMultiEducate::holdsTrainings() const { return results_->GetCurSel() >= 0 || isAwaited(PlayerEducate::trainBatch); }

// Unlike one training, a batch in the first style is priced by the partner's own level.
std::string UIMultiEducate::price() const
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId_);
    const EducateTemplate* level = partner ? g_EducateTemplateMgr.GetEducateTpl(partner->level) : nullptr;
    const EducateStyleTemplate* style = g_EducateTemplateMgr.GetEducateStyleTpl(style_ + 1);
    if (!level || !style) return "";
    const uint64_t one = style_ == 0 ? level->trainconsume : style->price;
    return text(kPrice, partner->name(), one * EducateBatch::kResults, text(style_ == 0 ? kSilverName : kGoldName));
}

void UIMultiEducate::show(const EducateBatch& batch)
{
    const PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId_);
    if (!partner || batch.partner != partnerId_) return;
    results_->ClearAllItems();
    for (const EducateValue& result : batch.results) {
        const auto change = [&](size_t i) { return int(result[i] - partner->educateValues[i]); };
        results_->AddItem(text(kResult), change(0), change(1), change(2));
    }
    results_->SetCurSel(0);
    refresh();
}

}  // namespace zav
