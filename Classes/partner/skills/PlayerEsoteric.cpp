#include "partner/skills/PlayerEsoteric.h"

#include "Components/questions/toastResult.h"
#include "Net/PacketIo.h"
#include "core/text/commonTexts.h"
#include "engine/base/Notifications.h"

namespace zav {

namespace {
enum : uint16_t { kRaise = 105, kAllArts, kNewArts };
constexpr ResultToast kToasts[] = {{kRaise, 1542, kLacksInsight}, {kRaise, 1852, kLevelIsTooLow}};
}  // namespace

const EsoTemplate* EsotericData::nextLevel() const
{
    const EsotitleTemplate* art = config();
    const EsoTemplate* now = art ? art->GetEsoTpl(level) : nullptr;
    if (!now || now->nexteso == EsoTemplate::kHighest) return nullptr;
    return art->levels.find(uint8_t(now->nexteso), "找不到密传配置id=%d");
}

const EsotericData* PlayerEsoteric::GetEsoData(uint8_t id) const
{
    const auto at = arts_.find(id);
    return at == arts_.end() ? nullptr : &at->second;
}

std::vector<EsotericData> PlayerEsoteric::GetSortedEsoList() const
{
    std::map<std::pair<uint8_t, uint8_t>, EsotericData> byPlace;  // of two in one place the higher id stays
    for (const auto& [id, art] : arts_)
        if (const EsotitleTemplate* config = art.config()) byPlace[{config->pagenum, config->pageorder}] = art;
    std::vector<EsotericData> sorted;
    for (const auto& [place, art] : byPlace) sorted.push_back(art);
    return sorted;
}

void PlayerEsoteric::CmdEsotericLvlup(uint8_t id) { request(kRaise).u8(id).sendSteadily(); }

void PlayerEsoteric::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case kRaise:
            return OnEsoLvlupRet(in);
        case kAllArts:
            return void(storeArts(in));
        case kNewArts:
            return OnAddEsoDatas(in);
    }
}

void PlayerEsoteric::OnEsoLvlupRet(PacketReader& in)
{
    if (toastResult(kToasts, kRaise, in.result())) return;
    const uint8_t id = in.u8();
    in.u32();  // of no use here
    const uint8_t level = in.u8();
    if (!arts_.contains(id)) return;
    arts_[id].level = level;
    engine::post(kEsotericRaised, id);
}

void PlayerEsoteric::OnAddEsoDatas(PacketReader& in)
{
    const std::vector<EsotericData> added = storeArts(in);
    if (!added.empty() && arts_.size() != added.size()) newArt_ = added.back().id;
}

// Those that the message does not name stay.
std::vector<EsotericData> PlayerEsoteric::storeArts(PacketReader& in)
{
    auto arts = in.list(in.u8(), [&] { return EsotericData{.id = in.u8(), .level = in.u8()}; });
    for (const EsotericData& art : arts) arts_[art.id] = art;
    return arts;
}

}  // namespace zav
