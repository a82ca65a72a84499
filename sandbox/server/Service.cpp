#include "sandbox/server/Service.h"

#include <climits>
#include <mutex>

namespace zav::sandbox {

XmlRow worldTable(const std::string& name)
{
    static std::mutex lock;
    static auto& tables = *new std::map<std::string, XmlFile>;
    const std::lock_guard guard(lock);
    if (!tables.contains(name)) {
        const std::optional<XmlFile> file = XmlFile::open("assets/Config/" + name + ".dat");
        if (!file) throw std::runtime_error("the practice world has no table " + name);
        tables.emplace(name, *file);
    }
    return tables.at(name).root();
}

XmlRow rowWith(XmlRow section, const char* attribute, int64_t value)
{
    for (XmlRow row : section)
        if (row.has(attribute) && int64_t(row[attribute]) == value) return row;
    return XmlRow();
}

std::vector<int> modulesThatOpen(int above, int upTo)
{
    std::vector<int> modules;
    for (const XmlRow row : worldTable("functionunlock"))
        if (const int level = row["conditioncoe"]; level > above && level <= upTo) modules.push_back(row["functionname"]);
    return modules;
}

Role& addRole(Realm& realm, Role fresh)
{
    Role& role = realm.add(std::move(fresh));
    role.day = realm.today();
    for (const Service* service : services())
        if (service->newRole) service->newRole(role, realm);
    return role;
}

Role& addVeteran(Realm& realm, const std::string& user, uint16_t area)
{
    std::string name = "青溪老将";
    for (int number = 2; realm.isTaken(name, area); ++number) name = "老将" + std::to_string(number);
    Role& role = addRole(realm, {.user = user,
                                 .area = area,
                                 .name = name,
                                 .templateId = 1,
                                 .level = 50,
                                 .experience = 1200,
                                 .gold = 8800,
                                 .silver = 2'600'000,
                                 .vigour = 180,
                                 .insight = 96'000,
                                 .fame = 7400,
                                 .initiative = 135,
                                 .ninjaSoul = 620,
                                 .power = 18'500,
                                 .rankLevel = 3,
                                 .vipLevel = 5,
                                 .recharged = 5200,
                                 .beastSoul = 940,
                                 .shadowPills = 360});
    for (const int module : modulesThatOpen(0, INT_MAX)) role.modules.insert(module);
    for (const Service* service : services())
        if (service->veteran) service->veteran(role, realm);
    return role;
}

}  // namespace zav::sandbox
