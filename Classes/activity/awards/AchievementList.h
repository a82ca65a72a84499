#pragma once
// One cell of the achievement window, as its achievement stands when it is made. Only its time runs on.
#include "Components/windows/Form.h"
#include "activity/awards/AchievementData.h"

namespace zav {

class AchievementList : public Form {
public:
    explicit AchievementList(uint32_t id);

private:
    void addLimits(const AchieveTemplate& row, const AchieveData& record);
    void addControl(const AchieveData& record);
    void write(const char* widget, const std::string& words);
};

}  // namespace zav
