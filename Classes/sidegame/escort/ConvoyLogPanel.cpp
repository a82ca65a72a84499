#include "sidegame/escort/ConvoyLogPanel.h"

#include "Components/buttons/FixedMenus.h"
#include "Components/texts/ColorLabel.h"
#include "Components/texts/UnderlineLabel.h"
#include "core/text/Util.h"
#include "sidegame/escort/Convoy.h"
#include "sidegame/escort/EnemyListLayer.h"
#include "sidegame/escort/convoyLooks.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kEnemies = 4031, kAmounts = 4038, kFirstLevelName = 1154, kReplay = 11014;
constexpr int kStartedAt = 4033, kDefendedAt = 4037, kRobbedAt = 4044, kAttackedAt = 4045, kFinishedAt = 4050;
constexpr int kYouStopped = 4034, kOfStopped = 4035, kRobbing = 4036, kYouLostTo = 4041, kOfRobber = 4042, kWhoTook = 4043,
              kInVain = 4046, kYouBeat = 4047, kGained = 4048, kWithSuccess = 4049;

constexpr Size kPanel{244, 137}, kView{232, 105};
constexpr float kLineHeight = 15;

struct Words {
    std::string text;
    ColorStyle color = kWhiteText;
};
struct Line {
    std::vector<Words> words;
    bool endsInReplay = false;
};

Words timeOf(const ConvoyLog& record, int textId)
{
    const std::tm time = Util::getLocalTime(record.time);
    const std::string date = formatText("%04d-%02d-%02d", time.tm_year + 1900, time.tm_mon + 1, time.tm_mday);
    return {text(textId, date, time.tm_hour, time.tm_min, time.tm_sec)};
}

// From the top.
std::vector<Line> linesOf(const ConvoyLog& record)
{
    const bool hasGuild = !record.guildName.empty();
    const Words guild{hasGuild ? "<" + record.guildName + ">" : "", 10}, name{record.name, 5};
    const Words level{record.taskLevel < kTaskLevels ? text(kFirstLevelName + record.taskLevel) : "",
                      taskColor(record.taskLevel)};
    const std::string amounts = text(kAmounts, Util::monetarySimplification(record.rewards.silver), record.rewards.fame);
    const Words gain{amounts, 9}, loss{amounts, 7};
    const auto say = [](int textId, bool isSaid = true) { return Words{isSaid ? text(textId) : ""}; };

    switch (record.kind) {
        case ConvoyLog::Kind::started:
            return {Line{{timeOf(record, kStartedAt), Words{" "}, level}}};
        case ConvoyLog::Kind::defended:
            return {Line{{timeOf(record, kDefendedAt)}, true},
                    Line{{say(kYouStopped), guild, say(kOfStopped, hasGuild), name, say(kRobbing)}}};
        case ConvoyLog::Kind::wasRobbed:
            return {Line{{timeOf(record, kRobbedAt)}, true},
                    Line{{say(kYouLostTo), guild, say(kOfRobber, hasGuild), name, say(kWhoTook), loss}}};
        case ConvoyLog::Kind::robbed:
            return {Line{{timeOf(record, kAttackedAt), level, say(kWithSuccess)}},
                    Line{{say(kYouBeat), guild, name, say(kGained), gain}}};
        case ConvoyLog::Kind::robberyFailed:
            return {Line{{timeOf(record, kAttackedAt), level, say(kInVain)}}};
        case ConvoyLog::Kind::finished:
            return {Line{{timeOf(record, kFinishedAt), level}}, Line{{say(kGained), gain}}};
    }
    return {};
}

Ref<Node> labelOf(const Line& line)
{
    std::vector<ColorLabel::Segment> segments;
    for (const Words& words : line.words)
        if (!words.text.empty()) segments.push_back({words.text, getLabelColorByType(words.color)});
    auto label = make<ColorLabel>(segments, 8);
    label->setAnchor({0, 0.5f});
    shrinkToWidth(*label, kView.width);
    return label;
}

Ref<Node> replayLink(uint64_t reportId)
{
    auto link = make<MenuItem>(make<UnderlineLabel>(text(kReplay), 10, getLabelColorByType(kCreamText)), nullptr, nullptr,
                               [reportId] { Convoy::CmdViewFightReport(reportId); });
    link->setAnchor({0, 0.5f});
    return make<CCMyNormalMenu>(link);
}

void btnEnemyList_Callback()
{
    Convoy::CmdAskEnemyList();
    PopUpManager::addPopUp(make<EnemyListLayer>());
}

}  // namespace

ConvoyLogPanel::ConvoyLogPanel() : Form(kPanel)
{
    box({{}, kPanel}, "bgPanel_A");
    put({8, 122}, createBMFontWith("忍界任务日志", "Fonts/contentFnt.fnt"))->setAnchor({0, 0.5f});
    button({kPanel.width - 33, 122}, text(kEnemies), btnEnemyList_Callback)->setScale(0.85f);
    view_ = put({6, 3}, make<ScrollView>(kView, nullptr, Scroll::vertical));
    keepFresh([this] { setLogDisplay(); });
    refreshOn(kConvoyLogChanged);
}

// The lines hang from one node, which is then lifted by their height.
void ConvoyLogPanel::setLogDisplay()
{
    view_->container()->removeAll();
    Node* lines = view_->container()->add(make<Node>());
    float height = 0;
    for (const ConvoyLog& record : g_Convoy.logQueue) {
        for (const Line& line : linesOf(record)) {
            const Node* label = lines->add(labelOf(line), {0, -height - kLineHeight / 2});
            if (line.endsInReplay) lines->add(replayLink(record.reportId), rightOf(label, 4));
            height += kLineHeight;
        }
    }
    lines->setPosition(0, height);
    view_->setContentSize({kView.width, std::max(height, kView.height)});
    view_->setOffset({0, 0});
    view_->restUnlessTapped();  // a finger on its way was meant for another report
}

}  // namespace zav
