#include "core/config/RuleTables.h"

#include "core/data/PlayerDataProxy.h"

namespace zav {

ConfigMessage ConfigMessage::read(const XmlRow& row)
{
    return {.id = row["id"],
            .type = row["type"],
            .goal = row["goal"],
            .displaymode = row["displaymode"],
            .condition = row["condition"],
            .content = row["content"],
            .color1 = row["color1"],
            .color2 = row["color2"],
            .color3 = row["color3"]};
}

ModuleOpen ModuleOpen::read(const XmlRow& row)
{
    return {.functionname = row["functionname"],
            .resource = row["resource"],
            .describe = row["describe"],
            .unlockcondition = row["unlockcondition"],
            .conditioncoe = row["conditioncoe"]};
}

ConfigSceneBufs ConfigSceneBufs::read(const XmlRow& row)
{
    return {.id = row["id"],
            .name = row["name"],
            .type = row["type"],
            .groupno = row["groupno"],
            .effectnum = row["effectnum"],
            .effectparam = row["effectparam"],
            .desc = row["desc"],
            .effecticon = row["effecticon"]};
}

ConfigGuide ConfigGuide::read(const XmlRow& row)
{
    return {.type = row["type"], .triggerparam = row["triggerparam"], .guidedesc = row["guidedesc"]};
}

ConfigLocalNotification ConfigLocalNotification::read(const XmlRow& row)
{
    return {.id = row["id"],
            .type = row["type"],
            .condition = row["condition"],
            .conditionprop1 = row["conditionprop1"],
            .content = row["content"]};
}

ConfigGolemVO ConfigGolemVO::read(const XmlRow& row)
{
    return {.familylevel = row["familylevel"], .reward = row["reward"], .gold = row["gold"], .npcid = row["npcid"]};
}

bool RuleTables::loadMessageConfig()
{
    auto store = [](XmlRow root) { messages.read(root, Repeated::keepsFirst, &ConfigMessage::id); };
    return readTable("Config/messages.dat", store, "");
}

bool RuleTables::loadModuleOpenConfig()
{
    auto store = [](XmlRow root) { modules.read(root, Repeated::keepsFirst, &ModuleOpen::functionname); };
    return readTable("Config/functionunlock.dat", store);
}

bool RuleTables::loadSceneBufConfig()
{
    auto store = [](XmlRow root) { sceneBuf.read(root.child(1), Repeated::keepsFirst, &ConfigSceneBufs::id); };
    return readTable("Config/scenebuf.dat", store);
}

bool RuleTables::loadGuideConfig()
{
    auto store = [](XmlRow root) {
        guides.read(root.child(1), Repeated::keepsLast, &ConfigGuide::type);
        guideTexts.readPairs(root.child("guide_des"), Repeated::keepsLast, "id", "des");
    };
    return readTable("Config/guide.dat", store, "read CONFIG_GUIDE completed...!");
}

bool RuleTables::loadLocalNotificationConfig()
{
    auto store = [](XmlRow root) { reminders.read(root, Repeated::keepsLast, &ConfigLocalNotification::id); };
    return readTable("Config/alarmclock.dat", store, "read CONFIG_ALARMCLOCK completed...!");
}

bool RuleTables::loadZazendesConfig()
{
    return readTable("Config/zazendes.dat", [](XmlRow root) { configZazendesVO.read(root); });
}

bool RuleTables::loadGolemConfig()
{
    auto store = [](XmlRow root) { configGolemVO = ConfigGolemVO::read(root.child(1).child(1)); };
    return readTable("Config/outmonster.dat", store);
}

const ConfigMessage* RuleTables::GetMessageById(uint8_t id) { return messages.find(id, "ConfigData::GetMessageById 解析异常"); }

const ModuleOpen* RuleTables::getIconName(uint8_t module) { return modules.find(module, "error about Module Icon Name"); }

int RuleTables::getConditionLevel(int module)
{
    constexpr uint32_t kAtLevel = 4;
    auto* row = modules.find(uint8_t(module));  // a row has one byte for its number: 301 stands in row 45
    if (row && row->unlockcondition == kAtLevel) return row->conditioncoe;
    logMissing("error about Module Icon Name");
    return 0;
}

const ConfigSceneBufs* RuleTables::getSceneBuf(uint32_t id) { return sceneBuf.find(id, "error about secne buf name"); }

std::string RuleTables::getGuideDes(int id) { return guideTexts.value(id); }

std::vector<ConfigLocalNotification> RuleTables::getLocalNotifications()
{
    std::vector<ConfigLocalNotification> all;
    for (auto& [id, reminder] : reminders) all.push_back(reminder);
    return all;
}

std::vector<int> RuleTables::getZazendesConfig()
{
    std::vector<int> places;
    uint32_t level = hero().level;
    for (size_t i = 0; i < configZazendesVO.size(); ++i) {
        uint32_t needed = configZazendesVO[i].level;
        if (places.empty() ? needed > level : needed == configZazendesVO[size_t(places[0])].level) places.push_back(int(i));
    }
    return places;
}

}  // namespace zav
