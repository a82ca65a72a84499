#include "holyweapon/washing/XilianLayer.h"

#include "Components/lists/PressRecogniser.h"
#include "Components/pictures/DrawnShapes.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/questions/toastResult.h"
#include "Components/texts/ColorLabel.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "engine/ui/ScrollView.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/washing/WashStonResult.h"
#include "holyweapon/weaponTexts.h"
#include "holyweapon/weapons/WeaponHeader.h"
#include "holyweapon/weapons/weaponPictures.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr int kTitle = 5007, kYouHave = 5008, kStonesHeld = 5009, kGoldHeld = 5010, kOnceCosts = 5011, kStones = 5012,
              kGold = 5013, kTenCost = 5014, kWashOnce = 5015, kWashTenTimes = 5016, kKeep = 5017, kGiveUp = 5018,
              kOneStaysFree = 5020, kResults = 5021;
constexpr uint32_t kGoldPerStone = 20;
const Rect kLeft{22, 37, 208, 227}, kRight{236, 97, 221, 167};
constexpr float kColumnStep = 84.5f, kButtonsY = 18;
constexpr float kReaction = 1;  // seconds

float rowY(size_t position) { return 191 - 34 * float(position); }
}  // namespace

XilianLayer::XilianLayer(uint64_t uid) : LiveWindow(Size{479, 309}, text(kTitle)), washUid_(uid)
{
    useSheet("articaftRes");
    useSheet("attr_rerandom");
    button({kLeft.center().x - 40, kButtonsY}, text(kCloseCaption), [this] { close(); }, {.style = ButtonStyle::quit});
    if (!weapon()) return;
    locks_.resize(weapon()->shownAttributes());
    setWashStoneAndGoldCost();

    helpButton({panel_.width - 25, 285}, [] { showHelp(HelpText::washing); });
    box({18, 33, 443, 235}, "bgPanel_A");
    box(kLeft, "bgPanel_A");
    put({kLeft.left() + 6, kLeft.top() - 54}, make<WeaponHeader>(uid));
    for (size_t position = 0; position < locks_.size(); ++position) addAttributeRow(position);
    addResults();
    addCosts();
    addButtons();
    washStoneResult_Server_callBack();

    observe<uint64_t>(this, kWashResultsCame, [this](auto uid) {
        if (uid == washUid_) washStoneResult_Server_callBack();
    });
    observe<uint64_t>(this, kWashResultKept, [this](auto uid) {
        if (uid == washUid_) saveWashStoneResult_Server_callBack();
    });
    refreshOn(kWeaponsChanged);
    refreshOn(kGoldChanged);
}

// --- how it looks

void XilianLayer::addAttributeRow(size_t position)
{
    const float y = rowY(position);
    auto* element = put({34, y}, make<Sprite>());
    element->setScale(0.5f);
    auto* now = label({43, y}, "");
    auto* arrow = addArrow(*this, {123, y}, 0.5f);
    auto* then = label({131, y}, "");
    addLock(
        *this, {217, y}, formatText("lock%d", position), [=, this]() -> bool { return locks_[position]; },
        [=, this] { lock_Click(position); });

    keepFresh([=, this] {
        const HolyRandAttr *own = attribute(position), *next = rolled(position);
        arrow->setVisible(next != nullptr);
        then->setText(next ? attributeText(*next) : "");
        if (next) then->setColor(getLabelColorByType(getColor(next->color)));
        if (!own) return;
        element->setFrame(getUISpriteFrame(getStoneIconName(own->elementType)));
        now->setText(attributeText(*own));
        now->setColor(getLabelColorByType(hasKept_ ? getAttributeColor(*own) : getColor(own->color)));
    });
}

void XilianLayer::addResults()
{
    box(kRight, "bgPanel_A");
    label({kRight.center().x, kRight.top() - 11}, formatText("<-%s->", text(kResults)),
          {.color = kSandText, .anchor = kCentred});
    showIf(picture(kRight.center() - Point{0, 8}, "xilian_ren"), [this] { return !awaitsChoice(); });
    results_ = put(kRight.origin + Point{3, 2}, make<ScrollView>(Size{215, 145}, nullptr, Scroll::horizontal));
    keepFresh([this] {
        results_->setVisible(awaitsChoice());
        for (const Ref<Node>& child : results_->container()->children()) {
            auto& column = static_cast<WashStonResult&>(*child);
            column.setChosen(column.index == chosenResult_);
        }
    });

    const auto columnAt = [this](Point at) -> std::optional<uint64_t> {
        for (const Ref<Node>& child : results_->container()->children())
            if (child->isShown() && isHit(*child, at)) return uint64_t(static_cast<WashStonResult&>(*child).index);
        return std::nullopt;
    };
    const auto choose = [this](const Press& press) {
        if (isAwaited(kKeepWash)) return;
        chosenResult_ = int(press.thing);
        refresh();
    };
    add(make<PressRecogniser>(PressRules(), PressHandlers{.thingAt = columnAt, .onTap = choose}));
}

void XilianLayer::addCosts()
{
    label({241, 86}, text(kYouHave));
    picture({287, 86}, "xilian_ston_icon")->setScale(0.5f);
    label({297, 86}, [] { return text(kStonesHeld, g_ArticaftData.washStoneCount); });
    picture({373, 86}, "gold");
    label({384, 86}, [] { return text(kGoldHeld, Util::monetarySimplification(hero().gold)); });
    put({kRight.left() + 3, 75}, make<Line>(1.f, kRight.size.width - 6, getLabelColorByType(kBrownText)));
    addCostRow(57, kOnceCosts, 1);
    addCostRow(40, kTenCost, 10);
}

void XilianLayer::addCostRow(float y, int caption, uint32_t washes)
{
    redrawn({241, y}, [=, this](Form& row) {
        if (awaitsChoice()) return;
        const auto [stones, gold] = costOf(washes);
        row.add(make<ColorLabel>(std::vector<ColorLabel::Segment>{{text(caption), kWhite},
                                                                  {std::to_string(stones), getLabelColorByType(kGreenText)},
                                                                  {text(kStones), kWhite},
                                                                  {std::to_string(gold), getLabelColorByType(kYellowText)},
                                                                  {text(kGold), kWhite}}));
    });
}

void XilianLayer::addButtons()
{
    const float left = kRight.center().x - 50, right = kRight.center().x + 50;
    const auto keep = [this] {
        if (!isAwaited(kGiveUpWash)) g_ArticaftData.CmdKeepWashStoneInfo(washUid_, uint8_t(*chosenResult_));
    };
    const auto giveUp = [this] {
        if (!isAwaited(kKeepWash)) g_ArticaftData.CmdGiveupWashStoneInfo(washUid_);
    };
    const auto isWashing = [this] { return !awaitsChoice(); };
    const auto isChoosing = [this] { return awaitsChoice(); };
    showIf(button({left, kButtonsY}, text(kWashOnce), [this] { wash(1); }, {.waitsFor = kWash}), isWashing);
    auto* tenTimes = button({right, kButtonsY}, text(kWashTenTimes), [this] { wash(10); }, {.waitsFor = kWash});
    auto* keeps = button({right, kButtonsY}, text(kKeep), keep,
                         {.enabledIf = [this] { return chosenResult_.has_value(); }, .waitsFor = kKeepWash});
    showIf(tenTimes, isWashing);
    showIf(keeps, isChoosing);
    showIf(button({kLeft.center().x + 40, kButtonsY}, text(kGiveUp), giveUp, {.waitsFor = kGiveUpWash}), isChoosing);
    keepFresh([=, this] {
        const bool offers = awaitsChoice() && chosenResult_;
        if (std::exchange(offersResults_, offers) == offers) return;
        for (Node* one : {tenTimes, keeps}) one->rest(kReaction);
    });
}

// --- what it shows

const PlayerHolyWeapon* XilianLayer::weapon() const { return g_ArticaftData.GetHW(washUid_); }

bool XilianLayer::awaitsChoice() const { return weapon() && weapon()->awaitsChoice(); }

const HolyRandAttr* XilianLayer::attribute(size_t position) const
{
    return weapon() && position < weapon()->randAttrs.size() ? &weapon()->randAttrs[position] : nullptr;
}

const WashStoneItems* XilianLayer::rolled(size_t position) const
{
    if (!awaitsChoice() || !chosenResult_) return nullptr;
    const auto result = weapon()->washResults.find(*chosenResult_);
    return result != weapon()->washResults.end() && position < result->second.size() ? &result->second[position] : nullptr;
}

XilianLayer::Cost XilianLayer::costOf(uint32_t washes) const
{
    const uint32_t needed = stonesPerWash_ * washes, stones = std::min(needed, g_ArticaftData.washStoneCount);
    return {stones, (needed - stones) * kGoldPerStone};
}

// --- what the player does

void XilianLayer::lock_Click(size_t position)
{
    if (awaitsChoice() || isAwaited(kWash)) return;
    if (!locks_[position] && std::ranges::count(locks_, false) == 1) return Alert::show(text(kOneStaysFree), 3, kErrorIcon);
    locks_[position].flip();
    setWashStoneAndGoldCost();
    refresh();
}

void XilianLayer::setWashStoneAndGoldCost()
{
    const uint32_t* consume = g_HolyTemplateMgr.washStonConfig.find(uint8_t(std::ranges::count(locks_, true)));
    if (consume) stonesPerWash_ = *consume / kGoldPerStone;
}

void XilianLayer::wash(uint32_t washes)
{
    const Cost cost = costOf(washes);
    AlertParameters parameters{cost.stones, cost.gold, washUid_, washes};
    for (const bool isLocked : locks_) parameters.add(int(isLocked));
    spendGold(AlertGoldType::washHolyWeapon, parameters);
}

// --- what the server answers

void XilianLayer::washStoneResult_Server_callBack()
{
    if (!awaitsChoice()) return;
    const WashResults& results = weapon()->washResults;
    results_->container()->removeAll();
    float x = 0;
    for (const auto& [index, result] : results) {
        results_->container()->add(make<WashStonResult>(index, result), {x, 2});
        x += kColumnStep;
    }
    results_->setContentSize({std::max(x - 3, results_->viewSize().width), results_->viewSize().height});
    results_->setOffset({});

    chosenResult_ = results.empty() ? std::nullopt : std::optional(results.begin()->first);
    for (size_t position = 0; position < locks_.size(); ++position)
        locks_[position] = rolled(position) && rolled(position)->resultFlag;
    setWashStoneAndGoldCost();
    refresh();
}

void XilianLayer::saveWashStoneResult_Server_callBack()
{
    hasKept_ = true;
    for (size_t position = 0; position < locks_.size(); ++position) {
        if (locks_[position]) continue;
        auto* sparks = put({80, rowY(position)}, make<Sprite>());
        playOnce(sparks, SpriteFrameManager::getFightFrames("attr_rerandom"), 1 / 16.f, [sparks] { sparks->removeSelf(); });
    }
    locks_.assign(locks_.size(), false);
    setWashStoneAndGoldCost();
}

}  // namespace zav
