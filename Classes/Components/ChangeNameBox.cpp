#include "Components/ChangeNameBox.h"

#include "Components/Alert.h"
#include "Components/ShaderLabelFX.h"
#include "Components/UIButton3.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/scene/Director.h"
#include "engine/ui/Menu.h"
#include "login/roleName.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kPriority = -128;
constexpr Size kPanel{220, 130}, kField{130, 28};
constexpr float kMargin = 10;
constexpr size_t kLongest = 36;
}  // namespace

ChangeNameBox::ChangeNameBox(bool female, std::function<void(const std::string& name)> rename)
    : TouchPanel(kPriority), rename_(std::move(rename))
{
    const Point centre = director().center();
    const Rect panel{centre - kPanel.center(), kPanel};
    add(make<ColorLayer>(kBlack, 100));
    add(make<NineSlice>(getUISpriteFrame("tipPanelBg"), kPanel), centre);
    auto* title = add(createBMFontWith("改名", "Fonts/contentFnt.fnt"));
    title->setPosition(centre.x, panel.top() - kMargin - title->size().height / 2);

    auto dice = make<MenuItem>(make<Sprite>(getUISpriteFrame("startRandomBottom")), nullptr, nullptr,
                               [this, female] { name_->setText(randomRoleName(female)); });
    const float half = dice->size().width / 2;
    name_ = add(make<EditBox>(kField, make<NineSlice>(getUISpriteFrame("editBox_bg")), 10),
                {centre.x - half - kMargin / 2, centre.y + kMargin - kField.height / 2});
    add(make<ShaderLabelFX>(text(2189)), {centre.x, (name_->bounds().top() + title->bounds().bottom()) / 2});
    name_->setLongest(kLongest);
    name_->setPlaceholder(text(2190));
    dice->setPosition(name_->bounds().right() + kMargin + half, name_->position().y);
    dice->setName("random name");
    add(make<Menu>(Menu::Items{dice}));

    auto* ok = add(make<UIButton3>(text(1020), ButtonStyle::strong, [this] { submit(); }));
    auto* cancel = add(make<UIButton3>(text(1021), ButtonStyle::quit, [this] { PopUpManager::removePopUp(this); }));
    ok->setPosition(centre.x + 55, panel.bottom() + kMargin + ok->size().height / 2);
    cancel->setPosition(centre.x - 55, ok->position().y);
}

void ChangeNameBox::submit()
{
    const std::string name = name_->text();
    if (const int fault = faultOfRoleName(name)) return Alert::show(text(fault), 3, 3, this);
    rename_(name);
    PopUpManager::removePopUp(this);
}

}  // namespace zav
