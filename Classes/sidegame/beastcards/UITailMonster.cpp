#include "sidegame/beastcards/UITailMonster.h"

#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/UIYesNoMsg.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/TimeAndMoney.h"
#include "Components/texts/floatText.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Log.h"
#include "engine/io/UserDefaults.h"
#include "sidegame/beastcards/TailMonsterTemplateMgr.h"
#include "sidegame/beastcards/UISealResult.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kRunsLeft = 2513, kEndRun = 2514, kPrize = 2517, kFreeFlips = 2518, kFlipsCostGold = 2519, kGoldSeal = 2520,
              kNoMoreRuns = 2521, kEndWithFlipsLeft = 2522;
const Rect kOuterArea{10, 0, 460, 274}, kBeastArea{20, 10, 125, 254}, kCardArea{155, 10, 306, 254};
constexpr Size kCard{60, 80};  // the room that one takes
constexpr float kFaceScale = 0.7f, kPileFrame = 0.075f, kSmokeFrame = 0.0725f, kHalfFlip = 0.06f, kDealSeconds = 0.15f;
constexpr float kStampFalls = 0.03f, kStampStays = 0.5f;  // seconds
constexpr int kResultDepth = 250;

const TailMonsterTemplate* currentBeast() { return g_TailMonsterTemplateMgr.GetTailMonsterTpl(g_TailMonster.monster.id); }

// The middles of a beast's cards.
std::vector<Point> placesOfCards(uint8_t beast)
{
    struct Row {
        int cards = 0;
        float left = 0, step = 0;
    };
    constexpr Row kRows[TailMonster::kLast][2] = {
        {{2, 205, 145}},
        {{3, 197, 80}},
        {{4, 157, 80}},
        {{3, 197, 80}, {2, 237, 80}},
        {{3, 197, 80}, {3, 197, 80}},
        {{4, 157, 80}, {3, 197, 80}},
        {{4, 157, 80}, {4, 157, 80}},
        {{5, 157, 60}, {4, 187, 60}},
        {{5, 157, 60}, {5, 157, 60}},
    };
    std::vector<Point> places;
    if (beast < 1 || beast > TailMonster::kLast) return places;
    const auto addRow = [&](const Row& row, float y) {
        for (int i = 0; i < row.cards; ++i) places.push_back(Point{row.left + row.step * float(i), y} + kCard.center());
    };
    const Row* rows = kRows[beast - 1];
    addRow(rows[0], rows[1].cards ? 163 : 110);
    addRow(rows[1], 62);
    return places;
}

std::string prizeKindName(uint8_t kind)
{
    static const std::map<uint8_t, int> kNames = {{0, 8108}, {1, 8107}, {3, 8110}, {4, 8109},  {5, 12343},
                                                  {6, 8112}, {7, 8113}, {8, 2516}, {100, 2515}};
    const auto name = kNames.find(kind);
    return name == kNames.end() ? "" : text(name->second);
}

Ref<Node> namedPicture(const std::string& frame, const std::string& name)
{
    auto picture = make<Sprite>(getUISpriteFrame(frame));
    picture->add(make<BitmapLabel>(name, "Fonts/InnerWhiteFnt.fnt"), {picture->size().width / 2, picture->size().height - 20});
    return picture;
}

Ref<Node> beastPicture(uint8_t id)
{
    const TailMonsterTemplate* beast = g_TailMonsterTemplateMgr.GetTailMonsterTpl(id);
    return beast ? namedPicture(beast->res, beast->name) : make<Node>();
}

Ref<Node> prizePicture(uint32_t id)
{
    constexpr const char* kNames[] = {"金币卡", "银币卡", "声望卡", "阅历卡", "体力卡", "经验卡", "忍魂卡"};
    const CardResTemplate* row = g_TailMonsterTemplateMgr.GetCardResTpl(id);
    return row ? namedPicture(row->res, id >= 1 && id <= std::size(kNames) ? Language::layoutText(kNames[id - 1]) : "")
               : make<Node>();
}

Ref<Node> faceOf(const TailCard& card, uint8_t beast)
{
    auto face = make<Sprite>(getUISpriteFrame("cardstack2"));
    face->add(card.value ? prizePicture(card.value) : beastPicture(beast), face->size().center())->setScale(kFaceScale);
    return face;
}

}  // namespace

UITailMonster::UITailMonster()
{
    for (const char* sheet : {"WeiShouCard", "cardpile"}) useSheet(sheet);
    for (const char* sheet : {"smoke", "finishseal"}) useSheetLater(sheet);
    setTitle("封印灵兽");
    const float y = titleBar().center().y;
    const Node* purses = moneyBar({Purse::gold(), Purse::beastPower()}, 105, 80);
    label({purses->bounds().right() + 10, y}, [] { return text(kRunsLeft, g_TailMonster.remainSealNum); });
    pictureButton({366, y}, "GoldPillLvlupFlag", "", [this] { buyRun(); }, {.waitsFor = CardGamble::kBuyRun})
        ->setName("buy a run");
    for (const Rect& area : {kOuterArea, kBeastArea, kCardArea}) box(area, "UIAreaBk");
    picture(kBeastArea.center(), "cardstack1");

    refreshOn(kCardCountsChanged);
    observe(this, kCardsTold, [this] { InitCtrls(); });
    observe(this, kRunBegun, [this] { PlayCardsResetAnimation(); });
    observe<CardFlip>(this, kCardFlipped, &UITailMonster::OpenOneCardWithAnimation);
    observe(this, kBeastSealedByGold, [this] { PlayTailMonsterCoverSealAnimation(); });
    observe(this, kRunGivenUp, [this] {
        InitCtrls();
        showResult();
    });
    InitCtrls();
    if (!g_TailMonster.dataReceived) g_TailMonster.CmdAskTailMonsterData();
}

// --- the table

void UITailMonster::InitCtrls()
{
    isAnimating_ = false;
    if (!g_TailMonster.isRunning) return DrawUnStartState();
    drawRun();
    DrawCards();
}

void UITailMonster::clearTable(uint8_t beast)
{
    if (table_) table_->removeSelf();
    cards_.clear();
    table_ = put({0, 0}, make<Form>());
    table_->refreshOn(kCardCountsChanged);
    table_->refreshOn(kAwaitedChanged);
    table_->refreshOn(kVipLevelChanged);
    beast_ = table_->put(kBeastArea.center(), beastPicture(beast));
}

void UITailMonster::DrawUnStartState()
{
    clearTable(1);
    table_->picture(kCardArea.center(), "cardpile_deal_1");
    const auto caption = [] { return createBMFontWith("开始封印", "Fonts/btnFnt.fnt"); };
    auto start = make<MenuItem>(caption(), caption(), nullptr, [this] {
        if (takesTaps()) g_TailMonster.CmdStartSeal();
    });
    table_->put(kCardArea.center(), make<Menu>(Menu::Items{start}));
}

void UITailMonster::drawRun()
{
    const float x = kBeastArea.center().x;
    const auto enabledIf = [this] { return takesTaps(); };
    clearTable(g_TailMonster.monster.id);
    table_->label({x, 246}, [] { return text(kFreeFlips, g_TailMonster.remainOpenNum); }, {.fontSize = 14, .anchor = kCentred});
    table_->showIf(table_->label({x, 224}, text(kFlipsCostGold), {.color = kYellowText, .anchor = kCentred}),
                   [] { return g_TailMonster.remainOpenNum <= 0; });
    table_->label({x, 60}, formatText("%d/%d", g_TailMonster.monster.id, TailMonster::kLast),
                  {.fontSize = 14, .anchor = kCentred});
    Node* seal = table_->button({x, 32}, text(kGoldSeal), [this] { sealWithGold(); },
                                {.style = ButtonStyle::tip, .enabledIf = enabledIf});
    const auto vipNeeded = currentBeast() ? currentBeast()->goldSealVipLevel : 0;
    table_->showIf(seal, [vipNeeded] { return hero().vipLevel >= vipNeeded; });
    Node* end = table_->button({kCardArea.center().x, 32}, text(kEndRun), [this] { endRun(); },
                               {.style = ButtonStyle::quit, .enabledIf = enabledIf});
    end->setName("end the run");
}

void UITailMonster::DrawCards()
{
    const TailMonster& beast = g_TailMonster.monster;
    const std::vector<Point> places = placesOfCards(beast.id);
    if (places.size() != beast.cards.size()) return log("卡牌坐标个数不等于卡牌数");
    for (uint8_t index = 1; index <= places.size(); ++index) {
        MenuItem* view =
            table_->pictureButton(places[index - 1u], "cardstack3", "", [this, index] { OnOpenCardDispose(index); });
        view->setName(formatText("card %d", index));
        if (const TailCard& card = beast.cards[index - 1u]; card.opened) view->setPictures(faceOf(card, beast.id));
        cards_[index] = view;
    }
}

bool UITailMonster::takesTaps() const
{
    for (const uint16_t code : {CardGamble::kEnd, CardGamble::kFlip, CardGamble::kGoldSeal, CardGamble::kData})
        if (isAwaited(code)) return false;
    return !isAnimating_;
}

void UITailMonster::setAnimating(bool animating)
{
    isAnimating_ = animating;
    table_->refresh();
}

// --- taps

void UITailMonster::OnOpenCardDispose(uint8_t index)
{
    const TailCard* card = g_TailMonster.monster.getTailCard(index);
    if (!takesTaps() || !card) return;
    if (card->opened) return log("已经翻开了");
    const bool isFree = g_TailMonster.remainOpenNum > 0;
    if (isFree || userDefaults().flag("tailmonopencard")) return g_TailMonster.CmdOpenCard(index, !isFree);
    const auto* price = g_TailMonsterTemplateMgr.GetBuyOpenCardTpl(uint32_t(g_TailMonster.buyOpenNum) + 1);
    if (!price) return log("找不到金币购买翻牌次数配置");
    spendGold(AlertGoldType::openCard, {price->gold, index, 1}, this);
}

void UITailMonster::sealWithGold()
{
    const TailMonsterTemplate* beast = currentBeast();
    if (!beast) return log("找不到灵兽配置信息");
    if (userDefaults().flag("tailmongoldseal")) return g_TailMonster.CmdGoldSeal();
    spendGold(AlertGoldType::sealBeast, {beast->goldSeal, beast->name, beast->power}, this);
}

void UITailMonster::buyRun()
{
    if (isAwaited(CardGamble::kData)) return;  // he may have some left, and have bought others today
    const int left = g_TailMonsterTemplateMgr.GetBuySealNumMax(hero().vipLevel) - g_TailMonster.buySealNum;
    if (left <= 0) return Alert::show(text(kNoMoreRuns));
    const BuySealNumTemplate* price = g_TailMonsterTemplateMgr.GetBuySealNumTpl(g_TailMonster.buySealNum + 1u);
    if (!price) return log("找不到购买封印次数配置");
    if (!CheckVip(int(price->vipLevel))) return;
    if (userDefaults().flag("tailmongoldbuysealnum")) return g_TailMonster.CmdGoldBuySealNum();
    spendGold(AlertGoldType::buyBeastSeals, {price->gold, left}, this);
}

void UITailMonster::endRun()
{
    if (g_TailMonster.remainOpenNum <= 0) return g_TailMonster.CmdEndSeal();
    UIYesNoMsg::ask(this, {.text = text(kEndWithFlipsLeft, g_TailMonster.remainOpenNum)}, [](bool yes, bool) {
        if (yes) g_TailMonster.CmdEndSeal();
    });
}

// --- animations

void UITailMonster::play(const char* frames, Point at, float secondsPerFrame, Then then)
{
    Sprite* sprite = table_->put(at, make<Sprite>());
    playOnce(sprite, SpriteFrameManager::findFrames(frames), secondsPerFrame, [sprite, then = std::move(then)] {
        sprite->removeSelf();
        then();
    });
}

void UITailMonster::stamp(const Node& card)
{
    Sprite* seal = table_->picture(table_->fromWorld(card.toWorld(card.size().center())), "seal");
    seal->setScale(1.5f);
    seal->run(sequence(together(moveBy(kStampFalls, {0, -card.size().height / 4}), scaleTo(kStampFalls, 1)), delay(kStampStays),
                       vanish()));
}

void UITailMonster::PlayCardsResetAnimation()
{
    isAnimating_ = true;
    drawRun();
    play("cardpile_deal", kCardArea.center(), kPileFrame,
         [this] { play("cardpile_pack", kCardArea.center(), kPileFrame, [this] { DrawCardsWithAnimation(); }); });
}

void UITailMonster::DrawCardsWithAnimation()
{
    DrawCards();
    const Point pile = table_->toWorld(kCardArea.center());
    for (const auto& [index, card] : cards_) {
        card->run(moveTo(kDealSeconds, card->position()));
        card->setPosition(card->parent()->fromWorld(pile));
    }
    table_->run(sequence(delay(kDealSeconds), call([this] { setAnimating(false); })));
}

void UITailMonster::OpenOneCardWithAnimation(const CardFlip& flip)
{
    if (!cards_.contains(flip.card.index)) return InitCtrls();
    MenuItem* card = cards_[flip.card.index];
    setAnimating(true);
    if (flip.wasLastFree) table_->rest();  // a quick tap would pay before he has seen it
    floatText(*table_, table_->fromWorld(card->toWorld(card->size().center())),
              text(kPrize, flip.prize, prizeKindName(flip.prizeKind)), {.color = kGreen, .fontSize = 12, .outline = 1});
    const auto showFace = [card, flip] {
        card->setPictures(faceOf(flip.card, flip.sealedBeast ? flip.sealedBeast : g_TailMonster.monster.id));
    };
    const auto finish = [this, card, flip] {
        if (!flip.sealedBeast) return setAnimating(false);
        stamp(*card);
        PlayTailMonsterCoverSealAnimation();
    };
    card->run(sequence(scaleTo(kHalfFlip, 0, 1), call(showFace), scaleTo(kHalfFlip, 1, 1), call(finish)));
}

void UITailMonster::PlayTailMonsterCoverSealAnimation()
{
    setAnimating(true);
    stamp(*beast_);
    const auto goOn = [this] {
        if (g_TailMonster.isRunning)
            play("smoke", kBeastArea.center(), kSmokeFrame, [this] { PlayCardsResetAnimation(); });
        else
            play("finishseal", kCardArea.center(), kPileFrame, [this] { showResult(); });
    };
    table_->run(sequence(delay(kStampFalls + kStampStays), call(goOn)));
}

void UITailMonster::showResult()
{
    add(make<UISealResult>(g_TailMonster.sealResult, [this] { InitCtrls(); }), kResultDepth);
}

}  // namespace zav
