#include "fight/boss/BossView.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/buttons/UIHelpMark.h"
#include "Components/pictures/FillBar.h"
#include "Components/pictures/Portrait.h"
#include "Components/pictures/playFrames.h"
#include "Components/questions/Alert.h"
#include "core/config/FigureTables.h"
#include "core/ui/PopUpManager.h"
#include "fight/boss/BossFightController.h"
#include "fight/boss/BossListView.h"
#include "map/scene/MapDataProxy.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kBonus = 4000, kFullyInspired = 4001, kGains = 4022;
constexpr int kPercentALevel = 20;

const BossWorldInfo& info() { return g_bossFightController.getBossInfo(); }

// --- the boss

bool isSealed() { return !info().leftTime.isOver(); }  // nobody knows his hit points yet
int64_t fullHitPoints() { return info().maxHp; }

// Never below three tenths: nobody can wait for the last blow.
int64_t shownHitPoints() { return std::max<int64_t>(info().hp, fullHitPoints() * 3 / 10); }

class BossInfoPanel : public Form {
public:
    BossInfoPanel()
    {
        auto* backing = picture({0, 0}, "bossInfoBg");
        backing->setAnchor({0, 0});
        setSize(backing->size());
        setIgnoresAnchor(false);
        setAnchor(kCentred);

        const Point middle = picture({122, 15}, "bossBarbg")->position();
        auto* bar = put(middle, make<FillBar>(getUISpriteFrame("bossBloodBar")));
        keepFresh([bar] { bar->setPercent(isSealed() ? 100 : 100.f * float(shownHitPoints()) / float(fullHitPoints())); });
        label(middle, [] { return isSealed() ? "???" : formatText("%d/%d", shownHitPoints(), fullHitPoints()); },
              {.anchor = kCentred});
        if (const BossVO* boss = g_bossFightController.getBossVO()) addFigure(*boss);
        helpButton({186, 34}, [] {
            PopUpManager::addPopUp(make<UIHelpMark>(BossTables::getDescriptionName(), BossTables::getDescriptionDes()));
        });
        refreshOn(kBossChanged);
    }

private:
    void addFigure(const BossVO& boss)
    {
        label({54, 33}, formatText("Lv.%d", boss.bosslevel));
        const ConfigNpcVO* npc = FigureTables::GetNpcCfgByID(boss.npcid);
        if (!npc) return;
        label({90, 33}, npc->name, {.color = kOrangeText});
        auto* head = put({25, 25}, make<Portrait>(npc->modelid, Size{40, 40}));
        keepFresh([head] { head->setGray(!isSealed() && info().hp == 0); });
    }
};

// --- the hero's inspire level

class BuffView : public Form {
public:
    BuffView() : Form(Size{})
    {
        auto item = make<MenuItem>(iconOf(1), nullptr, nullptr, clickHandler);
        item->setName("inspire");
        item_ = item.get();
        box({0, -9, 104, 18}, "bgClearCD");  // red letters need it over any map
        put({0, 0}, make<CCMyNormalMenu>(item));
        label({24, 0}, inspireBonusText, {.color = kRedText, .wrapsAt = 75});
        keepFresh([this] { changeBuff(); });
        refreshOn(kBossChanged);
    }

private:
    static Ref<Sprite> iconOf(int level) { return make<Sprite>(getUISpriteFrame(formatText("boss_air_%d", level))); }

    static void clickHandler()
    {
        if (MapDataProxy::getInstance()->isInFight) return;
        if (info().buffLevel >= BossFightController::kTopBuffLevel) return Alert::show(text(kFullyInspired), 3, kWarningIcon);
        g_bossFightController.createBossInspireView();
    }

    void changeBuff()
    {
        const int level = std::clamp<int>(info().buffLevel, 1, BossFightController::kTopBuffLevel);
        if (std::exchange(level_, level) == level) return;
        const Ref<Sprite> normal = iconOf(level), pressed = iconOf(level);
        pressed->setColor({230, 230, 230});
        const FrameList blaze = SpriteFrameManager::findFrames("angerliuguang");
        if (level == BossFightController::kTopBuffLevel && blaze.size() > 1)
            for (const Ref<Sprite>& icon : {normal, pressed}) {
                icon->setOpacity(0);
                playForever(icon->add(make<Sprite>(), icon->size().center()), blaze, 0.0625f);
            }
        item_->setPictures(normal, pressed);
    }

    MenuItem* item_;
    int level_ = 0;
};

}  // namespace

std::string inspireBonusText() { return text(kBonus, info().buffLevel * kPercentALevel); }

BossView::BossView()
{
    useSheet("bossAssets");
    const Size screen = size();
    put({screen.width / 2 + 20, screen.height - 30}, make<BossInfoPanel>());
    put({30, screen.height - 30}, make<BuffView>());
    put({2, screen.height - 137}, make<BossListView>());
    popUps_ = add(make<Node>());
}

// It rushes in, drifts through the middle and rushes out.
void BossView::showRewardTip(const PSVRBossFightTip& gains, const std::string& itemWon)
{
    const float width = size().width;
    auto* tip = put({0, size().height * 0.75f}, make<NineSlice>(getUISpriteFrame("bossFightTipBg"), Size{175, 50}));
    tip->setOpacity(200);
    const std::string words = text(kGains, gains.value1, gains.value2, gains.value3, itemWon);
    tip->add(make<ShaderLabelFX>(words, 10.f, getLabelColorByType(kYellowText)), tip->size().center())
        ->setStringSize({160, 34}, Align::center, VAlign::center);
    tip->setVisible(false);
    tip->run(sequence(delay(0.5f), show(), moveBy(0.3f, {width * 0.45f, 0}), moveBy(2.5f, {width * 0.1f, 0}),
                      moveBy(0.3f, {width * 0.45f, 0}), vanish()));
}

}  // namespace zav
