#include "sidegame/escort/ConvoyLog.h"

#include "Net/PacketIo.h"
#include "engine/base/Log.h"

namespace zav {

static ConvoyLog ReadLogDataFromPacket(PacketReader& in, ConvoyLog::Kind kind)
{
    using Kind = ConvoyLog::Kind;
    ConvoyLog record{.kind = kind, .time = int64_t(in.u64())};
    if (kind != Kind::started && kind != Kind::finished) {
        record.name = in.text();
        record.guildName = in.text();
    }
    if (kind == Kind::defended || kind == Kind::wasRobbed)
        record.reportId = in.u64();
    else
        record.taskLevel = in.u8();
    if (kind == Kind::wasRobbed || kind == Kind::robbed || kind == Kind::finished) record.rewards = readTypedRewards(in);
    return record;
}

ConvoyLogList ConvoyLogList::read(PacketReader& in)
{
    ConvoyLogList list;
    for (int left = in.u8(); left > 0 && list.isWhole; --left) {
        const auto kind = ConvoyLog::Kind(in.u8());
        list.isWhole = kind <= ConvoyLog::Kind::finished;
        if (list.isWhole)
            list.records.push_back(ReadLogDataFromPacket(in, kind));
        else
            engine::log("The escort log ends at a record of the unknown kind %d", int(kind));
    }
    if (!list.isWhole) in.end();
    return list;
}

ConvoyRewards readTypedRewards(PacketReader& in)
{
    const auto amount = [&] {
        in.u8();
        return in.u32();
    };
    return {amount(), amount()};
}

}  // namespace zav
