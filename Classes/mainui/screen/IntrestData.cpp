#include "mainui/screen/IntrestData.h"

#include "Net/PacketIo.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"

#include <algorithm>

namespace zav {

using namespace engine;

IntrestData g_IntrestData;

void IntrestData::SendIntrestActivety(eInterstType type, uint8_t index) { request(46).u8(uint8_t(type)).u8(index).send(); }

void IntrestData::GetIntrestActivetyNotify(NetPacket* packet)
{
    PacketReader in(*packet);
    decltype(groups_) groups;
    for (int left = in.u8(); left > 0; --left) {
        const auto type = eInterstType(in.u8());
        groups.emplace(type, in.list(in.u8(), [&] { return InterstChildInfo{.index = in.u8(), .state = in.u8()}; }));
    }
    groups_ = std::move(groups);
    post(kIntrestChanged);
}

uint8_t IntrestData::getIntrestChildSize(eInterstType type) const
{
    if (isListed(type)) return uint8_t(groups_.at(type).size());
    log("IntrestData::getIntrestChildSize   type 参数有误");
    return 0;
}

uint8_t IntrestData::getIntrestStateByIndex(eInterstType type, uint8_t index) const
{
    if (!isListed(type) || groups_.at(type).empty()) {
        log("IntrestData::getIntrestInfo   type 参数有误");
        return InterstChildInfo::kUnknown;
    }
    const auto& entries = groups_.at(type);
    const auto entry = std::ranges::find(entries, index, &InterstChildInfo::index);
    if (entry != entries.end()) return entry->state;
    log("IntrestData::getIntrestInfo  index 参数有误");
    return InterstChildInfo::kUnknown;
}

std::vector<uint8_t> IntrestData::newEntries(eInterstType type) const
{
    std::vector<uint8_t> indexes;
    if (!isListed(type)) return indexes;
    for (const InterstChildInfo& entry : groups_.at(type))
        if (entry.state == InterstChildInfo::kNew) indexes.push_back(entry.index);
    return indexes;
}

}  // namespace zav
