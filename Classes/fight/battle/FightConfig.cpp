#include "fight/battle/FightConfig.h"

namespace zav {

FightConfig g_FightConfig;

bool FightConfig::LoadConfig(const std::string& file)
{
    return readTable(file, [this](XmlRow root) { seconds_.readPairs(root, Repeated::keepsFirst, "battletype", "jumpsec"); });
}

}  // namespace zav
