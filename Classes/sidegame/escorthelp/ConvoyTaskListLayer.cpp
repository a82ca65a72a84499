#include "sidegame/escorthelp/ConvoyTaskListLayer.h"

#include "Components/texts/UnderlineLabel.h"
#include "Components/windows/PartnerTips.h"
#include "core/Feature.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "sidegame/escort/convoyLooks.h"
#include "sidegame/escorthelp/helpConvoy.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kTimeLeft = 4051, kFameName = 8110, kTurnsLeft = 8154, kHint = 8155, kOwner = 8156, kRobberies = 8157,
              kOwnShare = 8158, kNoShare = 8159, kHelp = 8161, kHelpTitle = 20020, kHelpText = 20021;

const Rect kRequestPanel{15, 108, 450, 159}, kHelpedPanel{15, 13, 450, 87}, kDetails{166, 17.5f, 294, 78};
constexpr Size kCard{89, 149};
constexpr float kCardGap = 5, kOwnerY = 62;

const HelpedConvoy& helped() { return g_helpConvoy.helped(); }
bool hasOwner() { return !helped().ownerName.empty(); }

Ref<Form> cardOf(const convoyHelpRequest& asked)
{
    constexpr float x = kCard.width / 2;
    const ConvoyRewards share = g_NinjiaTaskTplMgr.helperShare(asked.level, asked.taskLevel);
    auto card = make<Form>(kCard);
    card->box({{}, kCard}, "listBG_highlight");
    card->picture({x, 120}, taskIcon(asked.taskLevel));
    card->label({x, 87}, asked.name, kCentredText);
    card->box({4, 40, kCard.width - 8, 36}, "LvlBk");
    const float amounts = rightOf(card->label({8, 66}, text(kRewardsCaption), {.color = kGreenText}), 3).x;
    card->label({amounts, 66}, text(kSilverAmount, share.silver), {.color = kGreenText});
    card->label({amounts, 51}, text(kFameAmount, share.fame), {.color = kGreenText});

    const uint64_t id = asked.playerId;
    auto* help = card->button({x, 21}, text(kHelp), [id] { helpConvoy::CmdHelpConvoyResponse(id); },
                              {.enabledIf = [id] { return id != heroId(); }, .waitsFor = helpConvoy::kResponse});
    help->setName("help " + asked.name);
    card->showIf(help, [] { return !helped().isUnderWay(); });
    return card;
}

// The first robber and the last.
void addRobberNames(Form& details, Point at)
{
    const std::vector<std::string>& names = helped().robberNames;
    if (names.empty()) return;
    const auto addSign = [&](const char* sign) { at = rightOf(details.label(at, sign, {.fontSize = 12})); };
    const auto addName = [&](const std::string& name) {
        auto* shown = details.put(at, make<UnderlineLabel>(name, 12, getLabelColorByType(kYellowText)));
        shown->setAnchor({0, 0.5f});
        shown->setShadow(false);
        at = rightOf(shown);
    };
    addSign("(");
    addName(names.front());
    if (names.size() > 1) {
        addSign(",");
        addName(names.back());
    }
    addSign(")");
}

Ref<Form> helpedDetails()
{
    constexpr float x = 62, shareY = 18;
    auto details = make<Form>(kDetails.size);
    details->box({{}, kDetails.size}, "listBG_highlight");
    details->picture({32, kDetails.size.height / 2}, taskIcon(helped().taskLevel));
    details->label({x, kOwnerY}, text(kOwner) + helped().ownerName);
    const std::string robberies = text(kRobberies) + formatText("%d/%d", helped().robbedCount, helped().robbedMax);
    addRobberNames(*details, rightOf(details->label({x, 43}, robberies), 5));

    details->box({x - 4, shareY - 11, 228, 22}, "LvlBk");
    details->label({x, shareY}, text(helped().helping ? kOwnShare : kNoShare), {.color = kGreenText});
    if (!helped().helping) return details;
    const auto addAmount = [&](float at, const char* icon, int name, uint32_t amount) {
        details->label(rightOf(details->picture({at, shareY}, icon)), Util::numberSimplification(text(name), amount),
                       {.color = kGreenText});
    };
    addAmount(x + 62, "copper", kSilverName, helped().rewards.silver);
    addAmount(x + 150, "fame", kFameName, helped().rewards.fame);
    return details;
}

}  // namespace

ConvoyTaskListLayer::ConvoyTaskListLayer()
{
    useSheet("articaftForgeRes");
    setTitle("家族援护");
    moneyBar({Purse::gold(), Purse::silver(), Purse::prestige()}, 104);
    box({10, 7.5f, 460, 265}, "bgPanel_A");
    box(kRequestPanel, "bgPanel_A");
    box(kHelpedPanel, "bgPanel_A");
    const Size view{kRequestPanel.size.width - 10, kCard.height};
    strip_ = put(kRequestPanel.origin + Point{5, 5}, make<ScrollView>(view, nullptr, Scroll::horizontal));
    setScrollViewDisplay();
    addTurns();

    details_ = put(kDetails.origin, make<Node>());
    keepFresh([this] { updateLayerinfo(); });
    const auto words = [](unsigned seconds) { return text(kTimeLeft) + Util::getCountdownTimeStr(seconds, true); };
    const auto secondsLeft = [] { return helped().remainTime.left(); };
    showIf(countdown(kDetails.origin + Point{200, kOwnerY}, secondsLeft, {}, words), hasOwner);

    refreshOn(kHelpedConvoyChanged);
    observe(this, kHelpRequestsChanged, [this] { setScrollViewDisplay(); });
    observe(this, kNewDay, helpConvoy::CmdHelpConvoyAskData);
}

void ConvoyTaskListLayer::addTurns()
{
    const auto* turns =
        label({25, 70}, [] { return text(kTurnsLeft) + text(kTimesAmount, helped().helpLeft); }, {.fontSize = 12});
    helpButton(rightOf(turns, 16), [this] { UIMountainTips::show(this, text(kHelpTitle), text(kHelpText)); });
    showIf(label({25, 42}, text(kHint), {.color = kCreamText, .fontSize = 8, .wrapsAt = 128}),
           [] { return !helped().helping; });
}

void ConvoyTaskListLayer::setScrollViewDisplay()
{
    cards_.clear();
    strip_->container()->removeAll();
    strip_->rest();
    float x = 0;
    for (const convoyHelpRequest& asked : g_helpConvoy.requests()) {
        cards_.push_back(strip_->container()->add(cardOf(asked), {x, 0}));
        x += kCard.width + kCardGap;
    }
    strip_->setContentSize({std::max(x - kCardGap, strip_->viewSize().width), kCard.height});
    strip_->setOffset({0, 0});
}

void ConvoyTaskListLayer::updateLayerinfo()
{
    details_->removeAll();
    if (hasOwner()) details_->add(helpedDetails());
    for (Form* card : cards_) card->refresh();
}

}  // namespace zav
