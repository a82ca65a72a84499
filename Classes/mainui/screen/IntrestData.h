#pragma once
// The "!" marks: which entries of four groups hold something that the player has not looked at. The server alone changes them:
// a window reports what was seen, and a new list comes.
#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

namespace zav {

class NetPacket;

inline constexpr std::string_view kIntrestChanged = "notification marks changed";

enum class eInterstType : uint8_t { activity = 1, mall, achievement, system };

struct InterstChildInfo {
    static constexpr uint8_t kNew = 0, kUnknown = 255;  // any other state: seen
    uint8_t index = 0;                                  // the feature's own number of a tab or entry
    uint8_t state = kNew;
};

class IntrestData {
public:
    static void SendIntrestActivety(eInterstType type, uint8_t index);  // it was looked at

    uint8_t getIntrestChildSize(eInterstType type) const;
    uint8_t getIntrestStateByIndex(eInterstType type, uint8_t index) const;
    std::vector<uint8_t> newEntries(eInterstType type) const;  // their indexes
    bool isListed(eInterstType type) const { return groups_.contains(type); }
    bool isEmpty() const { return groups_.empty(); }
    bool getMainMenuState() const { return !newEntries(eInterstType::system).empty(); }

    void GetIntrestActivetyNotify(NetPacket* packet);
    void ClearData() { groups_.clear(); }

private:
    std::map<eInterstType, std::vector<InterstChildInfo>> groups_;
};

extern IntrestData g_IntrestData;

}  // namespace zav
