#include "fight/result/FCapacityController.h"

#include "core/ui/PopUpManager.h"
#include "engine/base/Log.h"
#include "fight/result/FightingCapacityLayer.h"

namespace zav {

using namespace engine;

namespace {
constexpr size_t kSystems = 7;
}

SystemElement SystemElement::read(const XmlRow& row)
{
    return {.id = row["id"],
            .name = row["name"],
            .opendes = row["opendes"],
            .closedes = row["closedes"],
            .callpic = row["callpic"]};
}

SystemLevel SystemLevel::read(const XmlRow& row)
{
    return {.minnum = row["minnum"], .maxnum = row["maxnum"], .scorerank = row["scorerank"]};
}

FCapacityController* FCapacityController::getInstance()
{
    static FCapacityController only;
    return &only;
}

bool FCapacityController::loadingWeakSystemConfig()
{
    return readTable("Config/weaksystem.dat", [this](XmlRow root) {
        if (!root.child("clientdisplays") || !root.child("scores")) log("root == null");
        elements_.read(root.child("clientdisplays"), Repeated::keepsLast, &SystemElement::id);
        levels_.read(root.child("scores"));
    });
}

void FCapacityController::sendProtocol()
{
    log("FCapacityController::sendProtocol");
    request(kAnalysis).look();
}

void FCapacityController::protocolHandler(NetPacket* packet)
{
    log("FCapacityController::protocolHandler");
    PacketReader in(*packet);
    const uint32_t capacity = in.u32();
    systems_ = in.list(in.u8(), [&] { return WeakSystem::read(in); });
    capacity_ = capacity;
    if (systems_.size() < kSystems) systems_.push_back({.systemId = uint8_t(systems_.size())});
    if (isWished(kAnalysis) && !FightingCapacityLayer::live()) PopUpManager::addPopUp(make<FightingCapacityLayer>(), true);
}

void FCapacityController::clear()
{
    capacity_ = 0;
    systems_.clear();
}

std::string FCapacityController::rankOf(unsigned marks) const
{
    for (const SystemLevel& level : levels_)
        if (int(marks / 100) >= level.minnum && int(marks / 100) < level.maxnum) return level.scorerank;
    return "";
}

}  // namespace zav
