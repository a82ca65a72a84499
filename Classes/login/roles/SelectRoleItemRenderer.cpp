#include "login/roles/SelectRoleItemRenderer.h"

#include "Components/buttons/UIButton3.h"
#include "Components/pictures/ShaderSprite.h"
#include "Components/questions/spendGold.h"
#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/SpriteFrameManager.h"
#include "core/ui/UiHelpers.h"
#include "login/LoginController.h"
#include "login/roles/ChangeNameBox.h"
#include "login/servers/KWLoginServerDataProxy.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kFrameZ = 1, kTextZ = 2;  // over card and head
constexpr Color kInk{70, 35, 15};
constexpr int kCreate = 2184, kRename = 2188;
constexpr int kClasses[] = {2185, 2186, 2187};  // names of class 1 to 3
}  // namespace

SelectRoleItemRenderer::SelectRoleItemRenderer(const ProtocolRoleInfo* role, std::function<void(SelectRoleItemRenderer&)> onTap)
{
    const auto picture = make<GraySprite>(getUISpriteFrame("startCardBG_1"));
    card_ = picture.get();
    setSize(card_->size());
    setAnchor(kCentred);
    const auto choose = [this, onTap] { onTap(*this); };
    menu_ = add(make<Menu>(Menu::Items{make<MenuItem>(picture, nullptr, nullptr, choose)}), size().center());
    if (!role) {
        add(make<BitmapLabel>(text(kCreate), "Fonts/torvik.fnt"), {size().width / 2, 35});
        return;
    }
    role_ = *role;
    addHead();
    addTexts();
    addButtons(choose);
}

SelectRoleItemRenderer::~SelectRoleItemRenderer() { textures().forget(headFile_); }

void SelectRoleItemRenderer::addHead()
{
    if (const auto* info = KWLoginServerDataProxy::getInstance()->getLoginInfo(role_.templateId))
        headFile_ = getIconSource(info->resourceId);
    head_ = add(headFile_.empty() ? make<GraySprite>() : Util::getGraySprite(headFile_), size().center());
    head_->setGray(true);
}

void SelectRoleItemRenderer::addTexts()
{
    const std::string name = formatText("Lv%d  %s", role_.level, role_.name);
    const bool hasClass = role_.roleClass >= 1 && role_.roleClass <= std::size(kClasses);
    const auto write = [this](const std::string& line, float y) {
        add(make<ShaderLabelFX>(line, 10.f, kInk), {size().width / 2, y}, kTextZ)->setShadow(false);
    };
    write(name, size().height - 20);
    write(hasClass ? text(kClasses[role_.roleClass - 1]) : name, 15);
}

void SelectRoleItemRenderer::addButtons(const std::function<void()>& choose)
{
    auto erase = make<MenuItem>(make<Sprite>(getUISpriteFrame("UIWndClose")),
                                make<Sprite>(getUISpriteFrame("UIWndClose_touched")), nullptr, [id = role_.id, choose] {
                                    choose();  // the question does not name him
                                    spendGold(AlertGoldType::deleteRole, {id});
                                });
    erase->setName("delete");
    add(make<Menu>(Menu::Items{erase}), {size().width - 5, size().height - 5}, kTextZ);
    if (!role_.mustRename) return;
    // The templates of men are odd, those of women even.
    const auto askForName = [id = role_.id, isFemale = role_.templateId % 2 == 0] {
        PopUpManager::addPopUp(
            make<ChangeNameBox>(isFemale, [id](const std::string& name) { LoginController::cmdChangeRoleName(id, name); }));
    };
    auto* rename = add(make<UIMyNormalButton3>(text(kRename), ButtonStyle::strong, askForName), kTextZ);
    rename->setPosition(size().width / 2, size().height + rename->size().height / 2 + 2);
}

void SelectRoleItemRenderer::selected(bool selected)
{
    if (!head_) return;
    if (selected) head_->run(sequence(scaleTo(0.1f, 1.1f), scaleTo(0.1f, 1)));
    if (selected == bool(frame_)) return;
    card_->setGray(!selected);
    head_->setGray(!selected);
    if (selected) {
        const FrameList frames = SpriteFrameManager::getSpriteFramesByModelId("UI/Rolechoose", "Rolechoose");
        frame_ = add(make<Sprite>(frames.front()), size().center(), kFrameZ);
        frame_->run(repeatForever(animate(frames, 0.1f)));
    } else {
        std::exchange(frame_, nullptr)->removeSelf();
    }
}

void SelectRoleItemRenderer::setDestination(Point place, int waits)
{
    run(sequence(delay(0.1f * float(waits)), moveTo(0.4f, place)));
}

void SelectRoleItemRenderer::removeSelf(Point place)
{
    menu_->setEnabled(false);
    run(sequence(moveTo(0.4f, place), vanish()));
}

}  // namespace zav
