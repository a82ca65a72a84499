#pragma once
// One fighter on the result of a battle or a copy: head, level, name and what he has gained. Its place is its lower left
// corner.
#include "Components/windows/Form.h"

namespace zav {

struct ConfigPartnerVO;
struct PlayerPartner;

class PartnerInfoItem : public Form {
public:
    // One of the two, once. A fighter whom the tables lack leaves the card empty.
    void setPartnerInfo(const PlayerPartner& partner, uint32_t experience, bool hadSceneBuff);
    void setFriendsInfo(uint32_t templateId, int level, const std::string& name);  // "": that of the template

private:
    void show(const ConfigPartnerVO* partner, int level, const std::string& name);
};

}  // namespace zav
