#pragma once
// NPCs and monsters, where they stand, how figures look, and how rewards are shown. Callers reach all of it through
// MapModelLocator.
#include "core/config/Table.h"
#include "core/data/RewardVO.h"

namespace zav {

struct NPCFuncVO {  // what can be done with an NPC
    uint8_t functionid;
    uint32_t functionparameter, condition, parameter;
    std::string describe;
    static NPCFuncVO read(const XmlRow& row);
};

struct ConfigNpcPartner2VO {
    uint32_t partnerid;
    std::string partnername;
    static ConfigNpcPartner2VO read(const XmlRow& row)
    {
        return {.partnerid = row["partnerid"], .partnername = row["partnername"]};
    }
};

struct ConfigNpcVO {
    uint32_t id;
    std::string name;
    uint32_t type;  // 0 NPC, 1 monster, 2 exit, 3 story figure
    std::string dialog, headicon, headname;
    uint32_t modelid;
    std::string reborn_client;
    std::vector<NPCFuncVO> functions;
    std::vector<ConfigNpcPartner2VO> partners;
    static ConfigNpcVO read(const XmlRow& row);
};

struct TaskFindVO {  // where to walk to reach an NPC
    uint32_t npcid;
    std::string name;
    uint32_t mapid;
    int32_t centerx, centery;  // grid cell
    std::string key() const { return key(npcid, mapid); }
    static std::string key(uint32_t npc, uint32_t map);
    static TaskFindVO read(const XmlRow& row);
};

struct ConfigNpcModelVO {
    uint32_t id;
    std::string commenttext;
    std::string modelresource, fightresource;  // names of sheets with colons between them
    std::string modelhead, modelbody;          // pictures
    int32_t headcoord;                         // height of the head above the feet
    std::string npcresource;
    static ConfigNpcModelVO read(const XmlRow& row);
};

struct ConfigNpcPartnerVO {
    uint32_t id;
    std::string name;
    uint32_t modelid, activeskill;
    std::string reborn_client;
    static ConfigNpcPartnerVO read(const XmlRow& row);
};

struct RewardConfigVO {  // how one kind of reward is shown
    uint32_t restype;
    uint8_t resquality;
    std::string resname, icon, tipsdes;
    static RewardConfigVO read(const XmlRow& row);
};

struct RewardPartnerConfigVO {
    uint32_t id;
    std::string name, callpic, iconname;
    static RewardPartnerConfigVO read(const XmlRow& row);
};

struct FigureTables {
    static bool loadNpcConfig();
    static bool loadNpcModelConfig();
    static bool loadNpcPartnerConfig();
    static bool loadRewardConfig();

    static const ConfigNpcVO* GetNpcCfgByID(uint32_t id) { return npcs.find(id); }
    static const TaskFindVO* getTaskFindVO(uint32_t npc, uint32_t map);
    static const TaskFindVO* getTaskFindVOById(uint32_t npc);  // on the hero's map, else in the first town open to him
    static std::vector<const TaskFindVO*> getTaskFindsByMapId(uint32_t map);
    // Adds the rows of an activity; one that is there already is replaced.
    static void AppendDynNpcCfg(const std::vector<ConfigNpcVO>& more, const std::vector<TaskFindVO>& morePoints);

    static const ConfigNpcModelVO* getNpcModeConfigByID(uint32_t id) { return models.find(id); }
    static const ConfigNpcPartnerVO* getNpcPartnerConfig(uint32_t id)
    {
        return partners.find(id, "找不到ConfigNpcPartnerVO %d");
    }

    static const RewardConfigVO* getRewardConfigByType(RewardType type) { return rewards.find(uint32_t(type)); }
    static const RewardPartnerConfigVO* getRewardPartnerConfigById(uint32_t id) { return rewardPartners.find(id); }

private:
    static inline Table<ConfigNpcVO> npcs;
    static inline Table<TaskFindVO, std::string> points;
    static inline Table<ConfigNpcModelVO> models;
    static inline Table<ConfigNpcPartnerVO> partners;
    static inline Table<RewardConfigVO> rewards;
    static inline Table<RewardPartnerConfigVO> rewardPartners;
};

}  // namespace zav
