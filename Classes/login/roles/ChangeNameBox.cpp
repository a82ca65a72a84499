#include "login/roles/ChangeNameBox.h"

#include "Components/questions/Alert.h"
#include "core/text/commonTexts.h"
#include "engine/ui/Menu.h"
#include "login/LoginController.h"
#include "login/roles/roleName.h"

namespace zav {

using namespace engine;

namespace {
constexpr Size kPanel{220, 130}, kField{130, 28};
constexpr float kMiddle = kPanel.width / 2, kMargin = 10, kFieldMiddle = 61;
constexpr size_t kLongest = 36;
}  // namespace

ChangeNameBox::ChangeNameBox(bool female, std::function<void(const std::string& name)> rename)
    : WindowFrame(kPanel, "", {.panel = "tipPanelBg"}), rename_(std::move(rename))
{
    put({kMiddle, kPanel.height - kMargin}, createBMFontWith("改名", "Fonts/contentFnt.fnt"))->setAnchor({0.5f, 1});
    prompt_ = label({kMiddle, 89}, text(2189), kCentredText);

    auto dice = make<MenuItem>(make<Sprite>(getUISpriteFrame("startRandomBottom")), nullptr, nullptr,
                               [this, female] { name_->setText(randomRoleName(female)); });
    dice->setName("random name");
    dice_ = dice.get();
    const float half = dice->size().width / 2;
    name_ = editBox({kMiddle - half - kMargin / 2, kFieldMiddle}, kField);
    name_->setLongest(kLongest);
    name_->setPlaceholder(text(2190), getLabelColorByType(kBrownText));
    put({name_->bounds().right() + kMargin + half, kFieldMiddle}, make<Menu>(Menu::Items{dice}));

    button({kMiddle + 55, kMargin}, text(kOkCaption), [this] { submit(); })->setAnchor({0.5f, 0});
    button({kMiddle - 55, kMargin}, text(kCancelCaption), [this] { close(); }, {.style = ButtonStyle::quit})
        ->setAnchor({0.5f, 0});
}

void ChangeNameBox::setEditBoxContent(const std::string& name)
{
    name_->setPlaceholder(name, getLabelColorByType(kBrownText));
    name_->setText(name);
}

void ChangeNameBox::submit()
{
    const std::string name = name_->text();
    if (const int fault = faultOfRoleName(name)) return Alert::show(text(fault), 3, kRefusedIcon, this);
    if (LoginController::isSendProtocol) return;  // it would not be sent, and the name be gone
    rename_(name);
    close();
}

}  // namespace zav
