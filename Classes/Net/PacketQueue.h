#pragma once
// Received packets on their way from the network thread to the main thread. They lie one after another in one piece of memory:
// bursts of thousands would otherwise spend most of their time allocating there and freeing here.
#include "Net/NetPacket.h"

namespace zav {

class PacketQueue {
public:
    void add(std::string_view packet) { bytes_ += packet; }  // header and body; its own length is right
    void add(Notice notice);
    void add(const PacketQueue& others) { bytes_.append(others.bytes_, others.at_); }
    PacketPtr next();  // the oldest; null when there is none
    bool empty() const { return at_ == bytes_.size(); }
    void clear();

private:
    std::string bytes_;
    size_t at_ = 0;
};

}  // namespace zav
