#pragma once
// Plot movies: who stands on the stage, what is said, what happens. Read when they are first asked for. Callers reach all of it
// through MapModelLocator.
#include "core/config/Table.h"

namespace zav {

struct ConfigScenePlayMovie {
    struct Actor {
        uint32_t npcid;
        uint8_t ismine;  // 1 = the hero's own figure
        static Actor read(const XmlRow& row) { return {.npcid = row["npcid"], .ismine = row["ismine"]}; }
    };
    struct Chat {
        uint32_t npcid;  // who speaks
        std::string content;
        uint8_t side;  // of the screen
        static Chat read(const XmlRow& row);
    };
    struct Action {
        uint16_t id;
        std::string name;
        uint8_t type;
        uint16_t parentid;
        std::string actorid, param1, param2, param3, param4;
        uint32_t nextaction;
        uint16_t camerapos;
        static Action read(const XmlRow& row);
    };

    uint32_t scenario_id;
    std::string scenario_name;
    uint32_t next_scenario;
    uint32_t copyid;  // the dungeon copy that shows it, at a moment of this type
    uint8_t triggertype;
    uint32_t bkimg;  // map in the background
    int32_t firstAction = -1;
    uint16_t camerapos = 0;                         // of the first action
    std::map<uint32_t, Actor> actors;               // by npcid
    std::map<uint8_t, std::vector<Chat>> segments;  // of dialogue, by id
    std::map<uint8_t, Action> actions;              // by the low byte of their id
    static ConfigScenePlayMovie read(const XmlRow& row);
};

struct PlotTables {
    static bool loadScenePlayConfig();
    static const ConfigScenePlayMovie* getPlayMovieById(uint32_t id);
    static const ConfigScenePlayMovie* getConfigMovieByCopyIdAndTriggerType(uint32_t copy, int trigger);

private:
    static const Table<ConfigScenePlayMovie>& movies();
    static inline Table<ConfigScenePlayMovie> scenes;
};

}  // namespace zav
