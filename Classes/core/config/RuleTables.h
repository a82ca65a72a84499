#pragma once
// Small rules of the game: system messages, the opening of modules, scene buffs, the guide, reminders, meditation texts and the
// guild's out-monster. Callers reach all of it through ConfigData.
#include "core/config/Table.h"

namespace zav {

struct ConfigMessage {
    uint32_t id, type, goal, displaymode, condition;
    std::string content;
    uint8_t color1, color2, color3;  // ColorStyle of its pieces
    static ConfigMessage read(const XmlRow& row);
};

struct ModuleOpen {
    uint8_t functionname;  // number of the module
    std::string resource;  // icon
    std::string describe;
    uint32_t unlockcondition;  // 4 = at a level
    uint8_t conditioncoe;      // that level
    static ModuleOpen read(const XmlRow& row);
};

struct ConfigSceneBufs {
    uint32_t id;
    std::string name;
    uint8_t type, groupno, effectnum, effectparam;
    std::string desc, effecticon;
    static ConfigSceneBufs read(const XmlRow& row);
};

struct ConfigGuide {
    uint8_t type;
    uint32_t triggerparam;  // what the type makes of it; for type 7 the hero's level
    std::string guidedesc;
    static ConfigGuide read(const XmlRow& row);
};

struct ConfigLocalNotification {
    uint8_t id, type;
    uint32_t condition, conditionprop1;
    std::string content;
    static ConfigLocalNotification read(const XmlRow& row);
};

struct ConfigZazendes {
    uint32_t level;
    std::string desc;
    static ConfigZazendes read(const XmlRow& row) { return {.level = row["level"], .desc = row["desc"]}; }
};

struct ConfigGolemVO {
    uint8_t familylevel;  // of the guild
    uint16_t reward, gold;
    uint64_t npcid;
    static ConfigGolemVO read(const XmlRow& row);
};

struct RuleTables {
    static bool loadMessageConfig();
    static bool loadModuleOpenConfig();
    static bool loadSceneBufConfig();
    static bool loadGuideConfig();
    static bool loadLocalNotificationConfig();
    static bool loadZazendesConfig();
    static bool loadGolemConfig();

    static const ConfigMessage* GetMessageById(uint8_t id);
    static const ModuleOpen* getIconName(uint8_t module);
    static int getConditionLevel(int module);  // 0 when no level opens it
    static const ConfigSceneBufs* getSceneBuf(uint32_t id);
    static const ConfigGuide* getGuideData(uint8_t type) { return guides.find(type); }
    static std::string getGuideDes(int id);
    static std::vector<ConfigLocalNotification> getLocalNotifications();
    static std::vector<int> getZazendesConfig();  // places in configZazendesVO: the texts of the next level above the hero's

    static inline Table<ConfigSceneBufs> sceneBuf;
    static inline OrderedRows<ConfigZazendes> configZazendesVO;
    static inline ConfigGolemVO configGolemVO{};

private:
    static inline Table<ConfigMessage> messages;
    static inline Table<ModuleOpen> modules;
    static inline Table<ConfigGuide> guides;
    static inline Table<std::string> guideTexts;
    static inline Table<ConfigLocalNotification> reminders;
};

}  // namespace zav
