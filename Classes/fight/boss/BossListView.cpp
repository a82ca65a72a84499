#include "fight/boss/BossListView.h"

#include "Components/buttons/UICheckBox.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/Util.h"
#include "fight/boss/BossFightController.h"

#include <utility>

namespace zav {

using namespace engine;

namespace {

constexpr int kPlayers = 4002;
constexpr int kPlaces = 3;
constexpr float kLeft = 5, kDamageX = 94, kShareX = 132;  // the last two in a row
constexpr float kHeaderY = 70, kHeroY = 9, kSlide = 125;
constexpr TextLook kRightAligned{.anchor = {1, 0.5f}};

const BossWorldInfo& info() { return g_bossFightController.getBossInfo(); }

bool hasRow(const RankInfo& line) { return line.rank >= 1 && line.rank <= kPlaces; }
Point placeOf(const RankInfo& line) { return {kLeft, 66.f - 14.f * line.rank}; }
std::string shareOf(const RankInfo& line) { return line.playerId ? formatText("%4.2f%%", line.percent / 100.0) : "0%"; }

// Who, his damage and his share. `line` is read again on every refresh.
void addLine(Form& form, Point left, ColorStyle color, Form::Text who, const RankInfo& line)
{
    auto* name = form.label(left, std::move(who), {.color = color});
    auto* damage = form.label(
        left + Point{kDamageX, 0}, [&line] { return Util::monetarySimplification(line.damage); }, kRightAligned);
    form.label(
        left + Point{kShareX, 0}, [&line] { return shareOf(line); }, kRightAligned);
    form.keepFresh([=] { shrinkToWidth(*name, kDamageX - damage->size().width - 2); });  // or it hides the first digit
}

}  // namespace

class RankItem : public Form {
public:
    explicit RankItem(RankInfo line) : Form(Size{}), line_(std::move(line))
    {
        setPosition(placeOf(line_));
        addLine(
            *this, {0, 0}, kWhiteText, [this] { return formatText("%d %s", line_.rank, line_.name); }, line_);
    }

    void change(const RankInfo& line)
    {
        if (std::exchange(line_, line).rank != line.rank) {
            stopActions();
            setPosition(placeOf(line));
        }
        refresh();
    }
    void playAddAction()
    {
        setPosition(kSlide, position().y);
        run(moveTo(0.3f, placeOf(line_)));
    }
    void playRemoveAction()
    {
        stopActions();
        run(sequence(moveBy(0.5f, {-kSlide, 0}), vanish()));
    }

private:
    RankInfo line_;
};

BossListView::BossListView() : Form(Size{})
{
    auto* backing = picture({0, 0}, "bossListBg2");
    backing->setAnchor({0, 0});
    const float middle = backing->size().width / 2;
    picture({middle, 80}, "bossListBgLine")->setOpacity(76);
    picture({middle, 60}, "bossListBgLine");
    picture({middle, 16.5f}, "bossListBgLine");

    const BossConfigVO* setting = g_bossFightController.getBossConfigVO();
    if (setting && hero().level >= setting->autofightlevel) addAutoFightBox();
    label({kLeft + kShareX, kHeaderY}, [] { return text(kPlayers, info().playerCount); },
          {.color = kFlameText, .anchor = {1, 0.5f}});

    addLine(
        *this, {kLeft, kHeroY}, kYellowText, [] { return hero().name; }, g_bossFightController.heroLine());

    for (const RankInfo& line : info().ranks)
        if (hasRow(line) && !rows_.contains(line.playerId)) rows_[line.playerId] = add(make<RankItem>(line));
    keepFresh([this] { changeList(); });
    refreshOn(kBossChanged);
}

// The box shows what the server has confirmed, whatever was tapped.
void BossListView::addAutoFightBox()
{
    auto* box = put({13, kHeaderY}, make<UICheckBox2>("", [this](bool) {
                        PBossAutoFight::send();
                        refresh();
                    }));
    box->setName("bossAutoFight");
    keepFresh([box] { box->setSelected(info().autoFight, false); });
    put({47, kHeaderY}, createBMFontWith("自动参战", "Fonts/contentFnt.fnt"))->setScale(0.8f);
}

void BossListView::changeList()
{
    std::map<uint64_t, RankItem*> before = std::exchange(rows_, {});
    for (const RankInfo& line : info().ranks) {
        if (!hasRow(line) || rows_.contains(line.playerId)) continue;
        RankItem*& row = rows_[line.playerId];
        if (const auto known = before.extract(line.playerId)) {
            row = known.mapped();
            row->change(line);
        } else {
            row = add(make<RankItem>(line));
            row->playAddAction();
        }
    }
    for (const auto& [player, row] : before) row->playRemoveAction();
}

}  // namespace zav
