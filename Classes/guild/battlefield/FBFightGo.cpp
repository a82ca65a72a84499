#include "guild/battlefield/FBFightGo.h"

#include "engine/scene/Actions.h"
#include "engine/ui/ScrollView.h"
#include "guild/battlefield/FBHeaderIcon.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"
#include "guild/war/pieces.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kFightersLeft = 12193, kFightersUnit = 12194, kHint = 12195;
constexpr float kStep = 60, kRowHeight = 78;

Point topOf(size_t position) { return {kStep * (float(position) + 0.5f), kRowHeight - 8}; }

const FightRoleInfo* attackerOf(uint64_t roleId)
{
    const auto& attackers = g_FamilyBattleData.battle().attackers;
    const auto found = std::ranges::find(attackers, roleId, &FightRoleInfo::roleId);
    return found == attackers.end() ? nullptr : &*found;
}

// Who has begun to fight stays until he is out.
void choose(uint64_t roleId)
{
    const StrongHoldInfo& battle = g_FamilyBattleData.battle();
    const FightRoleInfo* fighter = attackerOf(roleId);
    if (g_FamilyBattleData.getMyView() != WarView::attackLeader || !fighter || fighter->isOut()) return;
    if (std::ranges::count(battle.reports, battle.readyAttackerId, &FightReportInfo::attackerRoleId) > 0) return;
    g_FamilyBattleData.sendSetAttacker(roleId);
}

}  // namespace

FBFightGo::FBFightGo(Size size) : Form(size)
{
    redrawn({8, size.height - 12}, [](Form& line) {
        const std::vector<ColorLabel::Segment> words{
            {text(kFightersLeft), kWhite},
            {formatText(" %d ", g_FamilyBattleData.battle().attackerCount), getLabelColorByType(kYellowText)},
            {text(kFightersUnit), kWhite}};
        line.put({0, 0}, make<ColorLabel>(words, 8.f))->setAnchor({0, 0.5f});
    });
    label({size.width - 8, size.height - 12}, text(kHint), {.color = kCreamText, .anchor = {1, 0.5f}});

    for (const FightRoleInfo& fighter : g_FamilyBattleData.battle().attackers) roleIds_.push_back(fighter.roleId);
    row_ = put({5, 3}, make<ScrollView>(Size{size.width - 10, kRowHeight}, nullptr, Scroll::horizontal));
    row_->setName("attackers");
    row_->setContentSize({kStep * float(roleIds_.size()), kRowHeight});
    row_->onScroll([this] { addThoseInView(); });
    addThoseInView();

    auto* marks = row_->container()->add(make<Form>(), 1);
    keepFresh([this, marks] { drawMarks(*marks); });
    refreshOn(kAttackerChosen);
    refreshOn(kAttackFought);
}

void FBFightGo::addThoseInView()
{
    const float rightEdge = row_->size().width - row_->offset().x;
    for (; made_ < roleIds_.size() && kStep * float(made_) < rightEdge; ++made_)
        if (const FightRoleInfo* fighter = attackerOf(roleIds_[made_]))
            row_->container()->add(make<FBHeaderIcon>(*fighter, [id = fighter->roleId] { choose(id); }), topOf(made_));
}

void FBFightGo::drawMarks(Form& marks) const
{
    marks.removeAll();
    for (size_t i = 0; i < roleIds_.size(); ++i) {
        const FightRoleInfo* fighter = attackerOf(roleIds_[i]);
        if (!fighter) continue;
        const Point middle = topOf(i) - Point{0, FBHeaderIcon::kFrame.height / 2};
        const auto mark = [&](const char* frame) {
            Sprite* sign = marks.picture(topOf(i) + Point{-17, -3}, frame);
            sign->setName(frame);
            sign->setScale(0.9f);
        };
        if (fighter->state == FightRoleInfo::held) mark("fbFightHoldMark");
        if (fighter->state == FightRoleInfo::dead) mark("fbFightDeadMark");
        if (fighter != g_FamilyBattleData.battle().readyAttacker()) continue;
        marks.box({middle - FBHeaderIcon::kFrame.center(), FBHeaderIcon::kFrame}, "chatObjFocus")
            ->run(repeatForever(sequence(fadeOut(0.5f), fadeIn(0.5f))));
        mark("fbFightNowMark");
    }
}

}  // namespace zav
