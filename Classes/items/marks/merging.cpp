#include "items/marks/merging.h"

#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/UIMarkSlot.h"

namespace zav {

namespace {
constexpr int kAbsorbs = 12553, kOfLevel = 12554, kOfTopLevel = 12555, kGains = 12556, kRisesTo = 12557, kMerge = 12558;
constexpr int kBestQuality = 5, kTopLevel = 10;
constexpr int kLongestChain = 101;  // a table may run in a circle

// A finished mark of the best quality is lost to a lesser one of its kind: worth a warning.
bool givesUpTopMark(const Player_Mark& moved, const Player_Mark& lying)
{
    const MarkTemplate &a = *moved.config(), &b = *lying.config();
    return a.kind == b.kind && a.quality == kBestQuality && b.quality == kBestQuality && moved.level < kTopLevel &&
           lying.level == kTopLevel;
}

bool movedOneKeeps(const Player_Mark& moved, const Player_Mark& lying)
{
    const MarkTemplate &a = *moved.config(), &b = *lying.config();
    if (a.kind != b.kind) {
        if (a.kind == MarkKind::devourer || b.kind == MarkKind::experience) return true;
        if (b.kind == MarkKind::devourer || a.kind == MarkKind::experience) return false;
    }
    if (a.quality != b.quality) return a.quality > b.quality;
    return moved.level >= lying.level || givesUpTopMark(moved, lying);
}

YesNoMsgUnit named(const std::string& opening, const Player_Mark& mark)
{
    return {opening + mark.config()->name + "]", GetMarkColor(mark.config()->quality)};
}
}  // namespace

int CalcNewLvlByAddingExp(const Player_Mark& mark, int gain)
{
    const int64_t total = int64_t(mark.experience) + gain;
    int level = mark.level;
    const MarkTemplate* row = mark.config();
    for (int step = 0; row && step < kLongestChain && total >= row->levelUpTotal; ++step) {
        row = g_MarkTemplateMgr.GetMarkTpl(row->nextId);
        if (row) level = row->level;
    }
    return level;
}

UIYesNoMsg::Question mergeQuestion(const Player_Mark& moved, const Player_Mark& lying)
{
    const bool movedKeeps = movedOneKeeps(moved, lying), warns = givesUpTopMark(moved, lying);
    const Player_Mark &keeper = movedKeeps ? moved : lying, &absorbed = movedKeeps ? lying : moved;
    const int gain = int(uint32_t(absorbed.config()->worth) + absorbed.experience);

    UIYesNoMsg::Question question{.text = text(kMerge),
                                  .heading = warns ? "吞噬满级金色咒印" : "",
                                  .segments = {named(warns ? text(kOfLevel, keeper.level) : "[", keeper),
                                               {text(kAbsorbs)},
                                               named(warns ? text(kOfTopLevel) : "[", absorbed),
                                               {text(kGains, gain)}}};
    if (const int level = CalcNewLvlByAddingExp(keeper, gain); level != keeper.level)
        question.segments.push_back({text(kRisesTo, level)});
    return question;
}

}  // namespace zav
