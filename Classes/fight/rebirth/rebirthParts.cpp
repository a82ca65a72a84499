#include "fight/rebirth/rebirthParts.h"

#include "engine/ui/Layout.h"

namespace zav {

using namespace engine;

RebirthPage::RebirthPage(const std::string& layout)
    : WindowFrame(layoutSize(layout), "", {.darkness = 150, .sheet = kRebirthSheet})
{
    layOut(layout);
}

void RebirthPage::addButtons(int backText, UIButton3::Tap onBack, int goText, UIButton3::Tap onGo, const ButtonLook& goLook)
{
    auto* back = button("R_btn_layer", text(backText), std::move(onBack), {.style = ButtonStyle::quit});
    auto* go = button("R_btn_layer", text(goText), std::move(onGo), goLook);
    go->setName("confirm");
    back->setPosition(back->size().width / 2, back->position().y);
    go->setPosition(widget("R_btn_layer").size().width - go->size().width / 2, go->position().y);
}

void RebirthPage::showBonus(std::string_view label, const RBuffInfo& bonus)
{
    keepFresh([shown = &widget(label), &bonus] {
        shown->setText(formatText("+%d%%", bonus.value / 100));
        shown->setColor(bonus.value != 0 ? Color{0, 255, 0} : kWhite);
    });
}

}  // namespace zav
