#pragma once
// A role's marks on the practice server, and what its two services, wearing and hunting, share.
#include "items/marks/MarkTemplateMgr.h"
#include "items/marks/Player_Mark.h"
#include "sandbox/server/Service.h"

#include <list>
#include <optional>

namespace zav::sandbox {

struct Mark {
    uint64_t uid = 0;
    uint32_t id = 0;
    MarkPlace place = MarkPlace::huntBag;
    uint8_t position = 0;
    uint32_t wearer = 0;
    uint32_t experience = 0;
    bool isAwake = false;  // its second bonus counts
    SAVED(uid, id, place, position, wearer, experience, isAwake)

    XmlRow row() const;
    MarkKind kind() const { return MarkKind(int(row()["marktype"])); }
};

struct Marks {
    static constexpr const char* key = "marks";
    std::list<Mark> all;  // those of the hunt bag too
    std::set<int> litHosts = {1};
    uint32_t fragments = 0;
    int autoMerges = 0, callUps = 0;  // today
    uint64_t lastUid = 0x700000000;   // both halves are in use
    SAVED(all, litHosts, fragments, autoMerges, callUps, lastUid)

    Mark& add(uint32_t id, MarkPlace place, uint8_t position, uint32_t wearer = 0);
    void remove(uint64_t uid);
    Mark* find(uint64_t uid);
    Mark* at(MarkPlace place, uint8_t position, uint32_t wearer = 0);
    std::vector<Mark*> in(MarkPlace place);
    std::optional<uint8_t> freePosition(MarkPlace place);  // of one of the three bags
};

enum class MarkSection { marks = 1, hosts, slots, vipHosts, exchange, specialTypes, drops, comforts };
XmlRow markRows(MarkSection section);

void writeListed(Request& out, const Mark& mark);

}  // namespace zav::sandbox
