#pragma once
// What the practice server says, from the text files of sandbox/server/answers:
//
//     11 u32 u32                              a request: its code, and how its body reads
//         11 u16 0 u32 $1 u16 20 5            the answer: $1 is the request's first field; a type holds for all values after it
//     push                                    packets that come by themselves, sent by push(code)
//         61 u32 7
//         + "忍者" u8 1                       more of the packet above
//
// A # begins a comment.
#include "Net/PacketIo.h"

#include <filesystem>
#include <map>
#include <vector>

namespace zav::sandbox {

struct Field {
    std::string type;   // "u8", "u16", "u32", "u64", "text", or "text8" with its length in one byte
    std::string value;  // "$1" is the request's first field
};

struct Line {
    uint16_t code = 0;
    std::vector<Field> fields = {};

    PacketPtr packet(const std::vector<std::string>& requestFields = {}) const;
};

struct Answer {
    std::vector<std::string> types = {};
    std::vector<Line> replies = {};
};

class Answers {
public:
    explicit Answers(
        const std::filesystem::path& folder = standardFolder());  // throws, with file and line, at what it can't read
    static std::filesystem::path standardFolder();

    // Throws what is wrong with the request when it has no answer here or another body than its line says.
    std::vector<PacketPtr> to(NetPacket& request) const;

    std::map<uint16_t, Answer> requests;
    std::vector<Line> pushes;
};

}  // namespace zav::sandbox
