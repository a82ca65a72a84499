// The chat. Sample players answer the hero, and a line that is a command is obeyed.
#include "sandbox/server/Service.h"
#include "sandbox/server/mainui/mainui.h"

#include <utility>

namespace zav::sandbox {

namespace {

// Carries world, whisper and guild lines and plays the other side of the talk. say reads a line,
// speak picks the channel, and the function for that channel sends the hero's words followed by a
// ready-made answer. Guild lines are stored and can be asked for again, while the other channels
// keep no history. Code elsewhere can speak through sayInWorld, sayInGuild and whisper.
enum Channel : uint8_t { kCommand = 1, kWorld = 3, kWhisper = 5, kGuild = 7 };
enum Result : uint16_t { kDone, kFailed, kNotOnline = 14, kRepeated = 1004 };
constexpr size_t kKeptLines = 50;

constexpr const char* kAnswers[] = {"说得好！我也是这么想的。", "刚从竹林回来，今天的副本可真不轻松。", "哈哈，回头竞技场见！",
                                    "等我修行完这一轮就来。"};

struct GuildLine {
    std::string sender, text;
    SAVED(sender, text)
};

struct GuildChat {
    static constexpr const char* key = "guild chat";
    std::vector<GuildLine> lines = {{kGuildTalker, "今天的祈福都做了吗？"}, {kWorldTalker, "做完了，晚上一起去打首领吧。"}};
    SAVED(lines)
};

struct Talk {
    std::string lastWorldLine;
    size_t answers = 0;
};

// Goes through the four answers in turn and starts over: the fifth call gives the first again. The
// channels share one counter, so a whisper continues where the world chat stopped.
const char* nextAnswer(Visit& visit) { return kAnswers[visit.passing<Talk>().answers++ % std::size(kAnswers)]; }

// Returns the message still open, because a whisper also needs the receiver's name at its end.
Request& tell(Visit& visit, Channel channel, const std::string& sender, const std::string& text)
{
    Request& out = visit.send(1002);
    out.u8(channel).text(text).u8(0).text(sender);
    return out;
}

Result speakInWorld(Visit& visit, const std::string& text)
{
    // A line with '@' that is no known command is not refused but said aloud like the rest.
    if (text.starts_with('@') && visit.obey(text.substr(1))) return kDone;
    // Stores the new line and compares the one before, so A, B, A passes and A, A does not. An
    // empty first line counts as repeated, since lastWorldLine starts empty.
    if (std::exchange(visit.passing<Talk>().lastWorldLine, text) == text) return kRepeated;
    sayInWorld(visit, visit.role().name, text);
    sayInWorld(visit, kWorldTalker, nextAnswer(visit));
    return kDone;
}

Result speakTo(Visit& visit, const std::string& target, const std::string& text)
{
    // The one name that is refused. Whoever else is addressed answers, under the name the hero
    // typed.
    if (target == kAbsentPlayer) return kNotOnline;
    tell(visit, kWhisper, visit.role().name, text).text(target);
    whisper(visit, target, nextAnswer(visit));
    return kDone;
}

Result speakInGuild(Visit& visit, const std::string& text)
{
    if (visit.role().guildId == 0) return kFailed;
    sayInGuild(visit, visit.role().name, text);
    sayInGuild(visit, kGuildTalker, nextAnswer(visit));
    return kDone;
}

Result speak(Visit& visit, uint8_t channel, const std::string& target, const std::string& text)
{
    switch (channel) {
        case kCommand:
            return visit.obey(text) ? kDone : kFailed;
        case kWorld:
            return speakInWorld(visit, text);
        case kWhisper:
            return speakTo(visit, target, text);
        case kGuild:
            return speakInGuild(visit, text);
        default:
            return kFailed;
    }
}

void say(PacketReader& in, Visit& visit)
{
    const uint8_t channel = in.u8();
    // The packet holds a target for whispers alone. Reading one on another channel would swallow
    // the text.
    const std::string target = channel == kWhisper ? in.text() : "";
    const std::string text = in.text();
    // Opened before speak runs, so the reply stands ahead of the chat lines that speak sends. The
    // result is filled in afterwards.
    Request& reply = visit.send(1001);
    reply.u16(speak(visit, channel, target, text));
}

void tellHistory(PacketReader& in, Visit& visit)
{
    if (in.u8() != kGuild || visit.role().guildId == 0) return visit.refuse(1005, kFailed);
    const auto& lines = visit.kept<GuildChat>().lines;
    visit.send(1005).u16(kDone).u8(kGuild).u8(lines.size()).list(lines, [](Request& out, const GuildLine& line) {
        out.text(line.text).u8(0).text(line.sender).text("");
    });
}

}  // namespace

void sayInWorld(Visit& visit, const std::string& sender, const std::string& text) { tell(visit, kWorld, sender, text); }

void sayInGuild(Visit& visit, const std::string& sender, const std::string& text)
{
    auto& lines = visit.kept<GuildChat>().lines;
    // Makes room before adding, so the history stays at 50 lines and its length fits the 8 bits in
    // tellHistory.
    if (lines.size() >= kKeptLines) lines.erase(lines.begin());
    lines.push_back({sender, text});
    tell(visit, kGuild, sender, text);
}

void whisper(Visit& visit, const std::string& sender, const std::string& text)
{
    tell(visit, kWhisper, sender, text).text(visit.role().name);
}

const Service& chatService()
{
    static const Service service{
        .handlers = {{1001, say}, {1005, tellHistory}},
        .entering = [](Visit& visit) { sayInWorld(visit, kAbsentPlayer, "有人一起去闯竹林吗？"); },
    };
    return service;
}

}  // namespace zav::sandbox
