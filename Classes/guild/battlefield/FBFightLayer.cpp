#include "guild/battlefield/FBFightLayer.h"

#include "core/text/Util.h"
#include "guild/battlefield/FBFightStateInfo.h"
#include "guild/battlefield/FBFightTab.h"
#include "guild/battlefield/FBHeaderIcon.h"
#include "guild/war/FamilyBattleController.h"
#include "guild/war/FamilyBattleData.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kTitle = 12203;

class FBFightDefInfo : public Form {  // the defenders of the present arena, the next one on top
public:
    FBFightDefInfo() : Form(Size{80, 235})
    {
        box({{}, size()}, "bgPanel_B2");
        bitmapLabel({40, 223}, getLanguageById("守方出阵"), "contentFnt");
        picture({40, 142}, "dividingLine2")->setScale(0.38f, 1);
        redrawn({40, 0}, drawDefenders);
        refreshOn(kAttackFought);
    }

private:
    static void drawDefenders(Form& column)
    {
        constexpr float kTops[] = {212, 139, 72};
        size_t shown = 0;
        for (const FightRoleInfo& fighter : g_FamilyBattleData.battle().defenders)
            if (fighter.state == FightRoleInfo::fighting && shown < std::size(kTops))
                column.put({0, kTops[shown++]}, make<FBHeaderIcon>(fighter));
    }
};

}  // namespace

FBFightLayer::FBFightLayer() : LiveWindow({470, 310}, text(kTitle), {.darkness = 204})
{
    helpMark({300, 286}, Util::getSubstrString(g_FamilyBattleConfig.help(&FamilyBattle_QuestionMark::des3), "/n"));
    closeButton(235);
    put({12, 35}, make<FBFightDefInfo>());
    put({98, 35}, make<FBFightTab>());
    put({98, 160}, make<FBFightStateInfo>());  // last: the outcome of an attack lies over the others
    onMissedReply(this, FamilyBattleData::kLeaveField, [this] { WindowFrame::close(); });
}

void FBFightLayer::close()
{
    g_FamilyBattleData.sendLeaveHoldField();
    hasAsked_ = true;
}

void FBFightLayer::onExit()
{
    LiveWindow::onExit();
    if (!hasAsked_) g_FamilyBattleData.sendLeaveHoldField();
}

}  // namespace zav
