#include "mainui/bulletins/ShowBubbleTips.h"

#include "Components/questions/SubmitTipWindow.h"
#include "core/Door.h"
#include "core/text/Util.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "engine/ui/ScrollView.h"
#include "map/tasks/TaskController.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace zav {

using namespace engine;

namespace {

constexpr ColorStyle kRewardText = 11;
constexpr float kSmall = 8;  // a font size
constexpr float kWidth = 227, kTextWidth = 200, kLeastText = 40, kTitleHeight = 32, kButtonsHeight = 41;
constexpr float kBottom = 47, kOwl = 30;  // below it, and above its upper edge

// --- what each kind says. Its texts are numbered in the order of the kinds, from 1131.

std::string titleOf(int kind)
{
    static const std::pair<std::vector<int>, const char*> titles[] = {
        {{8}, "排名变动"},
        {{15, 16, 17, 63, 64}, "家族简讯"},
        {{26}, "赠送鲜花"},
        {{33, 34}, "封魔成功"},
        {{30, 31, 32, 44, 45, 46, 47}, "任务护送"},
        {{35, 36, 37}, "忍村竞标"},
        {{39}, "忍村进击"},
        {{40, 41, 62}, "忍村制霸"},
        {{42}, "忍村福利"},
        {{43}, "战利分配"},
        {{99, 242, 243, 244}, "官方信息"},
    };
    for (const auto& [kinds, title] : titles)
        if (std::ranges::count(kinds, kind) > 0) return title;
    return "奖励发放";
}

struct Line {
    std::string words;
    ColorStyle color = kWhiteText;
    float fontSize = 10;
    bool isDivider = false;
};
const Line kDivider{.words = "", .isDivider = true};

std::string switchMoney(const std::string& decimal)
{
    uint64_t amount = 0;
    std::from_chars(decimal.data(), decimal.data() + decimal.size(), amount);
    return Util::monetarySimplification(amount);
}

Line escortRank(int rank)
{
    constexpr ColorStyle kColors[] = {kWhiteText, kGreenText, kBlueText, kPurpleText, kYellowText};
    return rank >= 0 && rank < int(std::size(kColors)) ? Line{text(1154 + rank), kColors[rank]} : Line{""};
}

std::vector<Line> linesOf(const bubbleInfo& bubble)
{
    const auto& [p1, p2, p3] = bubble.strings;
    switch (bubble.kind) {
        case 5:  // a place in a boss fight
            return {{text(1133)}, {text(1134, switchMoney(p1)) + text(1135, p2), kRewardText}};
        case 6:  // a prize
            return {{text(1136)}, {text(1137, p1), kYellowText}, {text(1138, p2), kRewardText}};
        case 7:  // the last blow
            return {{text(1139)}, {text(1141), kYellowText}, {text(1140, switchMoney(p1)), kRewardText}};
        case 8:  // beaten in the arena
            return {{text(1142)}, {p1, kRedText}, {text(1143)}, {text(1144, p2), kBlueText}};
        case 15:  // put out of a guild
            return {{text(1145)}, {p1, kBlueText}, {text(1146)}};
        case 16:  // taken into one
            return {{text(1147)}, {" " + p1 + " ", kBlueText}, {text(1148)}, {text(1149), kGreenText}};
        case 17:  // refused by one
            return {{text(1147)}, {p1, kBlueText}, {text(1148)}, {text(1150), kRedText}};
        case 26:  // flowers
            return {{text(1151, p1)}, {text(1152, p2), kRewardText}};
        case 30:  // an escort has arrived
            return {{text(1153)}, escortRank(toInterger(p1)), {text(1132)}, {text(1131, p2, p3), kGreenText}};
        case 31:  // was robbed
            return {{text(1159, p1)}, {text(1160)}, {text(1131, p2, p3), kRedText}};
        case 32:  // beat the robber off
            return {{text(1161, p1)}};
        case 33:  // a demon is sealed
            return {{text(1163)},
                    {text(1162, p1), kGreenText},
                    kDivider,
                    {text(1164), kWhiteText, kSmall},
                    {p2.empty() ? text(1165) : p2, kWhiteText, kSmall}};
        case 34:  // with the hero's help
            return {{text(1166), kGreenText}, kDivider, {text(1167), kWhiteText, kSmall}, {p1, kWhiteText, kSmall}};
        default:
            return {{p1}};
    }
}

struct Link {
    int caption;
    std::function<void(const std::function<void()>& confirm)> follow;  // once he is on his way, the notice is used up
};

std::optional<Link> linkOf(const bubbleInfo& bubble)
{
    switch (bubble.kind) {
        case 242:
        case 243:
            return Link{1168 + bubble.kind - 242, [page = bubble.kind - 241](const auto& confirm) {
                            openDoor(Door::activityPage, page);
                            confirm();
                        }};
        case 244:
            return Link{1170, [npc = uint32_t(toInterger(bubble.strings[1]))](const auto& confirm) {
                            TaskController::walkToNPC(npc, confirm);
                        }};
        case 62:
            return Link{1171, [](const auto&) { openDoor(Door::strongholdWar); }};
        default:
            return std::nullopt;
    }
}

}  // namespace

// It grows upwards with its text, as far as the screen goes.
ShowBubbleTips::ShowBubbleTips(const bubbleInfo& bubble, uint32_t bulletinId)
    : LiveWindow(0, Claims::ownRect), bulletinId(bulletinId)
{
    setSize({kWidth, addLines(bubble) + kTitleHeight});
    setPosition(director().center().x - kWidth / 2, kBottom);
    box({{}, size()}, "tipPanelBg")->setZ(-1);
    picture({28, size().height + 4}, "owl_2");
    put({kWidth / 2, size().height - 17}, createBMFontWith(titleOf(bubble.kind), "Fonts/contentFnt.fnt"));
    addButtons(bubble);
}

// Gives back where they end.
float ShowBubbleTips::addLines(const bubbleInfo& bubble)
{
    auto lines = make<Form>(Size{});
    float height = 0;
    for (const Line& line : linesOf(bubble)) {
        if (line.isDivider) {
            lines->picture({0, -height - 3}, "dividingLine2")->setScale(0.7f);
            height += 7;
        } else if (!line.words.empty()) {
            auto* shown =
                lines->label({0, -height}, line.words, {.color = line.color, .fontSize = line.fontSize, .anchor = {0.5f, 1}});
            if (shown->size().width > kTextWidth) shown->setStringSize({kTextWidth, 0});
            height += shown->size().height + 2;
        }
    }
    const float whole = std::max(height, kLeastText);
    const float room = std::min(whole, director().size().height - kBottom - kButtonsHeight - kTitleHeight - kOwl);
    auto* view = put({0, kButtonsHeight}, make<ScrollView>(Size{kWidth, room}, nullptr, Scroll::vertical));
    view->container()->add(lines, {kWidth / 2, (whole + height) / 2});
    view->setContentSize({kWidth, whole});
    view->scrollToTop();
    return kButtonsHeight + room;
}

void ShowBubbleTips::addButtons(const bubbleInfo& bubble)
{
    const Point middle{kWidth / 2, 22};
    auto* ok = put(middle, make<UIMyNormalButton3>(text(kOkCaption), ButtonStyle::strong, [this] { confirm(); }));
    const std::optional<Link> link = linkOf(bubble);
    if (!link) return;

    auto* go = put(middle, make<UIMyNormalButton3>(text(link->caption), ButtonStyle::strong, [this, link] {
                       link->follow([tip = Weak<ShowBubbleTips>(this)] {
                           if (tip) tip->confirm();
                       });
                   }));
    go->setPosition(middle.x - 10 - go->size().width / 2, middle.y);
    ok->setPosition(middle.x + 10 + ok->size().width / 2, middle.y);
}

void ShowBubbleTips::confirm()
{
    post(kTipSubmitted, *this);
    PopUpManager::removePopUp(this);
}

}  // namespace zav
