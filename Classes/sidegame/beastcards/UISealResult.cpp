#include "sidegame/beastcards/UISealResult.h"

#include "core/text/commonTexts.h"

namespace zav {

namespace {
constexpr int kTitle = 2523, kFirstLine = 2524;
}

UISealResult::UISealResult(const SealResult& result, std::function<void()> onOk)
    : WindowFrame({230, 140}, "", {.panel = "tipPanelBg"})
{
    label({20, 121}, text(kTitle), {.color = kYellowText, .fontSize = 14});
    for (size_t i = 0; i < result.size(); ++i)
        label({20, 100 - 18 * float(i)}, text(kFirstLine + int(i), result[i]), {.fontSize = 14});
    const auto confirm = [this, onOk = std::move(onOk)] {
        removeSelf();
        if (onOk) onOk();
    };
    button({panel_.width / 2, 20}, text(kConfirmCaption), confirm, {.style = ButtonStyle::tip});
}

}  // namespace zav
