#include "items/marks/MarkTemplateMgr.h"

#include <algorithm>

namespace zav {

MarkTemplateMgr g_MarkTemplateMgr;

namespace {
template <class Row, class Fits>
const Row* firstOf(const OrderedRows<Row>& rows, Fits fits)
{
    const auto found = std::find_if(rows.begin(), rows.end(), fits);
    return found == rows.end() ? nullptr : &*found;
}

std::vector<uint32_t> numbers(const std::vector<std::string>& pieces)
{
    std::vector<uint32_t> all;
    for (const std::string& piece : pieces) all.push_back(XmlValue(piece));
    return all;
}
}  // namespace

// --- rows

MarkTemplate MarkTemplate::read(const XmlRow& row)
{
    return {
        .id = row["markid"],
        .name = row["markname"],
        .level = row["marklevel"],
        .kind = MarkKind(uint8_t(row["marktype"])),
        .quality = row["markquality"],
        .nextId = row["nextmarkid"],
        .groups = numbers(row["markgroup"]),
        .levelUpTotal = row["leveluptotalexp"],
        .worth = row["markexp"],
        .icon = row["markicon"],
        .price = row["markprice"],
        .useLevel = row["uselevel"],
        .bonuses = {{row["markattrid1"], row["markattrnum1"], row["marktips1"], row["unlockneedmarkid1"], row["unlocktips1"]},
                    {row["markattrid2"], row["markattrnum2"], row["marktips2"], row["unlockneedmarkid2"], row["unlocktips2"]}}};
}

MarkHostTemplate MarkHostTemplate::read(const XmlRow& row)
{
    return {row["charnumber"], row["charname"], row["coinconsume"], row["charicon"], row["randbagid"], row["nextcharpro"]};
}

MarkSlotTemplate MarkSlotTemplate::read(const XmlRow& row) { return {row["partnerlevel"], row["markunitid"]}; }

MarkVipsTemplate MarkVipsTemplate::read(const XmlRow& row)
{
    return {row["viplevel"], row["lightencharnumber"], row["lightengoldconsume"], row["randbagid"], row["nextcharpro"]};
}

MarkShopTemplate MarkShopTemplate::read(const XmlRow& row)
{
    return {row["markid"], row["exchangeconsume"], row["exchangelevel"], row["cointype"]};
}

MarkSpecialTypesTemplate MarkSpecialTypesTemplate::read(const XmlRow& row) { return {row["specialtype"], row["randbagid"]}; }

MarkDropsTemplate MarkDropsTemplate::read(const XmlRow& row)
{
    return {row["randbagid"], row["markid"], row["mincount"], row["maxcount"]};
}

MarkVipFuncTemplate MarkVipFuncTemplate::read(const XmlRow& row)
{
    return {HuntComfort(uint8_t(row["vipfunctiontype"])), row["viplevel"], row["playerlevel"], row["uishow"], row["usetime"]};
}

// --- the table

bool MarkTemplateMgr::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) {
        marks_.read(root.child(1), Repeated::keepsFirst, &MarkTemplate::id);
        hosts_.read(root.child(2), Repeated::keepsFirst, &MarkHostTemplate::number);
        slots_.read(root.child(3), Repeated::keepsFirst, &MarkSlotTemplate::number);
        vipHosts_.read(root.child(4));
        shop_.read(root.child(5), Repeated::keepsFirst, &MarkShopTemplate::markId);
        specialTypes_.read(root.child(6));
        drops_.read(root.child(7));
        comforts_.read(root.child(8));
    });
}

const MarkVipsTemplate* MarkTemplateMgr::GetMarkVipTpl(int vipLevel) const
{
    return firstOf(vipHosts_, [&](const auto& row) { return row.vipLevel == vipLevel; });
}

const MarkSpecialTypesTemplate* MarkTemplateMgr::GetMarkSpecialTypeTpl(int type) const
{
    return firstOf(specialTypes_, [&](const auto& row) { return row.type == type; });
}

const MarkDropsTemplate* MarkTemplateMgr::GetMarkDropTpl(uint32_t number, uint32_t dropBag) const
{
    return firstOf(drops_,
                   [&](const auto& row) { return row.dropBag == dropBag && row.lowest <= number && number <= row.highest; });
}

const MarkVipFuncTemplate* MarkTemplateMgr::GetMarkVipFuncTpl(HuntComfort kind) const
{
    return firstOf(comforts_, [&](const auto& row) { return row.kind == kind; });
}

const MarkVipFuncTemplate* MarkTemplateMgr::GetCallUpVipFuncTpl(int vipLevel) const
{
    const MarkVipFuncTemplate *lowest = nullptr, *highest = nullptr;
    for (const MarkVipFuncTemplate& row : comforts_) {
        if (row.kind != HuntComfort::callUp) continue;
        if (row.vipLevel == vipLevel) return &row;
        if (!lowest || row.vipLevel < lowest->vipLevel) lowest = &row;
        if (!highest || row.vipLevel > highest->vipLevel) highest = &row;
    }
    if (vipLevel == 0) return lowest;
    return highest && vipLevel > highest->vipLevel ? highest : nullptr;
}

bool MarkTemplateMgr::IsVipFuncOpen(const MarkVipFuncTemplate& function, int vipLevel, int playerLevel)
{
    const bool asksVip = function.vipLevel != -1, asksLevel = function.playerLevel != -1;
    return (!asksVip && !asksLevel) || (asksVip && vipLevel >= function.vipLevel) ||
           (asksLevel && playerLevel >= function.playerLevel);
}

}  // namespace zav
