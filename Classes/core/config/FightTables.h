#pragma once
// What battles need: backgrounds, speeds, when they may be skipped, skills, buffs. Callers reach all of it through
// MapModelLocator.
#include "core/config/Table.h"

namespace zav {

struct BattleMapVO {
    uint32_t fighttype, mapid;
    int32_t fromx;
    static BattleMapVO read(const XmlRow& row);
};

struct BattleSpeedVO {
    uint8_t needviplevel;
    int32_t speed;  // the highest allowed
    static BattleSpeedVO read(const XmlRow& row);
};

struct ConfigSkillVO {
    uint32_t id, type;
    std::string name, desc, icon;
    uint32_t modelid;  // its animation, a ConfigSkillDisplayVO
    static ConfigSkillVO read(const XmlRow& row);
};

struct BuffEffectVO {
    uint32_t effectid;
    std::string singleeffectid;
    uint16_t singleposition;
    std::string repeateffectid;
    uint16_t repeatposition;
    static BuffEffectVO read(const XmlRow& row);
};

struct ConfigSkillDisplayVO {
    uint32_t id;
    std::string name, resourceid;
    float actiontime, attacktime;                   // seconds
    std::vector<float> sectiontime, sectiondamage;  // seconds from one hit to the next: its effect, its number
    std::string attackeffect, attackedeffect, soundeffect, animationboard;
    std::string boardtime, attacksound, hitsound;
    uint32_t showeffect, showname, moveenable;
    static ConfigSkillDisplayVO read(const XmlRow& row);
};

struct PVPBuff {
    uint32_t buffid, buffeff;
    std::string buffname, icon, buffdes;
    static PVPBuff read(const XmlRow& row);
};

struct FightTables {
    static bool loadBattleMap();
    static bool loadJumpFightConfig();
    static bool loadSkillConfig();
    static bool loadSkillDisplayConfig();
    static bool loadPvpBuffConfig();

    static const BattleSpeedVO* getFightSpeedByVIPLevel(uint8_t vip);
    static const BattleMapVO* getBattleMapInfoByFightType(uint32_t type);  // one of them by chance
    static float getJumpDelayTimer(uint32_t fightType);                    // seconds before the battle may be skipped

    static const ConfigSkillVO* getSkillVO(uint32_t id) { return skills.find(id, "找不到skill %d"); }
    static const BuffEffectVO* getBuffEffectVO(uint32_t id) { return buffEffects.find(id, "找不到BuffEffectVO %d"); }
    static const ConfigSkillDisplayVO* getSkillDisplayVO(uint32_t id) { return displays.find(id, "找不到skilldisplay %d"); }
    static const PVPBuff* getPVPBuff(uint32_t id) { return pvpBuffs.find(id); }

private:
    static inline OrderedRows<BattleMapVO> battleMaps;
    static inline Table<BattleSpeedVO> speeds;
    static inline Table<float> skipDelays;
    static inline Table<ConfigSkillVO> skills;
    static inline Table<BuffEffectVO> buffEffects;
    static inline Table<ConfigSkillDisplayVO> displays;
    static inline Table<PVPBuff> pvpBuffs;
};

}  // namespace zav
