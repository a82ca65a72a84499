#pragma once
// One message of the game-server protocol: a request being written, a reply being read, or a notice of the connection. It
// belongs to one place at a time and is used by one thread at a time; handing it over hands over the unique_ptr.
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

namespace zav {

// Thrown by a read past a packet's end. The pump catches it and drops that packet; a script gets an error.
struct PacketReadError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

enum class Notice : uint8_t { none, connected, failed, closed };

// A number as it stands in a packet: the most significant byte first.
template <class T>
T readNumber(const char* bytes)
{
    T value = 0;
    for (size_t i = 0; i < sizeof(T); ++i) value = T(value << 8 | uint8_t(bytes[i]));
    return value;
}

class NetPacket {
public:
    static constexpr size_t kHeader = 10;

    // --- a request
    int CreateWritePacket(uint16_t opcode, uint32_t headerWord);
    void AppendData(const void* bytes, size_t count);
    void WriteByte(uint8_t value) { WriteNumber(value, 1); }
    void WriteShort(uint16_t value) { WriteNumber(value, 2); }
    void WriteLong(uint32_t value) { WriteNumber(value, 4); }
    void WriteInt64(uint64_t value);  // the low half first
    void WriteString(std::string_view text);
    // The enciphered frame as it goes over the wire; empty when it does not fit into `capacity`.
    std::string GetBuffToSend(size_t capacity) const;

    // --- a reply
    void CreateReadPacket(uint32_t length, uint16_t opcode, uint32_t headerWord, const void* bytes);
    void ReadData(void* to, size_t count);
    uint8_t ReadByte() { return read<uint8_t>(); }
    uint16_t ReadShort() { return read<uint16_t>(); }
    uint32_t ReadLong() { return read<uint32_t>(); }
    uint64_t ReadInt64();
    std::string ReadString(int count);
    void MoveReadPosToStart() { position_ = kHeader; }  // also reads a request that was just written

    // --- a notice
    void CreateNotifyPacket(Notice kind);

    uint16_t opcode() const { return opcode_; }
    uint32_t headerWord() const { return headerWord_; }
    Notice notice() const { return notice_; }
    size_t length() const { return buffer_.size(); }
    size_t position() const { return position_; }       // of the next byte to read
    std::string_view bytes() const { return buffer_; }  // header and body

private:
    void WriteNumber(uint32_t value, int width);
    template <class T>
    T read()
    {
        const char* bytes = take(sizeof(T));
        return bytes ? readNumber<T>(bytes) : T(0);
    }
    const char* take(size_t count);  // the next bytes; null in an empty packet

    uint32_t headerWord_ = 0;
    uint16_t opcode_ = 0;
    Notice notice_ = Notice::none;
    std::string buffer_;
    size_t position_ = 0;
};

using PacketPtr = std::unique_ptr<NetPacket>;

}  // namespace zav
