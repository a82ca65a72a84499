/*
 * Reads maps, the towns of the world map, copies with their reset prices, and loading tips into
 * static tables, and answers searches in them. Towns are reached through world(), which reads
 * their file on first use, and the random tip does the same for the tips; maps, copies and resets
 * must be loaded beforehand. Some answers depend on the moment of the call: positions on the
 * director's size, resets on the hero's VIP level, the random tip on the clock.
 */
#include "core/config/MapTables.h"

#include "core/app/MapConfig.h"
#include "core/data/PlayerDataProxy.h"
#include "engine/base/Clock.h"
#include "engine/scene/Director.h"

namespace zav {

// The width and fromx are stretched by the same factor, so the start keeps its place relative to
// the map. The height and the born position are taken as they stand.
MapVO MapVO::read(const XmlRow& row)
{
    return {.id = row["id"],
            .name = row["name"],
            .filetype = row["filetype"],
            .olfiletype = row["olfiletype"],
            .music = row["music"],
            .width = float(row["mapwidth"]) * MapConfig::MAP_WIDTH_SCALE,
            .height = row["mapheight"],
            .maptype = row["maptype"],
            .fromx = float(row["fromx"]) * MapConfig::MAP_WIDTH_SCALE,
            .bornx = row["bornx"],
            .borny = row["borny"]};
}

TeleporterVO TeleporterVO::read(const XmlRow& row)
{
    // The file gives x and y as shares of this size, 568 by 384: x 0.5 becomes 284 and y 0.25
    // becomes 96. A fraction is cut off.
    constexpr float kWorldWidth = 1136 / 2, kWorldHeight = 768 / 2;
    return {.id = row["id"],
            .avatarid = row["avatarid"],
            .needlevel = row["needlevel"],
            .destinationmapid = row["destinationmapid"],
            .areaname = row["areaname"],
            .type = row["type"],
            .haveelitecopy = row["haveelitecopy"],
            .x = int(float(row["x"]) * kWorldWidth),
            .y = int(float(row["y"]) * kWorldHeight)};
}

MapTables::Curve MapTables::Curve::read(const XmlRow& row)
{
    // The values are passed by position, so their order must match that of Curve.
    return {row["startxpos"], row["startypos"], row["anchorxpos"], row["anchorypos"]};
}

ActRewardTpl ActRewardTpl::read(const XmlRow& row)
{
    return {.groupno = row["groupno"],
            .rewardtype = row["rewardtype"],
            .itemid = row["itemid"],
            .mincount = row["mincount"],
            .description = row["description"]};
}

ConfigCopyVO ConfigCopyVO::read(const XmlRow& row)
{
    ConfigCopyVO copy{.copyid = row["copyid"],
                      .copyname = row["copyname"],
                      .copytype = row["copytype"],
                      .copygroup = row["copygroup"],
                      .citymap = row["citymap"],
                      .mapid = row["mapid"],
                      .specialpicture = row["specialpicture"],
                      .dailylimit = row["dailylimit"],
                      .copyoutput = row["copyoutput"],
                      .copymonster = row["copymonster"],
                      .needvigour = row["needvigour"]};
    // Each reward group keeps one row; if a groupno comes twice, the later row replaces the
    // earlier.
    for (XmlRow reward : row.child(1)) copy.rewards.insert_or_assign(reward["groupno"], ActRewardTpl::read(reward));
    return copy;
}

CopyRefreshVO CopyRefreshVO::read(const XmlRow& row)
{
    return {.refreshnumber = row["refreshnumber"], .usegold = row["usegold"], .needviplevel = row["needviplevel"]};
}

bool MapTables::loadMapConfig()
{
    // The maps hang directly under the root, so the root itself is read rather than its first
    // child.
    auto store = [](XmlRow root) { maps.read(root, Repeated::keepsLast, &MapVO::id); };
    return readTable("Config/map.dat", store, "CONFIG_MAP parse complete");
}

// Curves come with the towns, so getPosArray has nothing to work with until this has run.
bool MapTables::loadWorldConfig()
{
    auto store = [](XmlRow root) {
        towns.read(root.child(1), Repeated::keepsLast, &TeleporterVO::id);
        curves.read(root.child("bessels"));
    };
    return readTable("Config/world.dat", store, "worldmap parse complete");
}

bool MapTables::loadMapCopyConfig()
{
    auto store = [](XmlRow root) {
        copies.read(root.child(1), Repeated::keepsLast, &ConfigCopyVO::copyid);
        // The prices sit one level deeper, inside groups. They are collected over all groups first
        // and then put in the table at once. The key is refreshnumber alone, so a later group
        // overwrites an equal number from an earlier one.
        std::map<uint32_t, CopyRefreshVO> prices;
        for (XmlRow group : root.child(2))
            for (XmlRow row : group) prices.insert_or_assign(row["refreshnumber"], CopyRefreshVO::read(row));
        resets.replace(std::move(prices));
    };
    return readTable("Config/game_copy.dat", store, "CONFIG_COPY complete");
}

bool MapTables::loadLoadingTipsConfig()
{
    return readTable(
        "Config/loadingtips.dat", [](XmlRow root) { tips.read(root.from("loadingtips")); }, "");
}

std::vector<const MapVO*> MapTables::getMapByType(uint32_t type)
{
    return maps.select([&](const MapVO& map) { return map.maptype == type; });
}

const Table<TeleporterVO>& MapTables::world()
{
    // If the read fails the table stays empty, and the next call tries again.
    if (towns.empty()) loadWorldConfig();
    return towns;
}

std::vector<const TeleporterVO*> MapTables::getTeleporters()
{
    // Accepts every town, which turns the table into a list in its own order.
    // FigureTables::getTaskFindVOById takes the first suitable town from it, so the order matters
    // there.
    return world().select([](const TeleporterVO&) { return true; });
}

const TeleporterVO* MapTables::getTeleInfoById(uint32_t id) { return world().find(id, "未找到世界配置数据项%d"); }

const TeleporterVO* MapTables::getTeleporterByCityId(uint32_t city)
{
    // The table is keyed by the town's id, not by the map it leads to, so this walks it and takes
    // the first match.
    for (auto& [id, town] : world())
        if (town.destinationmapid == city) return &town;
    logMissing(formatText("未找到世界地图跳转点配置数据项 cityId ：%d", city));
    return nullptr;
}

std::vector<pos4> MapTables::getPosArray(int count)
{
    std::vector<pos4> all;
    auto [width, height] = engine::director().size();
    for (const Curve& curve : curves) {
        // Compared as int, so that a count of 0 or below gives an empty list. Fewer than count
        // come back when the file has fewer curves.
        if (int(all.size()) >= count) break;
        // The curve holds shares of the size: startx 0.25 at a width of 1000 gives 250.
        all.push_back(
            {int(curve.startx * width), int(curve.starty * height), int(curve.anchorx * width), int(curve.anchory * height)});
    }
    return all;
}

const ConfigCopyVO* MapTables::getCopyInfoById(uint32_t id) { return copies.find(id, "未找到副本配置数据项%d"); }

std::vector<const ConfigCopyVO*> MapTables::getCopys(uint32_t citymap, uint8_t copytype)
{
    return copies.select([&](const ConfigCopyVO& copy) { return copy.citymap == citymap && copy.copytype == copytype; });
}

std::vector<const CopyRefreshVO*> MapTables::getRefreshs()
{
    uint8_t vip = hero().vipLevel;
    // The level must match exactly: a hero with VIP 2 gets the rows for 2, not those for 1 as
    // well.
    return resets.select([&](const CopyRefreshVO& reset) { return reset.needviplevel == vip; });
}

std::string MapTables::getLoadingTipsByIndex(int index)
{
    // The negative check must come before the conversion to size_t, which would turn -1 into a
    // huge number. Nothing is loaded here, so tips not yet read also give the fixed text.
    return index >= 0 && size_t(index) < tips.size() ? tips[size_t(index)].message : "loading...";
}

std::string MapTables::getRandomLoadingTips()
{
    constexpr int kFirst = 3;  // the tips before it are for certain moments
    if (tips.empty()) loadLoadingTipsConfig();
    int count = int(tips.size());
    // Without a tip beyond the reserved ones there is nothing to choose from.
    if (count <= kFirst) return "loading...";
    int second = int(engine::wallSeconds() % 60);  // chosen by the clock, so that a tip stays for a while
    // Spreads the 60 seconds evenly over the remaining tips. With 13 tips, 10 remain and each
    // stays for 6 seconds: second 25 gives 250 / 60 = 4, so index 7, and second 59 gives 12, the
    // last. Multiplying before dividing matters, as second / 60 alone would be 0.
    return getLoadingTipsByIndex(kFirst + second * (count - kFirst) / 60);
}

}  // namespace zav
