#pragma once
// Which files a player needs from which level on: groups of files, each for a band of levels. A group holds only what is still
// missing here, and is gone when nothing is.
#include <cstdint>
#include <map>
#include <set>
#include <string>

namespace zav {

struct PreFileGroupConfigVO {
    int id, startLevel, finishLevel;  // the last level of the band is the one before finishLevel
    std::string des;
    std::set<std::string> files;

    bool isComplete();  // after a look at what has come by other ways
};

class PreDownloadConfigProxy {
public:
    static PreDownloadConfigProxy* getInstance();
    static bool isFileRealExist(const std::string& path);

    void loadConfig();
    int64_t getDownloadSpeed() const;  // bytes in a second

    const std::map<int, PreFileGroupConfigVO>& getAllInfos() const { return groups_; }
    PreFileGroupConfigVO* getDataById(int id);
    void removeById(int id) { groups_.erase(id); }
    PreFileGroupConfigVO* getPreGroupByLevel(int level);
    PreFileGroupConfigVO* getNearestData(int level);  // for a level without a band: the next one, else one before it
    PreFileGroupConfigVO* getNextDataById(int id);    // after the last comes the first

    bool isFast = false;  // as the player chose

private:
    std::map<int, PreFileGroupConfigVO> groups_;
    int slowSpeed_ = 0, fastSpeed_ = 0;  // kilobytes in a second
    int maxId_ = 0;                      // of all that were read
};

}  // namespace zav
