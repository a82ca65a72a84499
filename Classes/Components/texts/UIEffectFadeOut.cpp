#include "Components/texts/UIEffectFadeOut.h"

#include "core/text/formatText.h"
#include "core/ui/PopUpManager.h"
#include "engine/draw/Label.h"
#include "engine/scene/Director.h"

using namespace engine;

namespace zav {

UIEffectFadeOut::UIEffectFadeOut(int type, const std::string& text)
{
    const std::string words = type == achievement ? formatText("成就点数+%s", text) : "";
    auto* label = add(make<BitmapLabel>(words, "Fonts/contentFnt_1.fnt"), director().center());
    label->run(sequence(scaleBy(0.2f, 3), scaleBy(0.05f, 0.9f), delay(0.8f), fadeOut(0.5f),
                        call([this] { PopUpManager::removePopUp(this); })));
}

}  // namespace zav
