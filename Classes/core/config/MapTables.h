#pragma once
// Maps, the towns of the world map, dungeon copies and loading tips. Callers reach all of it through MapModelLocator.
#include "core/config/Table.h"

namespace zav {

struct MapVO {
    uint32_t id;
    std::string name;
    std::string filetype, olfiletype;  // names of its background strips and of its overlay picture
    std::string music;
    float width, height;  // in design points
    uint32_t maptype;     // 1 town, 2 copy, 3 and 7 boss, 4 guild, 5 ninja road, 6 gem road, 8 rebirth copy
    float fromx;
    int32_t bornx, borny;
    mutable int32_t exitx = 0, exity = 0;  // the map scene notes here where the way out is, in grid cells
    static MapVO read(const XmlRow& row);
};

struct TeleporterVO {  // a town on the world map
    uint32_t id;
    std::string avatarid;       // icon
    uint16_t needlevel;         // hero's level that opens it
    uint32_t destinationmapid;  // the town's map
    std::string areaname;
    uint32_t type, haveelitecopy;
    int32_t x, y;  // on the world picture
    static TeleporterVO read(const XmlRow& row);
};

struct pos4 {  // a curve on the screen
    int32_t startxpos, startypos, anchorxpos, anchorypos;
};

struct ActRewardTpl {  // a reward as tables list it
    uint32_t groupno, rewardtype, itemid, mincount;
    std::string description;
    std::string name = {}, icon = {}, picture = {};  // of those that a table describes itself
    static ActRewardTpl read(const XmlRow& row);
};

struct ConfigCopyVO {  // a dungeon copy
    uint32_t copyid;
    std::string copyname;
    uint8_t copytype;  // 0 normal, 1 elite
    uint8_t copygroup;
    uint32_t citymap, mapid;  // the town whose list shows it, and the map that is played
    uint32_t specialpicture;  // figure model of its picture; below 2 = none
    uint8_t dailylimit;       // entries a day; 0 = no limit
    std::string copyoutput, copymonster;
    uint8_t needvigour;                        // for an entry
    std::map<uint32_t, ActRewardTpl> rewards;  // by groupno
    static ConfigCopyVO read(const XmlRow& row);
};

struct CopyRefreshVO {
    uint16_t refreshnumber;  // the n-th reset of the day
    uint16_t usegold;
    uint8_t needviplevel;
    static CopyRefreshVO read(const XmlRow& row);
};

struct MapTables {
    static bool loadMapConfig();
    static bool loadWorldConfig();
    static bool loadMapCopyConfig();
    static bool loadLoadingTipsConfig();

    static const MapVO* getMapInfoByMapId(uint32_t id) { return maps.find(id); }
    static std::vector<const MapVO*> getMapByType(uint32_t type);

    static std::vector<const TeleporterVO*> getTeleporters();
    static const TeleporterVO* getTeleInfoById(uint32_t id);
    static const TeleporterVO* getTeleporterByCityId(uint32_t city);
    static std::vector<pos4> getPosArray(int count);  // at most the first `count` curves, for this screen

    static const ConfigCopyVO* getCopyInfoById(uint32_t id);
    static std::vector<const ConfigCopyVO*> getCopys(uint32_t citymap, uint8_t copytype);
    static const CopyRefreshVO* getCopyRefreshVO(uint16_t reset) { return resets.find(reset); }
    static std::vector<const CopyRefreshVO*> getRefreshs();  // those of exactly the hero's VIP level

    static std::string getLoadingTipsByIndex(int index);
    static std::string getRandomLoadingTips();

private:
    struct Curve {  // in parts of the screen
        float startx, starty, anchorx, anchory;
        static Curve read(const XmlRow& row);
    };
    struct Tip {
        std::string message;
        static Tip read(const XmlRow& row) { return {row["message"]}; }
    };
    static const Table<TeleporterVO>& world();  // read when it is empty

    static inline Table<MapVO> maps;
    static inline Table<TeleporterVO> towns;
    static inline OrderedRows<Curve> curves;
    static inline Table<ConfigCopyVO> copies;
    static inline Table<CopyRefreshVO> resets;
    static inline OrderedRows<Tip> tips;
};

}  // namespace zav
