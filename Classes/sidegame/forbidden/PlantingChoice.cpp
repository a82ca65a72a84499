#include "sidegame/forbidden/PlantingChoice.h"

#include "Components/pictures/ShaderSprite.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "core/config/ConfigData.h"
#include "core/data/PlayerDataProxy.h"
#include "sidegame/forbidden/Planting.h"
#include "sidegame/forbidden/sealPictures.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 12286, kFirstQuality = 1070, kAboutQuality = 12287, kRaiseFormerFirst = 12288, kAboutBatch = 12289,
              kMoney = 12268, kExperience = 12269, kAboutMoney = 12290, kAboutExperience = 12291;
constexpr int kBestAlready = 12292, kNeedsVip = 12293, kAheadOfFormer = 12294, kLevelTooLow = 12295, kNoPill = 12296,
              kNoneFree = 12297, kTooLittleGold = 12298;
const Rect kInner{9.75f, 10.5f, 200, 160};

// None is better than the one before it.
bool mayCatchUp(int number)
{
    const YINGWEI_INFO *own = g_ForbiddanceData.position(number), *former = g_ForbiddanceData.position(number - 1);
    return own && (!former || own->quality < former->quality);
}

}  // namespace

PlantingChoice::PlantingChoice(int position) : LiveWindow(Size{219.5f, 211}, text(kTitle)), position_(position)
{
    useSheet(kForbiddenSheet);
    closeButton({panel_.width - 17, panel_.height - 17}, [this] { removeSelf(); });
    box(kInner, "bgPanel_B2");
    picture({kInner.center().x, 110}, "dividingLine2");
    if (const YINGWEI_INFO* single = g_ForbiddanceData.position(position))
        addQuality(*single);
    else
        label({18, 160}, text(kAboutBatch), {.color = kCreamText, .anchor = {0, 1}, .wrapsAt = kInner.size.width - 16});
    addKind(SealKind::money, kInner.center().x - 44, kMoney, kAboutMoney);
    addKind(SealKind::experience, kInner.center().x + 44, kExperience, kAboutExperience);
    observe(this, kSealChoiceAnswered, [this] { removeSelf(); });
}

void PlantingChoice::addQuality(const YINGWEI_INFO& position)
{
    constexpr ColorStyle kColors[] = {kCyanText, kPurpleText, kRedText};
    constexpr Point kButton{168, 148};
    const int grade = qualityOf(position) - 1;
    picture({40, 141}, positionFrame(position))->setScale(0.6f);
    label({68, 150}, text(kFirstQuality + grade), {.color = kColors[grade], .fontSize = 12});
    label({68, 125}, text(kAboutQuality), {.color = kCreamText});
    if (!mayCatchUp(position_)) {
        label(kButton, text(kRaiseFormerFirst), {.color = kBrownText, .anchor = kCentred});
        return;
    }
    auto frame = make<Form>(Size{70, 24});
    frame->box({{0, 0}, frame->size()}, "chatObjFocus");
    frame->bitmapLabel(frame->size().center(), Language::layoutText("印位升级"), "btnFnt");
    touchable(kButton, frame, [this] { raise(); })->setName("raise");
}

void PlantingChoice::addKind(SealKind kind, float x, int name, int hint)
{
    box({x - 26, 50, 52, 52}, "HeadImgBk");
    MenuItem* item = pictureButton({x, 76}, sealFrame(kind, 0), "", [this, kind] { choose(kind); });
    if (kind == SealKind::money && (!isSealKindOpen(kind) || g_ForbiddanceData.bloodPillCount == 0))
        item->setPictures(make<GraySprite>(getUISpriteFrame(sealFrame(kind, 0))));
    label({x, 39}, text(name), {.color = kYellowText, .fontSize = 11, .anchor = kCentred});
    label({x, 24}, text(hint), {.color = kCreamText, .fontSize = 9, .anchor = kCentred});
}

int PlantingChoice::refusalOf(SealKind kind) const
{
    const bool isBatch = position_ == 0, isMoney = kind == SealKind::money;
    if ((isMoney || isBatch) && !isSealKindOpen(kind)) return kLevelTooLow;
    if (isMoney && g_ForbiddanceData.bloodPillCount == 0) return kNoPill;
    if (isBatch && g_ForbiddanceData.batchPositions(kind).empty()) return kNoneFree;
    if (isBatch && hero().gold < g_ForbiddanceData.batchPrice(kind)) return kTooLittleGold;
    return 0;
}

void PlantingChoice::choose(SealKind kind)
{
    if (Planting::live()) return;
    if (const int refusal = refusalOf(kind)) return Alert::show(text(refusal));
    setVisible(false);
    parent()->add(make<Planting>(kind, position_), kSealPanelDepth);
}

void PlantingChoice::raise()
{
    const YINGWEI_INFO* position = g_ForbiddanceData.position(position_);
    const int vipNeeded = ConfigData::fceBaseConfig.siteupopviplevel;
    if (!position) return;
    if (position->quality >= kTopSealQuality) return Alert::show(text(kBestAlready));
    if (hero().vipLevel < vipNeeded) return Alert::show(text(kNeedsVip, vipNeeded));
    if (!mayCatchUp(position_)) return Alert::show(text(kAheadOfFormer));
    if (const uint32_t price = ConfigData::getBuyGroundPirce(position->siteId, uint8_t(position->quality + 1)))
        spendGold(AlertGoldType::raiseSealPosition, {price, position_, position->quality}, this);
}

}  // namespace zav
