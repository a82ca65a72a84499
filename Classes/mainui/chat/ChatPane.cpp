#include "mainui/chat/ChatPane.h"

#include "Components/texts/ShaderLabelFX.h"
#include "core/ui/UiHelpers.h"

#include <algorithm>
#include <utility>

namespace zav {

using namespace engine;

namespace {
constexpr float kGap = 4;

struct Wording {
    int own, other;  // texts: with the words alone, and with sender and words
};
constexpr Wording kInWorld{2488, 2489}, kWhispered{2486, 2487}, kInGuild{2476, 2477};

Wording wordingOf(CHAT_CHANNEL_TYPE channel)
{
    if (channel == CHAT_CHANNEL_TYPE::whisper) return kWhispered;
    return channel == CHAT_CHANNEL_TYPE::guild ? kInGuild : kInWorld;
}

std::string wordsOf(const RECEIVE_CHAT& line)
{
    const Wording wording = wordingOf(line.channel);
    return line.isOwn() ? text(wording.own, line.text) : text(wording.other, line.sender, line.text);
}
}  // namespace

ChatPane::ChatPane(Size view, Words words) : ScrollView(view, {}, Scroll::vertical), words_(words ? words : wordsOf) {}

// A line that is there already keeps its label: only new ones are measured.
void ChatPane::refreshLabel(const ChatLines& lines)
{
    const ShaderLabelFX* newest = labels_.empty() ? nullptr : labels_.front();
    std::vector<ShaderLabelFX*> spare = std::exchange(labels_, {});
    const auto labelFor = [&](const std::string& words) {
        if (const auto same = std::ranges::find(spare, words, &Label::text); same != spare.end()) {
            ShaderLabelFX* label = *same;
            spare.erase(same);
            return label;
        }
        auto* label = container()->add(make<ShaderLabelFX>());
        label->setAnchor({0, 0});
        label->setStringSize({viewSize().width, 0});
        label->setText(words);
        return label;
    };

    float y = 0;
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        ShaderLabelFX* label = labels_.emplace_back(labelFor(words_(*line)));
        const bool isNotice = line->channel == CHAT_CHANNEL_TYPE::world && line->isOfTheSystem();
        label->setColor(getLabelColorByType(isNotice ? kBrownText : kWhiteText));
        label->setPosition(0, y);
        y += label->size().height + kGap;
    }
    for (ShaderLabelFX* label : spare) label->removeSelf();
    setContentSize({viewSize().width, std::max(y, viewSize().height)});
    // Who reads older ones keeps them before his eyes. They glide on: setOffset() would stop them.
    if (offset().y < 0 && std::ranges::count(labels_, newest))
        container()->setPosition(settled(offset() - Point{0, newest->position().y}));
}

}  // namespace zav
