#include "Net/FrameReader.h"

#include "Net/BlowFish.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace zav {

namespace {
constexpr size_t kSmallest = 20, kLargest = 0x4fff;
constexpr size_t kOneReceive = 10240;
constexpr size_t kEnoughToLook = 14;  // buffered bytes

uint32_t number(const char* bytes, int width)
{
    uint32_t value = 0;
    for (int i = 0; i < width; ++i) value = value << 8 | uint8_t(bytes[i]);
    return value;
}

// Deciphers in place. Null, with a log line, for a damaged packet.
PacketPtr open(std::span<char> secret)
{
    const size_t plain = g_BlowFish().decipher({secret.data(), secret.size()}, secret.data(), secret.size());
    const uint32_t length = plain == 0 ? 0 : number(secret.data(), 4);
    if (length < NetPacket::kHeader || length > plain) {
        engine::log("damaged packet skipped: %zu bytes, said to hold %u", secret.size(), length);
        return nullptr;
    }
    auto packet = std::make_unique<NetPacket>();
    packet->CreateReadPacket(length, uint16_t(number(secret.data() + 4, 2)), number(secret.data() + 6, 4), secret.data());
    return packet;
}
}  // namespace

std::span<char> FrameReader::room()
{
    // A full buffer holds a whole frame or one that is too long, and take() removes both.
    return {buffer_.data() + length_, std::min(kOneReceive, buffer_.size() - length_)};
}

bool FrameReader::take(size_t received, std::vector<PacketPtr>& packets)
{
    length_ += received;
    size_t at = 0;
    while (length_ - at >= kEnoughToLook) {
        const size_t frame = number(&buffer_[at], 4);
        if (frame > kLargest) {
            engine::log("数据包超出200k,数据丢失!!!请重新制定协议!");
            length_ = 0;
            return true;
        }
        if (frame < kSmallest) {
            engine::log("frame of %zu bytes: no packet is that short", frame);
            return false;
        }
        if (frame > length_ - at) break;
        if (PacketPtr packet = open({&buffer_[at + 4], frame - 4})) packets.push_back(std::move(packet));
        at += frame;
    }
    std::copy(buffer_.begin() + long(at), buffer_.begin() + long(length_), buffer_.begin());
    length_ -= at;
    return true;
}

}  // namespace zav
