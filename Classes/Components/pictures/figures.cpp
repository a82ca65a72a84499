#include "Components/pictures/figures.h"

#include "Components/pictures/AnimateLoaderSprite.h"
#include "Components/pictures/UIHeadImage.h"
#include "Components/pictures/UIImage2.h"
#include "Components/pictures/playFrames.h"
#include "core/config/FigureTables.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"

namespace zav {

using namespace engine;

Ref<Node> figureWithShadow(uint32_t modelId)
{
    auto feet = make<Node>();
    const ConfigNpcModelVO* model = FigureTables::getNpcModeConfigByID(modelId);
    if (!model) {
        logFault("缺少资源: modelID: %d", int(modelId));
        return feet;
    }
    auto* shadow = feet->add(make<Sprite>(getUISpriteFrame("roleshadow")));
    shadow->setScale(0.3f);
    shadow->setOpacity(191);
    shadow->setAnchor({0.5f, 0.05f});
    feet->add(make<UIAnimationImage>(model->modelresource));
    return feet;
}

Ref<Node> standingPicture(uint32_t modelId)
{
    const ConfigNpcModelVO* model = FigureTables::getNpcModeConfigByID(modelId);
    auto picture = make<UIImage2>(model && !model->modelbody.empty() ? getIconSource(model->modelbody) : "");
    picture->setAnchor(kCentred);
    return picture;
}

Ref<Node> blinkingFigure(const std::string& name, float secondsPerFrame)
{
    auto body = make<Sprite>(getUISpriteFrame(name + "_body"));
    playForever(body->add(make<Sprite>(), body->size().center()), SpriteFrameManager::getFightFrames(name + "_eye"),
                secondsPerFrame);
    return body;
}

HeadWithLevel::HeadWithLevel(uint32_t modelId, int quality, int level, Size box)
{
    setSize(box);
    setAnchor(kCentred);
    add(make<NineSlice>(getUISpriteFrame("HeadImgBk"), box), box.center());
    if (const ConfigNpcModelVO* model = FigureTables::getNpcModeConfigByID(modelId))
        add(make<UIHeadImage>(getIconSource(model->modelhead), quality), box.center())->setAnchor(kCentred);
    else
        logFault("警告：找不到NpcModel -- modelID=%d", int(modelId));

    const Size badge{box.width * 0.9f, box.height * 0.2f};
    const Point middle{box.width / 2, badge.height / 2 + 1};
    add(make<NineSlice>(getUISpriteFrame("LvlBk"), badge), middle);
    level_ = add(make<ShaderLabelFX>(), middle);
    setLevel(level);
}

void HeadWithLevel::setLevel(int level, Color color)
{
    level_->setText(formatText("Lv.%d", level));
    level_->setColor(color);
}

}  // namespace zav
