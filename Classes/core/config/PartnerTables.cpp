#include "core/config/PartnerTables.h"

#include "core/config/FigureTables.h"
#include "core/data/PlayerDataProxy.h"

#include <algorithm>

namespace zav {

ConfigPartnerVO ConfigPartnerVO::read(const XmlRow& row)
{
    return {.id = row["id"],
            .name = row["name"],
            .class_ = row["class"],
            .gender = row["gender"],
            .commonattack = row["commonattack"],
            .activeskill = row["activeskill"],
            .prestige = row["prestige"],
            .coin = row["coin"],
            .recommend = row["recommend"],
            .modelid = row["modelid"],
            .partnertype = row["partnertype"],
            .needtask = row["needtask"],
            .introduce = row["introduce"]};
}

bool ConfigPartnerVO::isWithinReach() const
{
    return prestige <= uint32_t(PartnerTables::GetPrestigeLvlByValue(hero().shengwan) + 1);
}

ConfigPartnerBattleVO ConfigPartnerBattleVO::read(const XmlRow& row)
{
    return {.id = row["id"],
            .level = row["level"],
            .ninjitsu = row["ninjitsu"],
            .magic = row["magic"],
            .leixlaeg = row["leixlaeg"],
            .hp = row["hp"],
            .chakra = row["chakra"]};
}

bool PartnerTables::loadPartner()
{
    return readTable("Config/partner.dat", [](XmlRow root) {
        partners.read(root.child(1), Repeated::keepsFirst, &ConfigPartnerVO::id);
        prestiges.read(root.child(2), Repeated::keepsFirst, &ConfigPrestigeVO::prestige);
        InitMaxPartnerNum(root.child(3).record()["maxpartner"]);
        jobNames.readPairs(root.child(4), Repeated::keepsFirst, "class", "classname");
    });
}

bool PartnerTables::loadPartnerBattle()
{
    auto store = [](XmlRow root) { partnerBattles.read(root.child(1), Repeated::keepsFirst, &ConfigPartnerBattleVO::id); };
    return readTable("Config/partnerbattle.dat", store, "");
}

bool PartnerTables::loadExpConfig()
{
    return readTable("Config/exp.dat", [](XmlRow root) { exps.read(root, Repeated::keepsFirst, &ConfigExpVO::level); });
}

std::string PartnerTables::getPartnerNameByID(uint32_t id, int kind)
{
    if (kind == 1) {
        auto* partner = FigureTables::getNpcPartnerConfig(id);
        return partner ? partner->name : "";
    }
    auto* partner = GetPartnerTpl(id);
    return partner ? partner->name : "";
}

int PartnerTables::GetCanInvitePartnerNum()
{
    return int(std::ranges::count_if(partners, [](auto& partner) { return partner.second.partnertype == 0; }));
}

std::vector<std::string> PartnerTables::GetPartnerNameByPrestige(uint32_t prestige)
{
    std::vector<std::string> names;
    for (auto& [id, partner] : partners)
        if (partner.prestige == prestige) names.push_back(partner.name);
    if (names.empty()) logMissing("ConfigData::GetPartnerNameByPrestige 异常");
    return names;
}

const ConfigPartnerBattleVO* PartnerTables::GetPartnerBattleTpl(uint32_t id)
{
    return partnerBattles.find(id, "PARNERBATTLE 配置没有相关数据！！ID号：%d");
}

const ConfigPrestigeVO* PartnerTables::GetPrestigeTpl(int level)
{
    return prestiges.find(level, "PRESTIGE 配置没有相关数据！！ID号：%d");
}

const ConfigPrestigeVO* PartnerTables::GetPrestigeTplByFame(uint32_t fame)
{
    for (auto& [level, row] : prestiges)
        if (row.fame > hero().shengwan) return &row;
    logMissing(formatText("ConfigData::GetPrestigeTplByFame 配置没有相关数据！！ID号：%d", fame));
    return nullptr;
}

int PartnerTables::GetPrestigeLvlByValue(uint32_t points)
{
    int reached = 1;
    for (auto& [level, row] : prestiges) {
        if (row.fame > points) break;
        reached = int(level);
    }
    return reached;
}

const ConfigExpVO* PartnerTables::GetExpTpl(int level) { return exps.find(level, "EXP 配置没有相关数据！！ID号：%d"); }

std::string PartnerTables::getJobNameById(uint8_t job) { return jobNames.value(job); }

}  // namespace zav
