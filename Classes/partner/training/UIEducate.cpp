#include "partner/training/UIEducate.h"

#include "Components/pictures/UIProgressCtrl.h"
#include "core/data/PlayerDataProxy.h"
#include "core/data/modules.h"
#include "core/text/commonTexts.h"
#include "core/ui/PopUpManager.h"
#include "mainui/mainui.h"
#include "map/guide/GameGuideController.h"
#include "partner/role/shownPartner.h"
#include "partner/training/EducateTemplateMgr.h"
#include "partner/training/PlayerEducate.h"
#include "partner/training/UIMultiEducate.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTrained = 2276, kAtLimit = 2277, kStyles = 2278, kTrain = 8001, kSave = 8008, kCancel = 8009, kBatch = 8010,
              kFirstAttribute = 8100;
constexpr int kAboutTraining = 16;  // of the guide's texts
constexpr const char* kStyleNames[] = {"自练", "中忍", "上忍", "精英", "宗师"};
constexpr uint8_t kStylesWithBatch = 2;
constexpr float kWidth = 238, kMiddle = kWidth / 2, kStyleStep = 46;

struct Difference {
    std::string text = {};
    Color color = kWhite;
};

Difference differenceOf(const PlayerPartner& partner, size_t index)
{
    const int64_t limit = educateLimit(partner), now = partner.educateValues[index];
    const int32_t rolled = int32_t(partner.tmpEducateValues[index]);
    if (rolled > 0 && int64_t(std::ranges::min(partner.educateValues)) < limit)
        return {formatText(rolled >= now ? "+%d" : "%d", rolled - now), rolled >= now ? kGreen : kRed};
    return now >= limit ? Difference{text(kAtLimit), kYellow} : Difference{};
}

bool isFirstVisit() { return PlayerDataProxy::isModuleOpenEffectPlay(kTrainingModule); }

bool hasResult() { return shownPartner().hasTmpEducate; }

bool offersBatch()
{
    return !hasResult() && g_PlayerEducate.chosenStyle < kStylesWithBatch &&
           hero().vipLevel >= g_EducateTemplateMgr.batchVipLevel();
}

// The first style is priced by the hero's level, whoever is trained.
std::string priceOf(uint8_t style)
{
    const EducateTemplate* level = g_EducateTemplateMgr.GetEducateTpl(hero().level);
    const EducateStyleTemplate* row = g_EducateTemplateMgr.GetEducateStyleTpl(style + 1);
    if (!level || !row) return "";
    return style == 0 ? text(kSilverAmount, level->trainconsume) : text(kGoldAmount, row->price);
}

}  // namespace

UIEducate::UIEducate()
{
    box({0, 20, kWidth, 245}, "Lvl3Bk");
    box({kMiddle - 65, 240, 130, 20}, "PropertyBk");
    label({kMiddle, 250}, [] { return text(kTrain) + " " + shownPartner().name(); },
          {.fontSize = 13, .anchor = kCentredText.anchor});
    box({1, 236, kWidth - 2, 2}, "dividingLine");
    for (size_t index = 0; index < EducateValue().size(); ++index) addValue(index);
    box({1, 137, kWidth - 2, 2}, "dividingLine");
    label({kMiddle, 128}, text(kStyles), kCentredText);
    redrawn({}, [this](Form& part) { addStyles(part); });
    addButtons();
    refreshOn(kPartnerChanged);
    refreshOn(kVipLevelChanged);
    g_PlayerEducate.CmdAskTmpEducateValue();
}

void UIEducate::addValue(size_t index)
{
    const float y = 228 - 31 * float(index);
    const float right = label({20, y}, text(kFirstAttribute + int(index)))->bounds().right();
    label({right + 4, y}, [=] { return text(kTrained, shownPartner().educateValues[index]); }, {.color = kGreenText});
    auto* bar = put({103, y - 15}, make<UIEducateProgressCtrl>(make<Sprite>(getUISpriteFrame("EducateProgressBk")),
                                                               make<Sprite>(getUISpriteFrame("EducateProgressValue"))));
    auto* change = label({bar->bounds().right() + 6, y - 15}, "", {.fontSize = 12});
    keepFresh([=] {
        const PlayerPartner& partner = shownPartner();
        bar->setMaximumValue(educateLimit(partner));
        bar->setValue(partner.educateValues[index]);
        const Difference difference = differenceOf(partner, index);
        change->setString(difference.text);
        change->setColor(difference.color);
    });
}

// Those that the player's VIP level allows.
void UIEducate::addStyles(Form& part)
{
    std::vector<uint8_t> offered;
    for (uint8_t style = 0; style < std::size(kStyleNames); ++style) {
        const EducateStyleTemplate* row = g_EducateTemplateMgr.GetEducateStyleTpl(style + 1);
        if (row && row->viplevel <= hero().vipLevel) offered.push_back(style);
    }
    float x = kMiddle - kStyleStep * float(offered.size() + 1) / 2;
    for (const uint8_t style : offered) addStyle(part, style, {x += kStyleStep, 98});
}

void UIEducate::addStyle(Form& part, uint8_t style, Point at)
{
    const std::string frame = "EducateStyle" + std::to_string(style + 1);
    part.pictureButton(at, frame, "", [this, style] {
        g_PlayerEducate.chosenStyle = style;
        refresh();
    });
    if (g_PlayerEducate.chosenStyle == style) part.picture(at, frame + "Focus");
    part.put(at - Point{0, 12}, createBMFontWith(kStyleNames[style], "Fonts/iconFnt.fnt"));
    part.label(at - Point{0, 29}, priceOf(style),
               {.color = style == 0 ? kWhiteText : kYellowText,
                .fontSize = 9,
                .anchor = kCentredText.anchor,
                .widest = kStyleStep - 3});
}

// Nothing takes the place of the train button: the second half of a slow double tap must not decide about the result.
void UIEducate::addButtons()
{
    constexpr Point kLeft{46, 42}, kCentre{kMiddle, 42}, kRight{kWidth - 46, 42};
    const auto train = [] { g_PlayerEducate.CmdEducatePartner(g_PartnerSystem.shownPartnerId, g_PlayerEducate.chosenStyle); };
    const auto openBatch = [] {
        PopUpManager::addPopUp(make<UIMultiEducate>(g_PartnerSystem.shownPartnerId, g_PlayerEducate.chosenStyle));
    };
    const auto cancel = [] { g_PartnerSystem.CmdEducateCancel(g_PartnerSystem.shownPartnerId); };

    UIButton3* trainButton = button(kCentre, text(kTrain), train, {.waitsFor = PlayerEducate::train});
    trainButton->setName("train");
    showIf(trainButton, [] { return !hasResult(); });
    UIButton3* batchButton = button({kWidth - 36, 128}, text(kBatch), openBatch, {.style = ButtonStyle::tip});
    batchButton->setScale(0.72f);  // it stands in the line of the styles' heading
    showIf(batchButton, offersBatch);
    showIf(button(kLeft, text(kCancel), cancel, {.style = ButtonStyle::quit, .waitsFor = PlayerEducate::cancel}), hasResult);
    UIButton3* saveButton = button(kRight, text(kSave), [this] { save(); }, {.waitsFor = PlayerEducate::save});
    showIf(saveButton, hasResult);

    if (!isFirstVisit()) return;
    GameGuideController::showMaskBgLayer(hasResult() ? *saveButton : *trainButton);
    observe(saveButton, kPartnerChanged, [=] {
        if (isFirstVisit() && hasResult() && GameGuideController::hasMask()) GameGuideController::showMaskBgLayer(*saveButton);
    });
}

void UIEducate::save()
{
    g_PlayerEducate.CmdEducateSavePartner(g_PartnerSystem.shownPartnerId);
    if (!isFirstVisit()) return;
    GameGuideController::removeMaskBgLayer();
    GameGuideController::showHalfRoleView(getGuideDes(kAboutTraining), true);
    finishPlayNoviceBootstrap();
    PlayerDataProxy::resetModuleOpenEffect(kTrainingModule);
}

}  // namespace zav
