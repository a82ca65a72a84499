#pragma once
// Hunting marks: the hosts, and the hunt bag into which they draw. A one-key hunt is many draws for one request. They all go
// into the bag as they come, and wait in a queue until the hunt window has shown them one by one; no other command is sent
// meanwhile.
#include "engine/base/Object.h"
#include "items/marks/Player_Mark.h"

#include <deque>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

namespace zav {

inline constexpr std::string_view kHuntChanged = "mark hunt changed";  // hosts or hunt bag
inline constexpr std::string_view kMarkDrawn = "mark drawn";           // the value is a SingleHuntMarkData
// The value of these two is the Player_Mark, which still lies in the hunt bag.
inline constexpr std::string_view kMarkPickedUp = "mark picked up", kMarkSold = "mark sold";
inline constexpr std::string_view kAllMarksPickedUp = "marks picked up at once";

struct Mark_Host {
    bool isLit = false;
    bool hasFocus = false;  // the next one to use
};
using MarkHosts = std::map<int, Mark_Host>;  // by number

struct SingleHuntMarkData {
    uint8_t host = 0;
    uint8_t reachedHost = 0;  // the one that the draw has lit, else the same
    uint64_t uid = 0;
    MarkHosts hostsBefore = {};
};

class MarkHunting : public engine::Owner {
public:
    static constexpr size_t kBagSize = 20;
    static constexpr uint8_t kCalledHost = 4, kLastHost = 5;
    static constexpr uint16_t kCallUp = 130;  // the request

    // As far as the player has been shown: without the draws that wait.
    const MarkHosts& hosts() const { return waiting_.empty() ? hosts_ : waiting_.front().hostsBefore; }
    std::vector<const Player_Mark*> bag() const;
    const Player_Mark* FindMarkInTmpBag(uint64_t uid) const;

    void CmdHuntFate(int host) const;
    void CmdPickupFate(uint64_t uid) const;
    void CmdSelloutFate(uint64_t uid) const;
    void CmdOncePickupFate() const;
    void CmdOnceSelloutFate() const;
    void CmdCallupHost() const;

    // --- the one-key hunt
    void CmdOnceHuntFate();
    bool isRequested() const { return isRequested_; }
    bool isBusy() const { return isRequested_ || !waiting_.empty(); }
    void showNextDraw();  // once all have come; after the last one it tells the outcome
    void EndOnceHunt();

    bool wantsAutoMerge = false;  // the hunt window's check box
    bool mergesAutomatically() const;

    void OnPacket(uint16_t code, PacketReader& in);
    void ClearDatas();

private:
    bool isFree() const;
    bool mayDraw() const;
    bool mayEmpty() const { return isFree() && !bag_.empty(); }
    void focusOn(int host);
    void RemoveFromTmpBag(uint64_t uid, std::string_view announcement);
    void OnUIOnceHuntMarksAniFinished();

    void OnTmpBagMarkList(PacketReader& in);
    void OnMarkHostList(PacketReader& in);
    void OnHuntFateRet(PacketReader& in);
    void OnPickupFateRet(PacketReader& in);
    void OnSelloutFateRet(PacketReader& in);
    void OnOnceHuntFateRet(PacketReader& in);
    void OnOncePickupFateRet(PacketReader& in);
    void OnOnceSelloutFateRet(PacketReader& in);
    void OnCallupHostRet(PacketReader& in);

    MarkHosts hosts_;
    std::vector<Player_Mark> bag_;  // in the order in which they were drawn
    std::deque<SingleHuntMarkData> waiting_;
    bool isRequested_ = false;
    std::optional<uint16_t> outcome_;  // of the one-key hunt, once the server has told it
};

}  // namespace zav
