#include "activity/awards/AchievementLayer.h"

#include "Components/texts/UIEffectMoveUp.h"
#include "activity/awards/AchievementList.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "engine/scene/Director.h"
#include "engine/ui/TableView.h"
#include "mainui/screen/IntrestData.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kPointsTitle = 2544, kGained = 2545, kEasy = 5000, kMedium = 5001, kHard = 5002, kPoints = 5003;
constexpr float kPitch = 52;

bool hasNews(AchieveDifficultyType difficulty)
{
    return g_IntrestData.isListed(eInterstType::achievement) &&
           g_IntrestData.getIntrestChildSize(eInterstType::achievement) == 3 &&
           g_IntrestData.getIntrestStateByIndex(eInterstType::achievement, uint8_t(difficulty)) == InterstChildInfo::kNew;
}
}  // namespace

AchievementLayer::AchievementLayer() : LiveWindow(0)
{
    setCovers(Covers::screen);
    useSheet("VipRights");
    useSheet("achieve");
    add(make<ColorLayer>(kBlack, 100));
    Widget& form = layOut("UIStudio/Achieve_form.ExportJson");
    form.setPosition(director().center() - form.size().center());

    widgetTap("Btnexit", [this] { PopUpManager::removePopUp(this); });
    addTab("Pnleasy", kEasy, AchieveDifficultyType::easy);
    addTab("Pnlmedium", kMedium, AchieveDifficultyType::medium);
    addTab("Pnlhard", kHard, AchieveDifficultyType::hard);
    label("PnlmachievecountTile", text(kPointsTitle), {.anchor = {0, 0}});
    label("Pnlmachievecount", [] { return text(kPoints, Util::monetarySimplification(hero().achievePoint)); },
          {.color = kYellowText, .anchor = {0, 0}});

    const Size view = widget("mPnlscrollview").size();
    const auto cell = [this](size_t i, Node*) { return make<AchievementList>(listed_[i]); };
    list_ = put("mPnlscrollview", make<TableView>(view, TableView::Source{.cell = {view.width, kPitch}, .make = cell}));
    list_->setPosition({});
    refreshScrollView();

    refreshOn(kIntrestChanged);
    observe(this, kAchievementsChanged, [this] { refreshScrollView(); });
    // Not among the pop-ups: after this window has closed, the main screen's buttons would wait for it.
    observe<int>(this, kAchievePointsGained,
                 [this](auto points) { add(make<UIEffectMoveUp>(text(kGained, toString(points)))); });
}

void AchievementLayer::addTab(const char* place, int caption, AchieveDifficultyType difficulty)
{
    auto* tab = button(place, text(caption), [=, this] { choose(difficulty); }, {.style = ButtonStyle::achievement});
    keepFresh([=, this] {
        tab->setButtonSelected(difficulty == difficulty_);
        tab->setExclMark(hasNews(difficulty));
    });
}

void AchievementLayer::choose(AchieveDifficultyType difficulty)
{
    difficulty_ = difficulty;
    refreshScrollView();
    list_->stopMoving();
    list_->scrollToTop();
}

void AchievementLayer::refreshScrollView()
{
    listed_ = g_AchievementData.listed(difficulty_);
    list_->setCount(listed_.size());
    refresh();
}

}  // namespace zav
