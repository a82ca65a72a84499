#include "items/marks/UIMarkHunt.h"

#include "Components/buttons/UICheckBox.h"
#include "Components/pictures/ShaderSprite.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/floatText.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "items/marks/MarkCell.h"
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/PlayerMarksManager.h"
#include "items/marks/UIMarkExchange.h"
#include "partner/role/UIRoleWindow.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kWon = 1132, kCallUp = 8041, kSoldFor = 12266, kMarkBag = 12580, kAutoMerge = 12581, kFragments = 12583,
              kMet = 12584;
constexpr const char* kBackground = "HuntMarkBkFull";
constexpr size_t kMarksInRow = 10;
constexpr Size kMarkArea{44, 54}, kHostFrame{54, 54};
constexpr Point kMarkInArea{22, 34}, kBagIcon{428, 74};
constexpr float kStripY = 122;
constexpr int kCallPriceRow = 5, kUsualCallPrice = 200;

MarkHunting& hunt() { return g_PlayerMarksManager.hunt; }

Mark_Host stateOf(int host) { return hunt().hosts().contains(host) ? hunt().hosts().at(host) : Mark_Host(); }

bool waitsForOneKeyHunt()
{
    if (hunt().isBusy()) log("正在一键猎命!");
    return hunt().isBusy();
}

Ref<Node> drawnMark(const MarkTemplate& row)
{
    auto area = make<Form>(kMarkArea);
    area->put(kMarkInArea, markPicture(row.id));
    area->label(kMarkInArea - Point{0, 24}, row.name, {.anchor = kCentred, .widest = kMarkArea.width})
        ->setColor(GetMarkColor(row.quality));
    return area;
}

void take(const Player_Mark& mark)
{
    switch (mark.config()->kind) {
        case MarkKind::ordinary:
        case MarkKind::fragment:
        case MarkKind::devourer:
            return hunt().CmdPickupFate(mark.uid);
        case MarkKind::junk:
            return hunt().CmdSelloutFate(mark.uid);
        case MarkKind::experience:
            return;
    }
}

}  // namespace

Purse fragmentsPurse()
{
    return {"MarkFragment", [] { return text(kFragments, g_PlayerMarksManager.fragments()); }, kFragmentsChanged};
}

// --- how it looks

void UIMarkHunt::open() { openOnce(); }

UIMarkHunt::UIMarkHunt() : LiveWindow(getUISource(kBackground))
{
    useSheet("markbagicon");
    Purse gold = Purse::gold();
    gold.text = [] { return std::to_string(hero().gold); };
    put({8, 293}, make<MoneyBar>(std::vector{gold, Purse::silver(), fragmentsPurse()}));
    button({400, 303}, text(kExchangeCaption), UIMarkExchange::open);

    box({8, 170, 464, 116}, "PropertyBk")->setOpacity(230);
    box({8, 14, 464, 120}, "PropertyBk")->setOpacity(204);
    box({11, kStripY - 10, 458, 20}, "GradinetBG_2")->setOpacity(200);
    float x = -20;
    for (const auto& [number, row] : g_MarkTemplateMgr.GetMarkHostMap()) addHost(row, {x += kHostFrame.width + 19, 79});
    addOneKeyButtons();
    addBagIcon();
    huntBag_ = put({0, 0}, make<Form>());
    keepFresh([this] { RefreshMarkCtrls(); });

    refreshOn(kHuntChanged);
    observe<SingleHuntMarkData>(this, kMarkDrawn, &UIMarkHunt::announceDraw);
    observe<Player_Mark>(this, kMarkPickedUp, &UIMarkHunt::PlayPickUpAnimate);
    observe<Player_Mark>(this, kMarkSold, &UIMarkHunt::PlaySellOutAnimate);
    observe(this, kAllMarksPickedUp, [] {
        if (hunt().mergesAutomatically()) g_PlayerMarksManager.CmdOnceSwallowAllMarks(true);
    });
    every(this, 0.05f, "replay", [](float) { hunt().showNextDraw(); });
}

void UIMarkHunt::addHost(const MarkHostTemplate& row, Point at)
{
    const int number = row.number;
    hosts_[number] = box({at - kHostFrame.center(), kHostFrame}, "HeadImgBk");
    hosts_[number]->setName(formatText("host%d", number));
    auto* face = put(at, make<GraySprite>(getIconSource(row.icon)));
    keepFresh([face, number] { face->setGray(!stateOf(number).isLit); });
    showIf(picture(at, "MarkHuntHostFocus"), [number] { return stateOf(number).hasFocus; });

    const auto canBeCalled = [number] { return number == MarkHunting::kCalledHost && !stateOf(number).isLit; };
    showIf(label(at - Point{0, 38}, row.name, kCentredText), std::not_fn(canBeCalled));
    showIf(label(at - Point{0, 52}, text(kSilverName) + toString(row.cost), kCentredText), std::not_fn(canBeCalled));
    if (number == MarkHunting::kCalledHost)
        showIf(button(at - Point{0, 45}, text(kCallUp), [this] { callUpHost(); }, {.waitsFor = MarkHunting::kCallUp}),
               canBeCalled);
}

void UIMarkHunt::addOneKeyButtons()
{
    MenuItem* huntAll = addWordButton(255, "一键封印", [] { hunt().CmdOnceHuntFate(); });
    addWordButton(340, "一键拾取", [] { hunt().CmdOncePickupFate(); });
    addWordButton(425, "一键卖出", [] { hunt().CmdOnceSelloutFate(); });

    // Unlike the other comforts it is open as soon as one of its two demands is missing.
    keepFresh([huntAll] {
        const MarkVipFuncTemplate* oneKey = g_MarkTemplateMgr.GetMarkVipFuncTpl(HuntComfort::oneKeyHunt);
        const bool isClosed = oneKey && hero().vipLevel < oneKey->vipLevel && hero().level < oneKey->playerLevel;
        huntAll->setVisible(!isClosed || oneKey->whenClosed != MarkVipFuncTemplate::hidden);
        huntAll->setEnabled(!isClosed || oneKey->whenClosed != MarkVipFuncTemplate::disabled);
    });

    auto* merges = put({32, kStripY}, make<UICheckBox2>(text(kAutoMerge), [](bool on) { hunt().wantsAutoMerge = on; }));
    merges->setSelected(hunt().wantsAutoMerge, false);
    showIf(merges, [] {
        const MarkVipFuncTemplate* merging = g_MarkTemplateMgr.GetMarkVipFuncTpl(HuntComfort::autoMerge);
        return !merging || MarkTemplateMgr::IsVipFuncOpen(*merging, hero().vipLevel, hero().level);
    });
}

MenuItem* UIMarkHunt::addWordButton(float x, const std::string& caption, std::function<void()> onTap)
{
    const auto words = [&](Color tint) {
        auto label = createBMFontWith(caption, "Fonts/btnFnt.fnt");
        label->setColor(tint);
        return label;
    };
    auto item = make<MenuItem>(words({255, 233, 233}), words(kYellow), words(kGray), std::move(onTap));
    put({x, kStripY}, make<CCMyNormalMenu>(item));
    return item.get();
}

void UIMarkHunt::addBagIcon()
{
    picture(kBagIcon, "MarkBagIconSwing")->run(repeatForever(rotateBy(3, 360)));
    auto area = make<Form>(Size{64, 69});
    playForever(area->put(area->size().center(), make<Sprite>()), SpriteFrameManager::getFightFrames("markbagicon"), 0.7625f);
    put(kBagIcon, make<CCMyNormalMenu>(make<MenuItem>(area, nullptr, nullptr, [this] { goToMarkTab(); })));
    label(kBagIcon - Point{0, 30}, text(kMarkBag), kCentredText);
}

// A mark that stays keeps its picture, and moves up.
void UIMarkHunt::RefreshMarkCtrls()
{
    std::map<uint64_t, Node*> before = std::exchange(marks_, {});
    for (const Player_Mark* mark : hunt().bag()) {
        const size_t place = marks_.size();
        if (!mark->config() || place == MarkHunting::kBagSize) continue;
        const auto known = before.extract(mark->uid);
        Node* shown = marks_[mark->uid] = known ? known.mapped() : huntBag_->add(drawnMark(*mark->config()));
        shown->setPosition(15.5f + 45 * float(place % kMarksInRow), 228 - 55 * float(place / kMarksInRow));
    }
    for (const auto& [uid, gone] : before) gone->removeSelf();
}

// --- what floats and flies

void UIMarkHunt::announceDraw(const SingleHuntMarkData& draw)
{
    const Player_Mark* mark = hunt().FindMarkInTmpBag(draw.uid);
    if (!hosts_.contains(draw.host) || !mark || !mark->config()) return;
    auto line = make<Form>(Size());
    const auto append = [&](const std::string& words, Color color) {
        auto* piece = line->label({line->size().width, 0}, words, {.fontSize = 12});
        piece->setColor(color);
        piece->setOutline(1);
        line->setSize({piece->bounds().right(), 0});
    };
    append(text(kWon), kGreen);
    append('"' + mark->config()->name + '"', GetMarkColor(mark->config()->quality));
    const Point above = hosts_[draw.host]->position() + Point{-line->size().width / 2, 63};
    const MarkHostTemplate* met = g_MarkTemplateMgr.GetMarkHostTpl(draw.reachedHost);
    if (met && draw.reachedHost != draw.host) append(text(kMet, met->name), kGreen);

    line->setPassesOpacity(true);
    put(above, line)->run(sequence(together(moveBy(2, {0, 50}), fadeOut(2)), vanish()));
}

void UIMarkHunt::PlayPickUpAnimate(const Player_Mark& mark)
{
    if (!marks_.contains(mark.uid)) return;
    put(marks_[mark.uid]->position() + kMarkInArea, markPicture(mark.markId))
        ->run(sequence(together(easeInOut(moveTo(1, kBagIcon), 3), fadeOut(2)), vanish()));
}

void UIMarkHunt::PlaySellOutAnimate(const Player_Mark& mark)
{
    if (!marks_.contains(mark.uid) || !mark.config()) return;
    floatText(*huntBag_, marks_[mark.uid]->position() + kMarkInArea, text(kSoldFor, mark.config()->price),
              {.color = kGreen, .fontSize = 12, .outline = 1});
}

// --- what the player does

bool UIMarkHunt::touchBegan(const Touch& touch)
{
    for (const auto& [number, frame] : hosts_)
        if (frame->holds(touch.position) && stateOf(number).isLit) hunt().CmdHuntFate(number);
    for (const Player_Mark* mark : hunt().bag())
        if (marks_.contains(mark->uid) && marks_[mark->uid]->holds(touch.position) && mark->config()) take(*mark);
    return true;
}

void UIMarkHunt::callUpHost()
{
    if (waitsForOneKeyHunt()) return;
    const MarkVipsTemplate* row = g_MarkTemplateMgr.GetMarkVipTpl(kCallPriceRow);
    spendGold(AlertGoldType::callMarkHost, {row ? row->gold : kUsualCallPrice});
}

void UIMarkHunt::goToMarkTab()
{
    UIRoleWindow* window = UIRoleWindow::live();
    if (!window && waitsForOneKeyHunt()) return;
    close();
    if (window)
        window->SetRoleWindow(eRoleUIWindow::marks);
    else
        UIRoleWindow::open(eRoleUIWindow::marks);
}

void UIMarkHunt::onExit()
{
    UIWindow2::onExit();
    hunt().EndOnceHunt();
}

}  // namespace zav
