#include "partner/skills/UIEsoteric.h"

#include "Components/lists/PagedStrip.h"
#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/DrawnShapes.h"
#include "Components/pictures/UIImage2.h"
#include "Components/questions/Alert.h"
#include "Components/windows/TouchPanel.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "engine/base/Notifications.h"
#include "mainui/mainui.h"
#include "map/guide/GameGuideController.h"
#include "partner/skills/PlayerEsoteric.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kSophistication = 2029, kLevelTooLow = 2091, kNextLevelNeeds = 2279, kLevel = 2280, kAtHighest = 2281,
              kTooLittleSophistication = 2282, kNameAndLevel = 2283, kHeroLevel = 12207, kCost = 12507;

constexpr int kColumns = 3, kOnPage = 12;
constexpr Size kView{460, 270}, kCell{142, 50};
constexpr float kTapWithin = 6;  // points; any longer move turns the page

EsotericData artOf(uint8_t id)
{
    const EsotericData* art = g_PlayerEsoteric.GetEsoData(id);
    return art ? *art : EsotericData{};
}

// The text that tells why it cannot be raised now; 0: it can.
int obstacleTo(uint8_t id)
{
    const EsoTemplate* next = artOf(id).nextLevel();
    if (!next) return kAtHighest;
    if (hero().level < next->playerlevel) return kLevelTooLow;
    return int64_t(hero().sophisticate) < next->consumeexp ? kTooLittleSophistication : 0;
}

// It keeps the touch that closes it from the buttons under it.
class EsotericTip : public TouchPanel {
public:
    EsotericTip(const EsotericData& art, const EsotitleTemplate& config) : TouchPanel(0, Claims::ownRect)
    {
        auto* paper = put({0, 0}, make<UIScale9Image>(getUISpriteFrame("TipsBk"), Size{}));
        const EsoTemplate* next = art.nextLevel();
        addLine(text(kCost, next ? next->consumeexp : 0));
        addLine(text(kHeroLevel, next ? next->playerlevel : 0));
        addLine(text(kNextLevelNeeds));
        const float divider = top_ + 2;
        top_ += 5;
        addLine(config.esotips, 3);
        addLine(text(kNameAndLevel, config.esoname, art.level));

        setSize({widest_ + 35, top_ + kMargin});
        paper->setSize(size());
        put({3, divider}, make<Line>(1.f, size().width - 6, Color{161, 140, 110}));
    }
    void touchEnded(const Touch&) override { removeSelf(); }

private:
    void addLine(const std::string& line, ColorStyle color = kWhiteText)  // above the others
    {
        const Size taken = label({kMargin, top_}, line, {.color = color, .anchor = {0, 0}})->size();
        top_ += taken.height;
        widest_ = std::max(widest_, taken.width);
    }

    static constexpr float kMargin = 7;
    float top_ = kMargin, widest_ = 0;
};

}  // namespace

class EsotericCell : public Form {
public:
    EsotericCell(const EsotitleTemplate& art, MenuItem::Tap onRaise) : Form(kCell)
    {
        const uint8_t id = art.esoid;
        setName(art.esoname);
        box({{}, kCell}, "PropertyBk");
        put({25, 25}, make<UIImage2>(getIconSource(art.icon)))->setAnchor(kCentred);
        label({49, 33}, art.esoname, {.widest = 55});
        label({49, 17}, [id] { return text(kLevel, artOf(id).level); }, {.color = kCreamText});
        button =
            pictureButton({120, 25}, "EsoLvlupColor", "", std::move(onRaise), {.enabledIf = [id] { return !obstacleTo(id); }});
        focus = box({{}, kCell}, "Focus");
        focus->setVisible(false);
        for (std::string_view change : {kEsotericRaised, kSophisticationChanged}) refreshOn(change);
        refreshOn(kLevelChanged);
    }

    Node *button, *focus;
};

// --- building

UIEsoteric::UIEsoteric()
{
    setTitle("秘传");
    moneyBar({{"", [] { return text(kSophistication, hero().sophisticate); }, kSophisticationChanged}}, 120);
    box({10, 14, 460, 260}, "UIAreaBk");

    for (const EsotericData& art : g_PlayerEsoteric.GetSortedEsoList()) arts_.push_back(art.id);
    const int pages = PagedStrip::pagesFor(arts_.size(), kOnPage);
    strip_ = put({10, 4}, make<PagedStrip>(
                              kView, pages, [this](int page) { return makePage(page); },
                              PageRules{.first = lastPage_, .swipe = kTapWithin}));
    strip_->onPage([](int page) { lastPage_ = page; });
    put({240, 27}, strip_->dots());
    add(make<PressRecogniser>(PressRules{.tapWithin = kTapWithin},
                              PressHandlers{.thingAt = [this](Point at) { return artAt(at); },
                                            .onDown = [this](Point) { clearMarks(); },
                                            .onTap = [this](const Press& press) { onTap(uint8_t(press.thing), press.at); }}));
}

void UIEsoteric::open()
{
    if (live()) return;
    auto window = make<UIEsoteric>();
    PopUpManager::addPopUp(window, false, nullptr, [shown = window.get()] { shown->OnAddToParent(); });
}

Ref<Node> UIEsoteric::makePage(int page)
{
    auto cells = make<Node>();
    for (int i = 0; i < kOnPage && page * kOnPage + i < int(arts_.size()); ++i) {
        const uint8_t id = arts_[size_t(page * kOnPage + i)];
        const Point place{12 + 147 * float(i % kColumns), 210 - 57 * float(i / kColumns)};
        if (const EsotitleTemplate* art = artOf(id).config())
            cells_[id] = cells->add(make<EsotericCell>(*art, [this, id] { raise(id); }), place);
    }
    return cells;
}

int UIEsoteric::slotOf(uint8_t id) const
{
    const auto at = std::ranges::find(arts_, id);
    return at == arts_.end() ? -1 : int(at - arts_.begin());
}

EsotericCell* UIEsoteric::turnTo(uint8_t id)
{
    if (const int slot = slotOf(id); slot >= 0) strip_->showPage(slot / kOnPage);
    return cells_.contains(id) ? cells_[id] : nullptr;
}

void UIEsoteric::OnAddToParent()
{
    constexpr int kAboutArts = 6;  // of the guide's texts
    const bool isFirstVisit = PlayerDataProxy::isModuleOpenEffectPlay(kEsotericModule) && !arts_.empty();
    if (EsotericCell* first = isFirstVisit ? turnTo(arts_.front()) : nullptr) {
        GameGuideController::showMaskBgLayer({*first->button, {50, 50}});
        GameGuideController::showHalfRoleView(getGuideDes(kAboutArts), true);
    }
    const std::optional<uint8_t> id = g_PlayerEsoteric.newArt();
    EsotericCell* cell = id ? turnTo(*id) : nullptr;
    if (!cell) return;
    auto* frame = cell->box({-2, -2, kCell.width + 4, kCell.height + 4}, "guideBoxFrame");
    frame->setName("new art");
    frame->run(repeatForever(sequence(tintTo(0.3f, {255, 153, 0}), tintTo(0.3f, kYellow))));
    newArtFrame_ = frame;
    g_PlayerEsoteric.ResetEsoOpenState();
}

// --- touches

std::optional<uint64_t> UIEsoteric::artAt(Point at) const
{
    for (const auto& [id, cell] : cells_)
        if (isHit(*cell, at)) return id;
    return {};
}

// A button that is enabled has taken the touch itself.
void UIEsoteric::onTap(uint8_t id, Point at)
{
    if (cells_.at(id)->button->holds(at)) return raise(id);
    ShowFocusImg(id);
    showTip(id);
}

void UIEsoteric::raise(uint8_t id)
{
    clearMarks();
    if (const int obstacle = obstacleTo(id)) {
        Alert::show(text(obstacle));
    } else {
        g_PlayerEsoteric.CmdEsotericLvlup(id);
        ShowFocusImg(id);
    }
    GameGuideController::removeMaskBgLayer();
    if (!PlayerDataProxy::isModuleOpenEffectPlay(kEsotericModule)) return;
    finishPlayNoviceBootstrap();
    PlayerDataProxy::resetModuleOpenEffect(kEsotericModule);
}

// Below its cell; in the bottom row, above.
void UIEsoteric::showTip(uint8_t id)
{
    const EsotericData art = artOf(id);
    if (!art.config()) return;
    clearMarks();
    auto tip = make<EsotericTip>(art, *art.config());
    Point corner = fromWorld(cells_.at(id)->toWorld({0, 0}));
    corner.x = std::min(corner.x, size().width - tip->size().width);  // a long description stays on the screen
    const bool isAbove = slotOf(id) % kOnPage >= kOnPage - kColumns;
    tip_ = add(tip, corner + Point{0, isAbove ? kCell.height : -tip->size().height}, 100);
    observe(tip.get(), kEsotericRaised, [this, id] { showTip(id); });  // the next level costs more
}

void UIEsoteric::ShowFocusImg(uint8_t chosen)
{
    for (const auto& [id, cell] : cells_) cell->focus->setVisible(id == chosen);
}

void UIEsoteric::clearMarks()
{
    if (tip_) tip_->removeSelf();
    if (newArtFrame_) newArtFrame_->removeSelf();
}

}  // namespace zav
