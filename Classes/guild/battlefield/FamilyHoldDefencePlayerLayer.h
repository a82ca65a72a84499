#pragma once
// The defenders of a stronghold: four lines of three on the left, the guild's members on the right. The leader drags them in,
// around and out; the picture changes only with the server's reply. Everybody else looks on.
#include "core/ui/LiveWindow.h"
#include "guild/war/pieces.h"

#include <optional>

namespace zav {

class PagedStrip;
struct Press;

class FamilyHoldDefencePlayerLayer : public LiveWindow<FamilyHoldDefencePlayerLayer, WarWindow> {
public:
    FamilyHoldDefencePlayerLayer(uint32_t holdId, bool isLeader);  // empty until the roster arrives

private:
    void addLineUp();
    void addMemberList();
    void letDrag();
    void setDisplay();
    engine::Ref<engine::Node> memberPage(int page) const;
    std::optional<uint64_t> memberAt(engine::Point world) const;
    void drop(const Press& press) const;

    const uint32_t holdId_;
    std::vector<uint64_t> members_;  // the strongest first
    engine::Node* lineUp_ = nullptr;
    PagedStrip* list_ = nullptr;
};

}  // namespace zav
