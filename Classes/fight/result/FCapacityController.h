#pragma once
// The advisor's data: the server's last analysis of the player's growth, and how systems and marks are shown.
#include "core/config/Table.h"
#include "fight/result/WeakSystem.h"

namespace zav {

struct SystemElement {
    std::string id, name;
    std::string opendes, closedes;  // for a player who has the system, and for one who gets it next
    std::string callpic;            // the icon's frame
    static SystemElement read(const XmlRow& row);
};

struct SystemLevel {
    int minnum, maxnum;  // points; the upper one is outside
    std::string scorerank;
    static SystemLevel read(const XmlRow& row);
};

class FCapacityController {
public:
    static FCapacityController* getInstance();  // reads the table when it is first asked for
    bool loadingWeakSystemConfig();

    static constexpr uint16_t kAnalysis = 1206;
    static void sendProtocol();  // the reply opens the advisor
    void protocolHandler(NetPacket* packet);
    void clear();

    uint32_t capacity() const { return capacity_; }
    const std::vector<WeakSystem>& systems() const { return systems_; }  // and the next one to open, while there is one
    SystemElement elementOf(int systemId) const { return elements_.value(std::to_string(systemId)); }
    std::string rankOf(unsigned marks) const;  // "" outside all bands

private:
    FCapacityController() { loadingWeakSystemConfig(); }

    uint32_t capacity_ = 0;
    std::vector<WeakSystem> systems_;
    Table<SystemElement, std::string> elements_;
    OrderedRows<SystemLevel> levels_;
};

}  // namespace zav
