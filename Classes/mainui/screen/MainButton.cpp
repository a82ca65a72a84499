#include "mainui/screen/MainButton.h"

#include "core/config/RuleTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {
constexpr int kFirstByLevel = 301;

constexpr MainButtonLook kLooks[] = {
    {"role", "roleDown", "人物"},
    {"bag", "bagDown", "背包"},
    {"phalanx", "phalanxDown", "队形", 3},
    {"strengthen", "strengthenDown", "强化", 1},
    {"esoteric", "esotericDown", "秘传", 6},
    {"mark", "markDown", "咒印", 12},
    {"eightDoors", "eightDoorsDown", "绝招", 2},
    {"yago", "yagoDown", "禁术", 17},
    {"articaftNormal", "articaftDown", "神器", 29},
    {"mission", "missionDown", "任务"},

    {"world", "worldDown", "地图", 4},
    {"practice", "practiceDown", "修行", 7},
    {"friendsMainUi", "friendsDown", "好友", 21},
    {"guild", "guildDown", "家族", 25},
    {"system", "systemDown", "系统"},

    {"chat_bottom", "chat_bottom", nullptr},

    {"helper", "helperDown", "小秘书", 15},
    {"achievement1", "achievement2", "成就", 303},
    {"market1", "market2", "商城", 302},
    {"payMoney1", "payMoney2", "充值", 301},

    {"animation_activity", "activityBtn_2", "活动"},
    {"animation_levelupreward", "gradeRewardBtn_2", "升级嘉奖"},
    {"animation_firstpay", "rechargeFirstBtn_2", "首充有礼"},
    {"animation_rebate", "rechargeGatherBtn_2", "充值奖励", 306},
    {"animation_weeklogin", "sevenDays_2", "登陆有礼"},
};
static_assert(std::size(kLooks) == size_t(MainButton::sevenDays) + 1);
}  // namespace

std::vector<MainButton> mainButtons(MainButton first, MainButton last)
{
    std::vector<MainButton> all;
    for (int button = int(first); button <= int(last); ++button) all.push_back(MainButton(button));
    return all;
}

const MainButtonLook& lookOf(MainButton button) { return kLooks[size_t(button)]; }

bool isUnlocked(MainButton button)
{
    const int module = lookOf(button).module;
    if (module >= kFirstByLevel) return hero().level >= RuleTables::getConditionLevel(module);
    return module == 0 || PlayerDataProxy::isModuleOpen(module);
}

// --- places

Size mainButtonSize() { return make<Sprite>(getUISpriteFrame(lookOf(MainButton::role).frame))->size(); }
Point roundButtonPlace() { return {director().size().width - 24, 24}; }

Point helperPlace()
{
    const Size screen = director().size();
    return Point{screen.width - 70, screen.height - 5} - mainButtonSize().center();
}

Point foldedPlace(MainButton button)
{
    const Point half = mainButtonSize().center();
    const float right = director().size().width;
    return isInRow(button) ? Point{right + half.x, half.y} : Point{right - half.x, -half.y};
}

Point unfoldedPlace(MainButton button, const std::function<bool(MainButton)>& isShown)
{
    const Size size = mainButtonSize();
    const float right = director().size().width;
    const auto fromHere = mainButtons(button, isInRow(button) ? MainButton::tasks : MainButton::system);
    const auto place = float(std::ranges::count_if(fromHere, isShown));
    if (isInRow(button)) return {right - place * size.width - 28, size.height / 2};
    return {right - size.width / 2, place * size.height + 29};
}

}  // namespace zav
