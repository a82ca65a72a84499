#include "core/config/PlotTables.h"

#include <strings.h>

namespace zav {

ConfigScenePlayMovie::Chat ConfigScenePlayMovie::Chat::read(const XmlRow& row)
{
    return {.npcid = row["npcid"], .content = row["content"], .side = row["side"]};
}

ConfigScenePlayMovie::Action ConfigScenePlayMovie::Action::read(const XmlRow& row)
{
    return {.id = row["id"],
            .name = row["name"],
            .type = row["type"],
            .parentid = row["parentid"],
            .actorid = row["actorid"],
            .param1 = row["param1"],
            .param2 = row["param2"],
            .param3 = row["param3"],
            .param4 = row["param4"],
            .nextaction = row["nextaction"],
            .camerapos = row["camerapos"]};
}

ConfigScenePlayMovie ConfigScenePlayMovie::read(const XmlRow& row)
{
    ConfigScenePlayMovie movie{.scenario_id = row["scenario_id"],
                               .scenario_name = row["scenario_name"],
                               .next_scenario = row["next_scenario"],
                               .copyid = row["copyid"],
                               .triggertype = row["triggertype"],
                               .bkimg = row["bkimg"]};
    XmlRow actors = row.child(1);
    if (strcasecmp(std::string(actors.name()).c_str(), "scematrix") == 0) actors = actors.next();
    XmlRow segments = actors.next(), actions = segments.next();

    for (XmlRow actor : actors) movie.actors.insert_or_assign(actor["npcid"], Actor::read(actor));
    for (XmlRow segment : segments) {
        std::vector<Chat>& lines = movie.segments[segment["id"]];
        lines.clear();
        for (XmlRow line : segment) lines.push_back(Chat::read(line));
    }
    for (XmlRow element : actions) {
        Action action = Action::read(element);
        if (movie.firstAction < 0) {
            movie.firstAction = action.id;
            movie.camerapos = action.camerapos;
        }
        movie.actions.insert_or_assign(uint8_t(action.id), std::move(action));
    }
    return movie;
}

bool PlotTables::loadScenePlayConfig()
{
    const auto store = [](XmlRow root) {
        const XmlRow first = root.child(1);  // a scene, or what holds them all
        scenes.read(first.has("scenario_id") ? root : first, Repeated::keepsLast, &ConfigScenePlayMovie::scenario_id);
    };
    return readTable("Config/scenario.dat", store, "CONFIG_PLAY_MOVIE complete");
}

const Table<ConfigScenePlayMovie>& PlotTables::movies()
{
    if (scenes.empty()) loadScenePlayConfig();
    return scenes;
}

const ConfigScenePlayMovie* PlotTables::getPlayMovieById(uint32_t id) { return movies().find(id, "未找到剧情配置数据项%d"); }

const ConfigScenePlayMovie* PlotTables::getConfigMovieByCopyIdAndTriggerType(uint32_t copy, int trigger)
{
    for (auto& [id, movie] : movies())
        if (movie.copyid == copy && movie.triggertype == trigger) return &movie;
    return nullptr;
}

}  // namespace zav
