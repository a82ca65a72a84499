#include "Net/FrameReader.h"

#include "Net/BlowFish.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace zav {

namespace {
constexpr size_t kSmallest = 20, kLargest = 0x4fff;
constexpr size_t kOneReceive = 10240;
constexpr size_t kEnoughToLook = 14;  // buffered bytes

// Deciphers a packet in place. Empty, with a log line, when it is damaged.
std::string_view open(std::span<char> secret)
{
    const size_t plain = g_BlowFish().decipher({secret.data(), secret.size()}, secret.data(), secret.size());
    const uint32_t length = plain == 0 ? 0 : readNumber<uint32_t>(secret.data());
    if (length >= NetPacket::kHeader && length <= plain) return {secret.data(), length};
    engine::logFault("damaged packet skipped: %zu bytes, said to hold %u", secret.size(), length);
    return {};
}
}  // namespace

std::span<char> FrameReader::room()
{
    // A full buffer holds a whole frame or one that is too long, and take() removes both.
    return {buffer_.data() + length_, std::min(kOneReceive, buffer_.size() - length_)};
}

bool FrameReader::take(size_t received, PacketQueue& packets)
{
    length_ += received;
    size_t at = 0;
    while (length_ - at >= kEnoughToLook) {
        const size_t frame = readNumber<uint32_t>(&buffer_[at]);
        if (frame > kLargest) {
            engine::logFault("数据包超出200k,数据丢失!!!请重新制定协议!");
            length_ = 0;
            return true;
        }
        if (frame < kSmallest) {
            engine::logFault("frame of %zu bytes: no packet is that short", frame);
            return false;
        }
        if (frame > length_ - at) break;
        packets.add(open({&buffer_[at + 4], frame - 4}));
        at += frame;
    }
    std::copy(buffer_.begin() + long(at), buffer_.begin() + long(length_), buffer_.begin());
    length_ -= at;
    return true;
}

}  // namespace zav
