#include "partner/team/UIRolePartnerList.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/figures.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "core/text/commonTexts.h"
#include "items/marks/UIMarkExchange.h"
#include "items/marks/UIMarkHunt.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/UIRoleWindow.h"
#include "partner/team/PlayerPartnerSystem.h"
#include "partner/training/UIInherit.h"
#include "sidegame/sidegame.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kPower = 2321, kRank = 2323, kLevel = 2324, kRaiseStage = 2325, kHunt = 12542;
constexpr size_t kCardsOnPage = 5;
constexpr Size kPage{460, 260}, kCard{85, 240};
constexpr float kGap = 35 / 6.f, kMiddle = kCard.width / 2;

Purse rank()
{
    return {"", [] { return text(kRank, hero().rankLevel); }, kRankLevelChanged};
}
Purse beastPower()
{
    return {"sealicon", [] { return text(kPower, hero().tailMonsterPower); }, kTailMonsterPowerChanged};
}

void addInheritance(Form& card, const PlayerPartner& partner)
{
    constexpr Point kPlace{kMiddle, 172};
    const uint32_t id = partner.id;
    MenuItem* button =
        card.pictureButton(kPlace, "inherit", "InheritBtnFocus", [id] { PopUpManager::addPopUp(make<UIInherit>(id)); });
    button->setName("inherit " + partner.name());
    setIconFnt(button, createBMFontWith("传承", "Fonts/iconFnt.fnt"));
    card.showIf(button, [id] { return !g_PlayerInherit.DoseInherited(id); });
    card.showIf(card.put(kPlace, createBMFontWith("已传承", "Fonts/contentGrayFnt.fnt")),
                [id] { return g_PlayerInherit.DoseInherited(id); });
    card.refreshOn(kInherited);
}

std::string stageButtonName(uint32_t id) { return formatText("beast stage %u", id); }

void addBeastStage(Form& card, uint32_t id)
{
    auto* stage = card.label({kMiddle, 39}, [id] { return beastStageNameOf(id); }, {.fontSize = 14, .anchor = kCentred});
    card.keepFresh([stage, id] { stage->setColor(beastStageColorOf(id)); });
    auto* raise = card.button({kMiddle, 18}, text(kRaiseStage), [id] { raiseBeastStage(id, UIRolePartnerList::live()); },
                              {.style = ButtonStyle::small, .enabledIf = [id] { return canRaiseBeastStage(id); }});
    raise->setName(stageButtonName(id));
    card.showIf(raise, [id] { return hasNextBeastStage(id); });
    card.refreshOn(kTailMonsterPowerChanged);
}

// Its tag is the partner's id.
Ref<Form> cardOf(uint32_t id)
{
    auto card = make<Form>(kCard);
    card->setTag(int(id));
    const PlayerPartner* partner = g_PartnerSystem.getPartner(id);
    const ConfigPartnerVO* row = partner ? partner->config() : nullptr;
    if (!row) return card;

    const auto level = [id] {
        const PlayerPartner* shown = g_PartnerSystem.getPartner(id);
        return shown ? text(kLevel, shown->level) : "";
    };
    card->box({{0, 0}, kCard}, "UIAreaBk");
    card->box({3, 211, kCard.width - 6, 25}, "popTitleBG");
    card->box({4, 193, kCard.width - 8, 2}, "dividingLine");
    card->picture({kMiddle, 98}, "Ren")->setOpacity(120);
    card->label({kMiddle, 223}, partner->name(), {.fontSize = 12, .anchor = kCentred});
    card->label({kMiddle, 203}, level, kCentredText);
    card->put({kMiddle, 50}, figureWithShadow(row->modelid));
    if (!partner->isMainRole() && PlayerDataProxy::isModuleOpen(kInheritModule)) addInheritance(*card, *partner);
    if (PlayerDataProxy::isModuleOpen(kBeastPowerModule)) addBeastStage(*card, id);
    card->refreshOn(kPartnerChanged);
    return card;
}

bool leadsToNewModule(eRoleUIWindow tab)
{
    const auto isNew = PlayerDataProxy::isModuleOpenEffectPlay;
    if (tab == eRoleUIWindow::role) return isNew(kTrainingModule) || isNew(kGoldPillModule);
    return (tab == eRoleUIWindow::strengthen && isNew(kStrengthenModule)) ||
           (tab == eRoleUIWindow::marks && isNew(kMarksModule));
}

}  // namespace

UIRolePartnerList::UIRolePartnerList(eRoleUIWindow tab) : tab_(tab)
{
    useSheet("WeiShouCard");
    InitTitleCtrl();
    box({{10, 14}, kPage}, "UIAreaBk");
    strip_ = put({10, 14}, make<PagedStrip>(kPage, 0, [this](int page) { return makePage(page); }));
    put({240, 7}, strip_->dots());
    add(make<PressRecogniser>(
        PressRules{.tapWithin = 11},
        PressHandlers{.thingAt = [this](Point at) { return partnerAt(at); },
                      .onTap = [this](const Press& press) { tapCard(uint32_t(press.thing), press.at); }}));
    listTeam();
    observe(this, kTeamChanged, [this] { listTeam(); });
}

void UIRolePartnerList::open(eRoleUIWindow tab)
{
    PopUpManager::removePopUp(live());
    auto list = make<UIRolePartnerList>(tab);
    PopUpManager::addPopUp(list, false, nullptr, [shown = list.get()] { shown->OnAddToParent(); });
}

void UIRolePartnerList::comeBack(eRoleUIWindow tab)
{
    PopUpManager::removePopUp(live());
    PopUpManager::addPopUp(make<UIRolePartnerList>(tab));
}

void UIRolePartnerList::OnAddToParent()
{
    UIWindow2::OnAddToParent();
    const Node* cards = strip_->made(0);
    Node* heroCard = cards ? cards->child(int(g_PartnerSystem.mainRoleId())) : nullptr;
    if (heroCard && leadsToNewModule(tab_)) GameGuideController::showMaskBgLayer(*heroCard);
}

void UIRolePartnerList::InitTitleCtrl()
{
    std::vector<Purse> purses;
    switch (tab_) {
        case eRoleUIWindow::role:
            setTitle("人物");
            purses = {rank(), Purse::prestige()};
            break;
        case eRoleUIWindow::strengthen:
            setTitle("强化");
            purses = {Purse::exactGold(), Purse::silver()};
            break;
        case eRoleUIWindow::marks:
            setTitle("咒印");
            moneyBar({fragmentsPurse()}, 90);
            button({292, titleBar().center().y}, text(kHunt), UIMarkHunt::open);
            button({365, titleBar().center().y}, text(kExchangeCaption), UIMarkExchange::open);
            return;
        case eRoleUIWindow::holyWeapons:
            return;
    }
    if (PlayerDataProxy::isModuleOpen(kBeastPowerModule)) purses.push_back(beastPower());
    moneyBar(purses, 90);
}

void UIRolePartnerList::listTeam()
{
    ids_.clear();
    for (const PlayerPartner* partner : g_PartnerSystem.GetOrderedPartnerList()) ids_.push_back(partner->id);
    strip_->setPages(PagedStrip::pagesFor(ids_.size(), kCardsOnPage));
}

Ref<Node> UIRolePartnerList::makePage(int page) const
{
    auto cards = make<Node>();
    const size_t first = size_t(page) * kCardsOnPage;
    for (size_t i = first; i < std::min(first + kCardsOnPage, ids_.size()); ++i)
        cards->add(cardOf(ids_[i]), {kGap + float(i - first) * (kCard.width + kGap), 10});
    return cards;
}

std::optional<uint64_t> UIRolePartnerList::partnerAt(Point at) const
{
    if (const Node* cards = strip_->made(strip_->page()))
        for (const Ref<Node>& card : cards->children())
            if (isHit(*card, at)) return uint32_t(card->tag());
    return std::nullopt;
}

// A grey button takes no touch itself, and yet it tells why it is grey.
void UIRolePartnerList::tapCard(uint32_t partnerId, Point at)
{
    const std::string name = stageButtonName(partnerId);
    const Node* raise = findNode(strip_, [&](const Node& node) { return node.name() == name; });
    if (!raise || !raise->isVisible() || !isHit(*raise, at)) return ShowUIRole(partnerId);
    if (!canRaiseBeastStage(partnerId)) raiseBeastStage(partnerId, this);
}

void UIRolePartnerList::ShowUIRole(uint32_t partnerId)
{
    GameGuideController::removeMaskBgLayer();
    close();
    UIRoleWindow::openGuided(tab_, partnerId);
}

}  // namespace zav
