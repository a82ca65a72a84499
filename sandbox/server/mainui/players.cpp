#include "sandbox/server/mainui/players.h"

#include "sandbox/server/Service.h"
#include "sandbox/server/items/items.h"

#include <algorithm>

namespace zav::sandbox {

namespace {

constexpr uint8_t kCompanionsFrom = 30;  // the level at which a player has two more partners
constexpr int kUnusedValues = 7;

XmlRow templateOf(uint32_t id) { return rowWith(worldTable("partner").child(1), "id", id); }

void writePartner(Request& out, uint32_t id, unsigned level, bool isWellOff)
{
    const uint32_t job = templateOf(id)["class"], weapon = firstWeaponOf(id);
    const std::array<uint32_t, 6> best{weapon, 2202, 2302, 2401, 2502, 2602}, plain{weapon, 2201, 2301, 0, 0, 2601};
    out.u32(id).u8(level);
    for (unsigned slot = 0; uint32_t item : isWellOff ? best : plain) {
        out.u32(item);
        if (item == 0) continue;
        out.u8(level / 2 - slot++);
        for (int i = 0; i < kUnusedValues; ++i) out.u32(0);
    }
    out.u32(level * 9 + job * 7).u32(level * 7 + job * 11).u32(level * 8 + job * 3).u32(level * 120 + job * 45);
}

template <class Fits>
const SamplePlayer* findPlayer(Fits fits)
{
    if (const auto found = std::ranges::find_if(kSamplePlayers, fits); found != kSamplePlayers.end()) return &*found;
    const auto found = std::ranges::find_if(kGuildPlayers, fits);
    return found == kGuildPlayers.end() ? nullptr : &*found;
}

}  // namespace

const SamplePlayer* samplePlayer(uint64_t id)
{
    return findPlayer([=](const SamplePlayer& one) { return one.id == id; });
}

const SamplePlayer* samplePlayer(std::string_view name)
{
    return findPlayer([=](const SamplePlayer& one) { return name == one.name; });
}

void writeEquipment(Request& out, const SamplePlayer& player)
{
    const bool hasCompanions = player.level >= kCompanionsFrom;
    out.u8(hasCompanions ? 3 : 1).u32(templateOf(player.templateId)["activeskill"]);
    writePartner(out, player.templateId, player.level, hasCompanions);
    if (!hasCompanions) return;
    writePartner(out, 11, player.level - 4u, false);
    writePartner(out, 15, player.level - 2u, true);
}

}  // namespace zav::sandbox
