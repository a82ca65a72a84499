#include "partner/formation/MyPhalanxs.h"

#include "Components/questions/toastResult.h"
#include "Net/messages/CopyMessages.h"
#include "core/text/commonTexts.h"
#include "engine/Host.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "partner/formation/PhalanxTemplateMgr.h"
#include "partner/formation/UIPhalanxOpenTip.h"
#include "partner/team/PlayerPartnerSystem.h"

namespace zav {

using engine::post;

MyPhalanxs g_MyPhalanxs;

namespace {
using enum MyPhalanxs::Code;
constexpr int kFull = 2273, kHeroStays = 2274, kCellClosed = 2275;
constexpr ResultToast kToasts[] = {
    {moveHero, 1515, kCellClosed},  {putHero, 1516, kFull},          {putHero, 1518, kHeroStays},
    {removeHero, 1518, kHeroStays}, {levelUp, 1519, kLevelIsTooLow}, {levelUp, 1520, kLacksInsight},
};
}  // namespace

// --- one formation

PlayerPartner* Phalanx::Cell::partner() const { return open ? g_PartnerSystem.getPartner(partnerId) : nullptr; }

int Phalanx::getHeroPos(uint32_t partnerId) const
{
    const auto cell = std::ranges::find(cells, partnerId, &Cell::partnerId);
    return cell == cells.end() ? -1 : int(cell - cells.begin());
}

std::vector<PlayerPartner*> Phalanx::GetHeros() const
{
    std::vector<PlayerPartner*> heroes;
    for (const Cell& cell : cells)
        if (PlayerPartner* partner = cell.partner()) heroes.push_back(partner);
    return heroes;
}

std::vector<uint8_t> Phalanx::openCells() const
{
    std::vector<uint8_t> open;
    for (uint8_t cell = 0; cell < kCells; ++cell)
        if (cells[cell].open) open.push_back(cell);
    return open;
}

int Phalanx::GetWholeFirstAttackValue() const
{
    const PhalanxClass* row = g_PhalanxTpl.GetPhalanxClass(id, level);
    int value = row ? row->initiative : 0;
    for (const PlayerPartner* hero : GetHeros()) value += hero->properties[PlayerPartner::initiative];
    return value;
}

// --- all of them

MyPhalanxs::MyPhalanxs()
{
    engine::observe<uint32_t>(this, kPartnerLeft, [this](auto partnerId) {
        for (auto& [id, phalanx] : phalanxs_)
            for (Phalanx::Cell& cell : phalanx.cells)
                if (cell.partnerId == partnerId) cell.partnerId = 0;
    });
}

Phalanx* MyPhalanxs::getPhalanx(uint8_t id)
{
    const auto at = phalanxs_.find(id);
    return at == phalanxs_.end() ? nullptr : &at->second;
}

Phalanx& MyPhalanxs::addPhalanx(uint8_t id)
{
    const auto [at, isNew] = phalanxs_.try_emplace(id, Phalanx{.id = id});
    if (isNew) defaultId_ = id;
    return at->second;
}

bool MyPhalanxs::setDefaultPhalanx(uint8_t id)
{
    const bool exists = getPhalanx(id) != nullptr;
    if (exists) defaultId_ = id;
    return exists;
}

int MyPhalanxs::getHeroNumOnPhalanx(uint8_t id)
{
    const Phalanx* phalanx = getPhalanx(id);
    const auto isTaken = [](const Phalanx::Cell& cell) { return g_PartnerSystem.getPartner(cell.partnerId) != nullptr; };
    return phalanx ? int(std::ranges::count_if(phalanx->cells, isTaken)) : -1;
}

std::vector<uint8_t> MyPhalanxs::getFreePos(uint8_t id)
{
    const Phalanx* phalanx = getPhalanx(id);
    return phalanx ? phalanx->openCells() : std::vector<uint8_t>();
}

int MyPhalanxs::getFreePos() { return int(getFreePos(PhalanxTemplateMgr::kOnlyPhalanx).size()); }

bool MyPhalanxs::removePhalanxHero(uint8_t id, uint8_t cell)
{
    const Phalanx* phalanx = getPhalanx(id);
    if (!phalanx || cell == 0 || cell >= Phalanx::kCells || !phalanx->cells[cell].open) return false;
    place(id, cell, 0);
    return true;
}

bool MyPhalanxs::upgradePhalanx(uint8_t id)
{
    Phalanx* phalanx = getPhalanx(id);
    if (!phalanx || id != PhalanxTemplateMgr::kOnlyPhalanx) return false;
    ++phalanx->level;
    return true;
}

void MyPhalanxs::ClearDatas()
{
    phalanxs_.clear();
    defaultId_ = 0;
}

// --- requests

void MyPhalanxs::CmdPutHero(uint32_t partnerId, int cell)
{
    if (getDefaultPhalanx()) request(putHero).u8(defaultId_).u32(partnerId).u8(cell).send();
}

void MyPhalanxs::CmdMoveHero(uint32_t partnerId, int cell)
{
    const Phalanx* phalanx = getDefaultPhalanx();
    const int from = phalanx ? phalanx->getHeroPos(partnerId) : -1;
    if (from == cell) return engine::log("已经是目标位置了!");
    if (from >= 0) request(moveHero).u8(defaultId_).u32(partnerId).u8(cell).send();
}

void MyPhalanxs::CmdRemoveHero(uint32_t partnerId)
{
    if (getDefaultPhalanx()) request(removeHero).u8(defaultId_).u32(partnerId).send();
}

void MyPhalanxs::CmdLvlupPhalanx()
{
    if (getDefaultPhalanx()) request(levelUp).u8(defaultId_).sendOnce();
}

// --- what the server says

void MyPhalanxs::OnPacket(NetPacket* packet)
{
    PacketReader in(*packet);
    switch (packet->opcode()) {
        case PPhalanxList::code:
            return OnPhalanxListRet(PPhalanxList::read(in));
        case moveHero:
            return OnChangeHeroPosInPhalanx(in);
        case putHero:
            return OnSetHeroToPhalanx(in);
        case removeHero:
            return OnRemoveHeroFromPhalanx(in);
        case levelUp:
            return OnPhalanxLvlupRet(in);
        case cellsOpened:
            return OnPhalanxGridOpenStateUpdate(in);
    }
}

void MyPhalanxs::OnPhalanxListRet(const PPhalanxList& list)
{
    if (list.count == 0) return engine::showMessage("no phalanx", "msg");
    Phalanx& phalanx = addPhalanx(list.id);
    phalanx.level = list.level;
    std::ranges::transform(list.places, phalanx.cells.begin(), [](const PPhalanxList::Place& place) {
        return Phalanx::Cell{place.kind != 0, place.partnerId};
    });
    setDefaultPhalanx(list.defaultId);
    post(kPhalanxChanged);
}

void MyPhalanxs::OnChangeHeroPosInPhalanx(PacketReader& in)
{
    if (toastResult(kToasts, moveHero, in.result())) return;
    const uint8_t id = in.u8();
    const std::vector<uint32_t> partnerIds = in.list(Phalanx::kCells, [&] { return in.u32(); });
    for (uint8_t cell = 0; cell < Phalanx::kCells; ++cell) place(id, cell, partnerIds[cell]);
    post(kPhalanxChanged);
}

void MyPhalanxs::OnSetHeroToPhalanx(PacketReader& in)
{
    if (toastResult(kToasts, putHero, in.result())) return;
    const uint8_t id = in.u8(), cell = in.u8();
    const uint32_t partnerId = in.u32(), replacedId = in.u32();
    PlayerPartner* partner = g_PartnerSystem.getPartner(partnerId);
    if (!partner) return;
    if (PlayerPartner* replaced = g_PartnerSystem.getPartner(replacedId)) {
        replaced->phalanxId = 0;
        engine::log("伙伴: %d 被替换了!", int(replacedId));
    }
    partner->phalanxId = id;
    place(id, cell, partnerId);
    post(kPhalanxChanged);
}

void MyPhalanxs::OnRemoveHeroFromPhalanx(PacketReader& in)
{
    if (toastResult(kToasts, removeHero, in.result())) return;
    const uint8_t id = in.u8(), cell = in.u8();
    PlayerPartner* partner = g_PartnerSystem.getPartner(in.u32());
    if (!partner) return;
    partner->phalanxId = 0;
    place(id, cell, 0);
    post(kPhalanxChanged);
}

void MyPhalanxs::OnPhalanxLvlupRet(PacketReader& in)
{
    if (toastResult(kToasts, levelUp, in.result())) return;
    const uint8_t id = in.u8();
    const uint16_t level = in.u16();
    if (Phalanx* phalanx = getPhalanx(id)) phalanx->level = level;
    post(kPhalanxChanged);
}

void MyPhalanxs::OnPhalanxGridOpenStateUpdate(PacketReader& in)
{
    std::vector<uint8_t> cells = in.list(in.u8(), [&] { return in.u8(); });
    const uint8_t shownValue = in.u8();
    std::erase_if(cells, [](uint8_t cell) { return cell >= Phalanx::kCells; });
    Phalanx* phalanx = getDefaultPhalanx();
    if (!phalanx || cells.empty()) return;
    for (uint8_t cell : cells) phalanx->cells[cell].open = true;
    post(kPhalanxChanged);
    UIPhalanxOpenTip::show(cells.back(), shownValue);
}

void MyPhalanxs::place(uint8_t id, uint8_t cell, uint32_t partnerId)
{
    if (Phalanx* phalanx = getPhalanx(id); phalanx && cell < Phalanx::kCells) phalanx->cells[cell].partnerId = partnerId;
}

}  // namespace zav
