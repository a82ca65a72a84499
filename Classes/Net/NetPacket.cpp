#include "Net/NetPacket.h"

#include "Net/BlowFish.h"
#include "engine/base/Log.h"

#include <algorithm>

namespace zav {

namespace {
constexpr size_t kFrameLength = 4;  // the frame begins with its own length

void put(char* to, uint32_t value, int width)
{
    for (int i = 0; i < width; ++i) to[i] = char(value >> 8 * (width - 1 - i));
}
}  // namespace

int NetPacket::CreateWritePacket(uint16_t opcode, uint32_t headerWord)
{
    opcode_ = opcode;
    headerWord_ = headerWord;
    notice_ = Notice::none;
    position_ = kHeader;
    buffer_.clear();
    buffer_.reserve(128);  // most requests fit
    buffer_.resize(kHeader);
    put(&buffer_[0], kHeader, 4);
    put(&buffer_[4], opcode, 2);
    put(&buffer_[6], headerWord, 4);
    return kHeader;
}

void NetPacket::AppendData(const void* bytes, size_t count)
{
    if (buffer_.empty()) return;
    buffer_.append(static_cast<const char*>(bytes), count);
    put(&buffer_[0], uint32_t(buffer_.size()), 4);
}

void NetPacket::WriteNumber(uint32_t value, int width)
{
    char bytes[4];
    put(bytes, value, width);
    AppendData(bytes, size_t(width));
}

void NetPacket::WriteInt64(uint64_t value)
{
    WriteLong(uint32_t(value));
    WriteLong(uint32_t(value >> 32));
}

void NetPacket::WriteString(std::string_view text)
{
    text = text.substr(0, UINT16_MAX);
    WriteShort(uint16_t(text.size()));
    AppendData(text.data(), text.size());
}

std::string NetPacket::GetBuffToSend(size_t capacity) const
{
    std::string frame(kFrameLength, '\0');
    frame += g_BlowFish().encipher(buffer_);
    if (buffer_.empty() || frame.size() > capacity) return {};
    put(&frame[0], uint32_t(frame.size()), 4);
    return frame;
}

void NetPacket::CreateReadPacket(uint32_t length, uint16_t opcode, uint32_t headerWord, const void* bytes)
{
    if (length < kHeader) return;
    opcode_ = opcode;
    headerWord_ = headerWord;
    notice_ = Notice::none;
    buffer_.assign(static_cast<const char*>(bytes), length);
    position_ = kHeader;
}

const char* NetPacket::take(size_t count)
{
    if (buffer_.empty()) return nullptr;
    const size_t left = buffer_.size() - position_;
    if (count <= left && left > 0) {
        position_ += count;
        return buffer_.data() + position_ - count;
    }
    if (left == 0) {
        engine::logFault("NetPacket 读到字节流尾! 协议号%d", opcode_);
    } else {
        engine::log("NetPacket data length is not enough to read!");
        engine::logFault("NetPacket data length is not enough to read!!!协议码：%d", opcode_);
    }
    throw PacketReadError("read past the end of packet " + std::to_string(opcode_));
}

void NetPacket::ReadData(void* to, size_t count)
{
    if (const char* bytes = take(count)) std::copy_n(bytes, count, static_cast<char*>(to));
}

uint64_t NetPacket::ReadInt64()
{
    const uint64_t low = ReadLong();
    return low | uint64_t(ReadLong()) << 32;
}

std::string NetPacket::ReadString(int count)
{
    if (count <= 0) return {};
    const char* bytes = take(size_t(count));
    return bytes ? std::string(bytes, std::find(bytes, bytes + count, '\0')) : std::string();
}

void NetPacket::CreateNotifyPacket(Notice kind)
{
    *this = {};
    notice_ = kind;
}

}  // namespace zav
