// All questions of the gold confirmation, four on a picture.
#include "Components/questions/SubmitTipWindow3.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "desktop/tour/Tour.h"
#include "desktop/tour/kit/samplePage.h"
#include "engine/engine.h"

namespace desktop {

using namespace engine;
using namespace zav;

// Sample values for every type, in their order.
static std::vector<AlertParameters> sampleQuestions()
{
    return {{20, 1},
            {20, 50, 3},
            {},
            {10, 0, 4},
            {50, 0},
            {30, 1, 1},
            {12, 4},
            {200, 0, 4},
            {},
            {40, 101},
            {10},  // 10
            {uint64_t(77)},
            {50},
            {20, 3},
            {60, "霜牙", 900},
            {5, 2, 1},
            {99, uint64_t(77), 2, "风见青岚", 30, 15},
            {200},
            {20, 3},
            {2, 5, 250000, "烈风印"},
            {10},  // 20
            {30, 12, 1, 2, 3, "中级秘药", 120, "力量"},
            {50},
            {20},
            {10},
            {},
            {88, uint64_t(7), "紫金封印护手", 0},
            {20},
            {uint64_t(7), "紫金封印护手"},
            {3, "林铃兰"},
            {500, "林铃兰", "二阶聚魂", 260, 3},  // 30
            {20, 30},
            {3, 60},
            {5},
            {5, 100},
            {20},
            {uint64_t(7), "白石小雪"},
            {100},
            {20, "青岚"},
            {10, 90, 50000},
            {10, 5000},  // 40
            {30, 6},
            {120, 2, "高级铸造", 3},
            {40, 7, "三级红宝石"},
            {30, "70%", uint64_t(7)},
            {4, 288},
            {3, 40, uint64_t(7), 1, 0, 1},
            {"黄金宝箱", 120, "金币", 0, 1, 2, 0},
            {30},
            {"黄金宝箱", 2, 3},
            {"黄金宝箱", 2, 2},  // 50
            {3}};
}

void questionsTour(Tour& tour)
{
    tour.reachStartPage();
    samplePage();

    const auto questions = sampleQuestions();
    for (size_t type = 0; type < questions.size(); ++type) {
        if (type % 4 == 0) PopUpManager::removeAllPopUp();
        auto window = make<SubmitTipWindow3>(AlertGoldType(type), questions[type], getColorByQuality(4));
        window->setPosition(type % 2 ? 118 : -118, type % 4 < 2 ? 72 : -72);
        PopUpManager::addPopUp(true, window);
        if (type % 4 == 3) tour.picture("gold questions " + std::to_string(type - 3) + " to " + std::to_string(type));
    }
    PopUpManager::dispose();
}

}  // namespace desktop
