// What the resource update plugs into the game.
#include "ResLoader/AssetsUpdateManager.h"
#include "core/Feature.h"
#include "core/config/MapModelLocator.h"

namespace zav {

namespace {

// NPCs, and where to find them; what belongs to a map group is of no use here.
std::function<void()> readActivityNpcs(const std::string& file)
{
    std::vector<ConfigNpcVO> npcs;
    std::vector<TaskFindVO> points;
    auto read = [&](XmlRow root) {
        for (XmlRow row : root.child(1)) npcs.push_back(ConfigNpcVO::read(row));
        for (XmlRow row : root.child(2))
            if (int(row["mapgroup"]) < 1) points.push_back(TaskFindVO::read(row));
    };
    if (!readTable(file, read, "")) return {};
    return [npcs = std::move(npcs), points = std::move(points)] { MapModelLocator::AppendDynNpcCfg(npcs, points); };
}

}  // namespace

const Feature& updateFeature()
{
    static const Feature feature{
        .name = "update",
        .packets = {route({{5010, 5012}},
                          [](NetPacket& packet) { AssetsUpdateManager::getInstance()->protocolHandler(packet); })},
        .activityTables = {{"Config/activity_npc.dat", readActivityNpcs}},
    };
    return feature;
}

}  // namespace zav
