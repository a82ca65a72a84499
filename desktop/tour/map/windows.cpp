// The windows of these features, with sample values where they need some.
#include "desktop/tour/windows.h"

#include "Net/messages/CopyMessages.h"
#include "core/data/Records.h"
#include "core/data/RewardVO.h"
#include "map/dungeons/CopyBoxPanel.h"
#include "map/dungeons/CopyScorePanel.h"
#include "map/dungeons/MapCopyPanel.h"
#include "map/dungeons/MapCopyPanel2.h"
#include "map/dungeons/SweepView.h"
#include "map/guide/GameGuideController.h"
#include "map/guide/GuideCommonLayer.h"
#include "map/guide/GuideTipLayer.h"
#include "map/guide/GuideUI.h"
#include "map/scene/PraticeInfoPanel.h"
#include "map/tasks/DialogPanel.h"
#include "map/tasks/MAutumnView.h"
#include "map/tasks/TaskPanel.h"
#include "map/worldmap/WorldLayer.h"

namespace desktop {

using namespace zav;
using engine::make;

namespace {

const PSVRCopyScore kSampleScore{.attackScore = 47, .defenceScore = 38, .experience = 600, .bonus = 1, .extra = 20, .grade = 2};

const std::vector<RewardVO> kSampleBox = {{.type = uint8_t(RewardType::silver), .count = 500}};

const std::vector<MapCopyVO> kSampleElites = {{201, 3, 2}, {202, 1, 3}};

engine::Ref<engine::Node> sampleDialogue()
{
    NpcVO smith;
    smith.npcId = 1002;
    smith.modelId = 22;
    return smith.getConfigNPCVO() ? make<DialogPanel>(smith) : nullptr;
}

}  // namespace

WindowLists mapWindows()
{
    return {
        {"dungeons",
         {window<MapCopyPanel>("copies"),
          window<MapCopyPanel2>("elite copies"),
          {"sweep", [] { return make<SweepView>(101, 3); }},
          {"elite sweep", [] { return make<SweepView>(1, kSampleElites); }},
          {"copy score", [] { return make<CopyScorePanel>(kSampleScore); }},
          {"copy box", [] { return make<CopyBoxPanel>(1, kSampleBox); }}}},
        {"guide",
         {{"guide talk", [] { return make<GuideCommonLayer>(getGuideDes(1), GuideCommonLayer::Stands::inTheMiddle); }},
          {"guide tip", [] { return make<GuideTipLayer>(getGuideDes(1)); }},
          {"new module", [] { return make<GuideUI>(1); }}}},
        {"map", {window<PraticeInfoPanel>("practice"), window<WorldLayer>("world map")}},
        {"tasks", {window<TaskPanel>("tasks"), window<MAutumnView>("moon"), {"dialogue", sampleDialogue}}},
    };
}

}  // namespace desktop
