#pragma once
// Makes packets of the received bytes. A frame is its own length (4 bytes, big-endian, counting itself) and the enciphered
// packet; it may arrive in pieces.
#include "Net/PacketQueue.h"

#include <array>
#include <span>

namespace zav {

class FrameReader {
public:
    // Where the next received bytes go; never empty.
    std::span<char> room();

    // So many bytes were received: appends the packets that are complete now. False when the stream makes no sense any more.
    bool take(size_t received, PacketQueue& packets);

private:
    std::array<char, 20480> buffer_;
    size_t length_ = 0;
};

}  // namespace zav
