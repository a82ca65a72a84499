#include "sidegame/escorthelp/helpConvoy.h"

#include "Net/PacketIo.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Notifications.h"
#include "sidegame/escorthelp/ConvoyTaskListLayer.h"

#include <algorithm>

namespace zav {

using engine::post;

helpConvoy g_helpConvoy;

HelpedConvoy HelpedConvoy::read(PacketReader& in)
{
    return {.ownerId = in.u64(),
            .ownerName = in.text(),
            .taskLevel = in.u8(),
            .helping = in.flag(),
            .rewards = {in.u32(), in.u32()},
            .robbedMax = in.u8(),
            .robbedCount = in.u8(),
            .helpLeft = in.u8(),
            .remainTime = Deadline::in(in.u32()),
            .robberNames = in.list(in.u8(), [&] { return in.text(); })};
}

std::vector<convoyHelpRequest> helpConvoy::requests() const
{
    std::vector<convoyHelpRequest> all;
    for (const auto& [id, asked] : requests_) all.push_back(asked);
    std::ranges::stable_sort(all, {}, &convoyHelpRequest::extraId);
    return all;
}

void helpConvoy::CmdHelpConvoyAskReqList() { request(kRequests).look(); }
void helpConvoy::CmdHelpConvoyRequest(uint8_t taskLevel) { request(kRequest).u8(taskLevel).sendOnce(); }
void helpConvoy::CmdHelpConvoyResponse(uint64_t ownerId) { request(kResponse).u64(ownerId).sendOnce(); }
void helpConvoy::CmdHelpConvoyAskData() { request(kHelped).send(); }

void helpConvoy::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (Code(packet->opcode())) {
        case kRequests:
            return OnRequests(in);
        case kRequest:
            return OnRequest(in);
        case kResponse:
            return OnResponse(in);
        case kAdded:
            return OnAdded(in);
        case kRemoved:
            if (in.result() == 0) removeRequest(in.u64());
            return;
        case kHelped:
            return OnHelped(in);
        case kRobberCame:
            return OnRobberCame(in);
        case kTimeChanged:
            return OnTimeChanged(in);
    }
}

// --- the requests

void helpConvoy::OnRequests(PacketReader& in)
{
    const auto all = in.list(in.u32(), [&] {
        return convoyHelpRequest{
            .playerId = in.u64(), .level = in.u8(), .name = in.text(), .taskLevel = in.u8(), .extraId = in.u64()};
    });
    requests_.clear();
    for (const convoyHelpRequest& asked : all) requests_.try_emplace(asked.playerId, asked);
    post(kHelpRequestsChanged);
    if (isWished(kRequests)) ConvoyTaskListLayer::openOnce();
}

void helpConvoy::OnRequest(PacketReader& in)
{
    if (in.result() != 0) return;
    const convoyHelpRequest own{
        .playerId = heroId(), .level = uint8_t(hero().level), .name = hero().name, .taskLevel = in.u8(), .extraId = in.u64()};
    requests_[own.playerId] = own;
    post(kHelpRequestsChanged);
    post(kConvoyHelpRequested, int(own.taskLevel));
}

void helpConvoy::OnAdded(PacketReader& in)
{
    if (in.result() != 0) return;
    convoyHelpRequest added{.playerId = in.u64(), .name = in.text(), .taskLevel = in.u8(), .extraId = in.u64()};
    added.level = in.u8();  // comes last in here
    requests_.try_emplace(added.playerId, added);
    post(kHelpRequestsChanged);
}

void helpConvoy::removeRequest(uint64_t playerId)
{
    requests_.erase(playerId);
    post(kHelpRequestsChanged);
}

// --- the escort that he helps

void helpConvoy::OnResponse(PacketReader& in)
{
    if (in.result() != 0) return;
    OnHelped(in);
    removeRequest(helped_.ownerId);
}

void helpConvoy::OnHelped(PacketReader& in)
{
    helped_ = HelpedConvoy::read(in);
    post(kHelpedConvoyChanged);
}

void helpConvoy::OnRobberCame(PacketReader& in)
{
    const uint64_t ownerId = in.u64();
    in.u64();
    const std::string robber = in.text();
    const ConvoyRewards left{in.u32(), in.u32()};
    if (ownerId != helped_.ownerId) return;
    helped_.robberNames.push_back(robber);
    helped_.robbedCount = uint8_t(helped_.robberNames.size());
    helped_.rewards = left;
    post(kHelpedConvoyChanged);
}

void helpConvoy::OnTimeChanged(PacketReader& in)
{
    const uint64_t ownerId = in.u64();
    const uint32_t seconds = in.u32();
    if (ownerId != helped_.ownerId) return;
    helped_.remainTime = Deadline::in(seconds);
    post(kHelpedConvoyChanged);
}

}  // namespace zav
