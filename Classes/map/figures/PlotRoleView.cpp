#include "map/figures/PlotRoleView.h"

#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/pictures/playFrames.h"
#include "core/config/FigureTables.h"
#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "map/figures/effects.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kEnemies = 0, kFriends = 1;  // sides
}

PlotRoleView::PlotRoleView(const RoleBaseVO& actor, int side)
{
    setTouchEnabled(false);
    const ConfigNpcModelVO* model = actor.getModelVO();
    if (model && model->modelresource.empty()) log("警告，，，剧情人物需要配置modelResource字段");
    takeRecord(actor);
    showShadow();
    NameColor color = kWhiteName;
    if (side == kEnemies) color = kRedName;
    if (side == kFriends) color = kYellowName;
    showName(actor.id == "0" ? kGreenName : color);
}

void PlotRoleView::stopWalking()
{
    IRoleBaseView::stopWalking();
    post(kPlotWalkOver, toInterger(record_.id));
}

void PlotRoleView::playEffect(const std::string& source)
{
    effects_.emplace_back(source);
    const std::string name = getFrameName(source);
    const FrameList list = SpriteFrameManager::findFrames(name);
    if (list.empty()) logFault("%s 剧情人物动作资源错误", name.c_str());

    const auto end = [this] {
        record_.actionState = kStanding;
        sprite_->setAction(kStanding);
        post(kPlotRoleActionOver);
    };
    // The end is the figure's own action: a model that arrives meanwhile takes over the sprite, and the story must go on.
    run(sequence(delay(kEffectDelay), call([this, list] { playOnce(sprite_, list, kEffectFrameSeconds, [] {}); }),
                 delay(float(list.size()) * kEffectFrameSeconds), call(end)));
}

}  // namespace zav
