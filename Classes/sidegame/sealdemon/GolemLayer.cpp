#include "sidegame/sealdemon/GolemLayer.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/pictures/UIImage2.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "Components/questions/spendGold.h"
#include "Components/questions/toastResult.h"
#include "core/config/ConfigData.h"
#include "core/config/FigureTables.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/scene/Director.h"
#include "map/figures/NPCView.h"
#include "map/figures/RoleView.h"
#include "sidegame/sealdemon/GolemReward.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kSeatsFree = 12367, kReward = 12368, kRules = 12369, kHire = 12370, kTooLittleGold = 12371;
constexpr int kSeats = GolemData::kSeats;
constexpr float kFrameTime = 0.1f, kFigureScale = 0.85f;
constexpr Point kArc[kSeats] = {{-204, 63}, {-166.5f, 36}, {-116, 16.5f}, {-60, 4}, {0, 0},
                                {60, 4},    {116, 16.5f},  {166.5f, 36},  {204, 63}};

bool isSeat(int seat) { return seat >= 0 && seat < kSeats; }
Point placeOf(int seat) { return Point{director().size().width / 2, director().size().height - 270} + kArc[seat]; }

IRoleBaseView* addHelper(Node& parent)
{
    NpcVO npc;
    npc.roleType = kNpcRole;
    npc.npcId = uint32_t(ConfigData::configGolemVO.npcid);
    if (const ConfigNpcVO* row = npc.getConfigNPCVO()) npc.modelId = row->modelid;
    NPCView* view = NPCView::createNPCView(&parent);
    view->setNPCVO(npc);
    return view;
}

IRoleBaseView* addMember(Node& parent, const SEAL_MONSTER_ROLE_INFO& role)
{
    RoleBaseVO member;
    member.id = std::to_string(role.roleId);
    member.name = role.roleName;
    member.roleType = kPlayerRole;
    member.actionState = kPractising;
    if (const ConfigPartnerVO* row = ConfigData::GetPartnerTpl(role.templateId)) member.modelId = row->modelid;
    RoleView* view = RoleView::createRoleView(&parent);
    view->setPlayerVO(member);
    if (role.rewardFlag == 0) {
        auto title = make<Sprite>(getUISpriteFrame("golemHelperTitle"));
        title->setPosition(0, float(view->getModelVO() ? view->getModelVO()->headcoord : 0) + 26);
        view->addIconNode(title);
    }
    return view;
}

}  // namespace

// --- building

GolemLayer::GolemLayer() : LiveWindow(0)
{
    const Size screen = director().size();
    setCovers(Covers::screen);
    for (const char* sheet : {"golem", "outmonster_b", "outmonster_l"}) useSheet(sheet);
    beam_ = SpriteFrameManager::getFightFrames("outmonster_l");
    auto* background = add(make<UIImage2>(getUISource("golemBG")));
    coverScreen(*background);
    setClip(Rect({}, screen));  // the picture is wider, which would show while it slides

    for (int seat = 0; seat < kSeats; ++seat) picture(placeOf(seat), formatText("golemLoc%d", seat));
    addTexts();
    addJoinTarget();
    figureLayer_ = add(make<Node>());
    closeButton({screen.width - 20, screen.height - 20}, [this] { closeCallBack(); });
    button({screen.width - 45, 24}, text(kHire), [this] { helpSealCallBack(); }, {.waitsFor = GolemData::kJoin});
    question_ = add(make<Node>(), 1);
    keepFresh([this] { showFigures(); });
}

void GolemLayer::addTexts()
{
    const Size screen = director().size();
    put({10, screen.height - 20}, createBMFontWith("封印妖魔", "Fonts/titleFnt.fnt"))->setAnchor({0, 0.5f});
    const Point marker{screen.width / 2, screen.height - 17};
    picture(marker, "mapChangeIcon");
    progress_ = put(marker, make<ColorLabel>());
    progress_->setAnchor(kCentred);
    box({marker - Point{60, 31}, {120, 14}}, "LvlBk");
    label(marker - Point{0, 24}, text(kReward, ConfigData::configGolemVO.reward), {.color = kGreenText, .anchor = kCentred});
    box({2, 2, 146, 44}, "GradinetBG_2")->setOpacity(200);
    label({8, 24}, text(kRules), {.fontSize = 9, .wrapsAt = 136});
}

void GolemLayer::addJoinTarget()
{
    joinTarget_ = add(make<Node>(), director().center() + Point{0, 15});
    playForever(joinTarget_->add(make<Sprite>()), SpriteFrameManager::getFightFrames("outmonster_b"), kFrameTime);
    auto area = make<Node>();
    area->setSize({100, 40});
    auto join = make<MenuItem>(area, nullptr, nullptr, [this] {
        if (!sealing_) g_GolemData.sendSealMonster(SealMode::self);
    });
    join->setName("join the seal");
    joinTarget_->add(make<CCMyNormalMenu>(join));
}

// --- who is seated

void GolemLayer::showProgress()
{
    const int taken = std::min(int(g_GolemData.roles.size()), kSeats);
    progress_->setString(text(kSeatsFree, kSeats - taken), ColorLabel::Colors{{255, 0, 0}});
    joinTarget_->setVisible(!g_GolemData.ownEntry());
}

void GolemLayer::showFigures()
{
    figureLayer_->removeAll();
    int seat = 0;
    for (const SEAL_MONSTER_ROLE_INFO& role : g_GolemData.roles) addFigure(seat++, role);
    showProgress();
}

void GolemLayer::addFigure(int seat, const SEAL_MONSTER_ROLE_INFO& role)
{
    if (!isSeat(seat)) return;
    removeFigure(seat);
    IRoleBaseView* view = role.roleId == 0 ? addHelper(*figureLayer_) : addMember(*figureLayer_, role);
    view->setTouchEnabled(false);
    view->setScale(kFigureScale);
    view->setPosition(placeOf(seat));
    view->setZ(-int(placeOf(seat).y));  // the lower one sits in front
    view->setDirection(seat > kSeats / 2);
    figures_[size_t(seat)] = view;
}

void GolemLayer::removeFigure(int seat)
{
    if (Node* figure = figures_[size_t(seat)].get()) figure->removeSelf();
}

void GolemLayer::playBeam(int seat, std::function<void()> then)
{
    auto* beam = add(make<Sprite>(), placeOf(seat));
    beam->setAnchor({0.5f, 0.1f});
    playOnce(beam, beam_, kFrameTime, [beam, then = std::move(then)] {
        beam->removeSelf();
        then();
    });
}

void GolemLayer::playBeamByRole(int seat, const SEAL_MONSTER_ROLE_INFO& role)
{
    showProgress();
    if (!isSeat(seat)) return;
    const Weak<Node> awaited = figureLayer_->add(make<Node>());  // until a new list shows who sits there
    playBeam(seat, [=, this] {
        if (awaited) addFigure(seat, role);
    });
}

// --- the seal closes

void GolemLayer::finishSeal(bool isRewarded)
{
    sealing_ = true;
    question_->removeAll();  // he would pay for another round
    showProgress();
    run(sequence(delay(kFrameTime * float(beam_.size() + 1)), call([this, isRewarded] { removeRoleNPC(0, isRewarded); })));
}

void GolemLayer::removeRoleNPC(int seat, bool isRewarded)
{
    playBeam(seat, [this, seat, isRewarded] {
        removeFigure(seat);
        if (!isSeat(seat + 1)) return popUp(isRewarded);
        removeRoleNPC(seat + 1, isRewarded);
    });
}

void GolemLayer::popUp(bool isRewarded)
{
    sealing_ = false;
    if (live() != this) return;
    PopUpManager::addPopUp(make<GolemReward>(isRewarded));
    GolemData::askForNextRound();
}

void GolemLayer::helpSealCallBack()
{
    if (sealing_) return;
    const uint32_t price = ConfigData::configGolemVO.gold;
    if (hero().gold < price) return Alert::show(text(kTooLittleGold, price), 3, kWarningIcon);
    spendGold(AlertGoldType::callSealHelp, {price}, question_);
}

}  // namespace zav
