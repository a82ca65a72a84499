#include "mainui/bulletins/composeBulletin.h"

#include "Components/texts/TimeAndMoney.h"
#include "activity/activity.h"
#include "core/Feature.h"
#include "core/config/ConfigData.h"
#include "core/config/MapModelLocator.h"
#include "core/text/commonTexts.h"
#include "core/ui/UiHelpers.h"
#include "engine/base/Log.h"
#include "guild/guild.h"
#include "mainui/chat/MainUiData.h"
#include "partner/skills/UniSkillTemplateMgr.h"
#include "sidegame/sidegame.h"

#include <algorithm>
#include <map>
#include <optional>

namespace zav {

namespace {

using Values = std::vector<std::string>;
using Outlet = ComposedBulletin::Outlet;

constexpr int kFirstEscortRank = 1154, kFirstOffice = 2499, kAttack = 2502, kNobody = 2503, kHeld = 2504, kTaken = 2505,
              kDefence = 2506, kVictory = 2507, kWon = 12190;
constexpr uint32_t kFirstLogMode = 4, kLastLogMode = 6;                      // as `displaymode`
constexpr uint32_t kRebirthNews = 69;                                        // a type
constexpr int kPlainNotice = 99, kFirstLinkKind = 242, kLastLinkKind = 244;  // kinds of bubble without a template

// --- what a value becomes. None: its placeholder stays.

using Words = std::optional<std::string>;
using Fill = Words (*)(const std::string& value);

uint32_t idOf(const std::string& value) { return uint32_t(toInterger(value)); }

template <class Row>
std::string nameOf(const Row* row)
{
    return row ? row->name : "";
}

std::string rewardName(RewardType type, const std::string& id)
{
    return rewardLook({.type = uint8_t(type), .value = idOf(id), .count = 1}).value_or(RewardLook()).name;
}

// Of so many texts in a row, the one with this number.
std::string oneOf(int firstText, uint32_t count, const std::string& number)
{
    return idOf(number) < count ? text(firstText + int(idOf(number))) : "";
}

std::string zeroOrOne(const std::string& value, int zero, int one)
{
    return value == "0" ? text(zero) : value == "1" ? text(one) : "";
}

Words keep(const std::string&) { return std::nullopt; }
Words plain(const std::string& value) { return value; }
Words npc(const std::string& id) { return nameOf(MapModelLocator::GetNpcCfgByID(idOf(id))); }
Words item(const std::string& id) { return rewardName(RewardType::item, id); }
Words mark(const std::string& id) { return rewardName(RewardType::mark, id); }
Words partner(const std::string& id) { return nameOf(ConfigData::GetPartnerTpl(idOf(id))); }
Words uniqueSkill(const std::string& id) { return nameOf(g_UniSkillTemplateMgr.GetUniSkillTpl(uint8_t(idOf(id)))); }
Words beast(const std::string& id) { return beastName(uint8_t(idOf(id))); }
Words achievement(const std::string& id) { return achievementName(idOf(id)); }
Words hold(const std::string& id) { return getHoldName(idOf(id)); }
Words escortRank(const std::string& rank) { return oneOf(kFirstEscortRank, 5, rank); }
Words fateOfHold(const std::string& value) { return text(value == "0" ? kHeld : kTaken); }
Words ownSide(const std::string& value) { return text(value == "0" ? kAttack : kDefence); }
Words calledSide(const std::string& value) { return zeroOrOne(value, kDefence, kAttack); }
Words outcome(const std::string& value) { return text(value == "1" ? kVictory : kFailure); }
Words age(const std::string& seconds) { return GetTimeShow(idOf(seconds), false); }
Words office(const std::string& number) { return oneOf(kFirstOffice, 3, number); }
Words loggedSide(const std::string& value) { return zeroOrOne(value, kAttack, kDefence); }
Words loggedOutcome(const std::string& value) { return zeroOrOne(value, kFailure, kWon); }
Words opponent(const std::string& name) { return name.empty() ? text(kNobody) : name; }

Words rebirthGroup(const std::string& id)
{
    const auto* group = MapModelLocator::getRebornGroupInfoByGroup(idOf(id));
    return group ? Words(group->groupname) : std::nullopt;
}

// --- the rule of each type

struct Rule {
    std::vector<uint32_t> types;
    std::vector<Fill> first;  // for "[v1]", "[v2]" ...
    Fill rest = keep;
    bool isColoured = false;  // in the chat, which colours what stands in brackets
    size_t onlyValue = 0;     // every placeholder takes this one, counted from 1; 0: each its own
};

const Rule& findRule(const std::vector<Rule>& rules, uint32_t type)
{
    return *std::ranges::find_if(
        rules, [type](const Rule& rule) { return rule.types.empty() || std::ranges::count(rule.types, type) > 0; });
}

const Rule& bulletinRule(uint32_t type)
{
    static const std::vector<Rule> rules{
        {{1, 2, 4}, {}, npc, true, 1},
        {{3}, {npc, plain}, keep, true},
        {{5, 6, 7, 8, 15, 16, 17, 26, 30, 31, 32, 33, 34}, {}},  // the owl has words of its own for them
        {{10}, {plain, item}, keep, true},
        {{11}, {plain, mark}, keep, true},
        {{12}, {plain, uniqueSkill}, keep, true},
        {{13}, {plain, beast}, keep, true},
        {{35, 36, 39}, {hold}, plain},
        {{37}, {plain}, hold},
        {{40}, {hold, fateOfHold, plain}},
        {{41}, {ownSide, hold, outcome}},
        {{42}, {}, item},
        {{43}, {plain, item}},
        {{44, 46}, {plain, escortRank}, plain},
        {{45, 47, 63, 64}, {}, plain},
        {{48}, {plain}, partner},
        {{49, 50, 51, 52}, {npc}, plain},
        {{54}, {plain}, item},
        {{57, 58}, {hold, plain, plain, hold}, plain},
        {{61}, {plain, hold}, plain},
        {{62}, {hold}, calledSide},
        {{65}, {plain, achievement}, plain},
        {{68}, {}, item, false, 2},
        {{69}, {plain, rebirthGroup}, plain},
        {{}, {}, plain, true},  // all others
    };
    return findRule(rules, type);
}

const Rule& guildLogRule(uint32_t type)
{
    static const std::vector<Rule> rules{
        {{19}, {age, plain, plain}},
        {{20, 21, 42}, {age, plain}},
        {{22, 23}, {age, plain, office}},
        {{43}, {age, loggedSide, hold, loggedOutcome, opponent, plain, plain}},
        {{}, {}},  // all others
    };
    return findRule(rules, type);
}

// --- filling

std::string valueAt(const Values& values, size_t number) { return number <= values.size() ? values[number - 1] : ""; }

std::string placeFor(size_t number) { return formatText("[v%d]", number); }

// The chat colours what stands in brackets. Those of a value, as in a player's name, become wide ones, which mean nothing.
std::string plainForChat(const std::string& words)
{
    std::string safe;
    for (const char c : words) safe += c == '[' ? "［" : c == ']' ? "］" : std::string(1, c);
    return safe;
}

std::string bracketed(const std::string& words) { return words.empty() ? "" : "[" + plainForChat(words) + "]"; }

// In one pass. Of a placeholder that stands twice, only the first is filled.
std::string fill(const std::string& content, const Rule& rule, const Values& values, bool isForChat)
{
    struct Piece {
        size_t length;
        std::string words;
    };
    std::map<size_t, Piece> pieces;  // by their place in the template
    const auto shown = [&](const std::string& words) {
        if (!isForChat) return words;
        return rule.isColoured ? bracketed(words) : plainForChat(words);
    };
    for (size_t number = 1; number <= values.size(); ++number) {
        const std::string placeholder = placeFor(number);
        const size_t at = content.find(placeholder);
        if (at == content.npos) continue;
        const Fill become = number <= rule.first.size() ? rule.first[number - 1] : rule.rest;
        if (const Words words = become(valueAt(values, rule.onlyValue ? rule.onlyValue : number)))
            pieces[at] = {placeholder.size(), shown(*words)};
    }

    std::string filled;
    size_t from = 0;
    for (const auto& [at, piece] : pieces) {
        filled += content.substr(from, at - from) + piece.words;
        from = at + piece.length;
    }
    return filled + content.substr(from);
}

// A value counts only where the template has a place for it.
bubbleInfo bubbleOf(const ConfigMessage& message, const std::string& filled, const Values& values)
{
    const auto placed = [&](size_t number) {
        return message.content.find(placeFor(number)) == std::string::npos ? "" : valueAt(values, number);
    };
    const int type = int(message.type);
    const std::string first = placed(1), second = placed(2);
    switch (type) {
        case 15:
        case 16:
        case 17:
            return {type, {first}};
        case 5:
        case 7:
        case 8:
        case 26:
        case 33:
        case 34:
            return {type, {first, second}};
        case 6:
            return {type, {first, *item(second)}};
        case 30:
        case 31:
        case 32:
            return {type, {first, second, placed(3)}};
        case 62:
            return {type, {filled, first}};
        default:
            return {type, {filled}};
    }
}

Outlet outletOf(uint32_t number) { return number <= uint32_t(Outlet::owl) ? Outlet(number) : Outlet::none; }

ComposedBulletin withoutTemplate(const BulletDelInfo& bulletin, bool isLink)
{
    if (bulletin.params.empty()) return {};
    const Outlet outlet = outletOf(bulletin.route);
    const std::string& words = bulletin.params.front();
    return {
        .outlet = outlet,
        .text = outlet == Outlet::chat ? bracketed(words) : words,
        .bubble = isLink ? bubbleInfo{bulletin.kind, {words, valueAt(bulletin.params, 2)}} : bubbleInfo{kPlainNotice, {words}}};
}

}  // namespace

ComposedBulletin CombinationOfStrings(const BulletDelInfo& bulletin)
{
    const bool isLink = bulletin.kind >= kFirstLinkKind && bulletin.kind <= kLastLinkKind;
    if (isLink || bulletin.messageId == 0) return withoutTemplate(bulletin, isLink);

    const ConfigMessage* message = ConfigData::GetMessageById(uint8_t(bulletin.messageId));
    if (!message) return {};
    const Outlet outlet = outletOf(message->displaymode);
    const std::string filled = fill(message->content, bulletinRule(message->type), bulletin.params, outlet == Outlet::chat);
    if (message->type == kRebirthNews) engine::log("%s", filled.c_str());
    return {outlet, filled, ComposedBulletin::Goal(message->goal), bubbleOf(*message, filled, bulletin.params)};
}

std::string CombinationOfStringsByFamily(int messageId, const Values& values)
{
    const ConfigMessage* message = ConfigData::GetMessageById(uint8_t(messageId));
    if (!message || message->displaymode < kFirstLogMode || message->displaymode > kLastLogMode) return "";
    return fill(message->content, guildLogRule(message->type), values, false);
}

}  // namespace zav
