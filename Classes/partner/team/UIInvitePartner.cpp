#include "partner/team/UIInvitePartner.h"

#include "Components/lists/PagedStrip.h"
#include "Components/windows/PartnerTips.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "map/scene/MapScene.h"
#include "partner/formation/UIPhalanx.h"
#include "partner/team/InvitePartnerCtrl.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTeamSize = 2298, kFormation = 2299;
constexpr size_t kEntriesOnPage = 3;
constexpr Size kPage{448, 240};
constexpr float kGap = 10;
constexpr int kTipDepth = 255;
enum PartnerType : uint8_t { forHire = 0, gift = 3 };

// While the player is taught to recruit, he sees nobody whose task is still to be done.
bool isHiddenByGuide(const ConfigPartnerVO& row)
{
    const auto state = g_PartnerSystem.needTaskStates.find(row.needtask);
    return g_PartnerSystem.recruitGuide && state != g_PartnerSystem.needTaskStates.end() && state->second == 0;
}

bool isListed(const ConfigPartnerVO& row)
{
    if (row.partnertype != forHire && row.partnertype != gift) return false;
    if (row.id == g_PartnerSystem.mainRoleId() || !row.isWithinReach() || isHiddenByGuide(row)) return false;
    const PlayerPartner* owned = g_PartnerSystem.getPartner(row.id);
    return owned ? owned->leftTeam : row.partnertype == forHire;
}

}  // namespace

UIInvitePartner::UIInvitePartner()
{
    addHeader();
    box({10, 14, 460, 260}, "UIAreaBk");
    strip_ = put({16, 24}, make<PagedStrip>(
                               kPage, 0, [this](int page) { return makePage(page); }, PageRules{.slide = 0.12f}));
    put({240, 7}, strip_->dots());
    RefreshUI();
    observe(this, kRecruitTasksKnown, [this] { RefreshUI(); });
}

void UIInvitePartner::open()
{
    if (live()) return;
    PopUpManager::addPopUp(make<UIInvitePartner>());
    g_PartnerSystem.CmdPartnerInviteNeedTaskStateReq();
}

void UIInvitePartner::addHeader()
{
    setTitle("招募");
    const auto teamSize = [] { return text(kTeamSize, g_PartnerSystem.getPartnerNum(), ConfigData::maxPartner); };
    moneyBar({Purse::prestige(), {"", teamSize, kTeamChanged}}, 100);

    const Point place{titleBar().right() - 93, titleBar().center().y};
    UIButton3* formation = button(place, Language::layoutText("队形"), [this] { openFormation(); });
    formation->setVisible(PlayerDataProxy::isModuleOpen(kFormationModule));
    for (std::string_view news : {kPartnerJoined, kPartnerReturned})
        observe(this, news, [=, this] {
            if (!formationFlash_) formationFlash_ = flashOver(*formation, text(kFormation));
        });
}

void UIInvitePartner::RefreshUI()
{
    g_PartnerSystem.canShow.clear();  // the entries that the player sees fill it again
    listed_ = ConfigData::partnerTemplates().select(isListed);
    std::ranges::reverse(listed_);
    strip_->setPages(PagedStrip::pagesFor(listed_.size(), kEntriesOnPage));
    strip_->setTouchEnabled(!listed_.empty());
}

Ref<Node> UIInvitePartner::makePage(int page)
{
    auto entries = make<Node>();
    const size_t first = size_t(page) * kEntriesOnPage;
    for (size_t i = first; i < std::min(first + kEntriesOnPage, listed_.size()); ++i)
        entries->add(make<InvitePartnerCtrl>(*listed_[i], [this](uint32_t skillId) { explainSkill(skillId); }),
                     {kGap + float(i - first) * (InvitePartnerCtrl::kSize.width + kGap), 0});
    return entries;
}

void UIInvitePartner::explainSkill(uint32_t skillId)
{
    if (skillTip_) skillTip_->removeSelf();
    skillTip_ = add(make<UISkillTips>(skillId), kTipDepth);
}

void UIInvitePartner::openFormation()
{
    if (formationFlash_) formationFlash_->removeSelf();
    close();
    if (g_MapScene) g_MapScene->stopHeroBaseWalking();
    UIPhalanx::open();
}

}  // namespace zav
