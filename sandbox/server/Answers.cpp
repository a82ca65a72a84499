#include "sandbox/server/Answers.h"

#include <fstream>

namespace zav::sandbox {

namespace {

// The words of a line; a quoted one keeps its first quote.
std::vector<std::string> split(const std::string& line)
{
    std::vector<std::string> words;
    for (size_t at = 0; (at = line.find_first_not_of(" \t", at)) != std::string::npos && line[at] != '#';) {
        const bool quoted = line[at] == '"';
        size_t end = quoted ? line.find('"', at + 1) : line.find_first_of(" \t", at);
        if (quoted && end == std::string::npos) throw std::runtime_error("a text without its end");
        end = std::min(end, line.size());
        words.push_back(line.substr(at, end - at));
        at = end + quoted;
    }
    return words;
}

bool isType(const std::string& word)
{
    return word == "u8" || word == "u16" || word == "u32" || word == "u64" || word == "text" || word == "text8";
}

void readFields(const std::vector<std::string>& words, Line& line)
{
    std::string type;
    for (size_t i = 1; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (isType(word))
            type = word;
        else if (word[0] == '"')
            line.fields.push_back({type == "text8" ? type : "text", word.substr(1)});
        else if (type.empty())
            throw std::runtime_error("a value without its type: " + word);
        else
            line.fields.push_back({type, word});
    }
}

std::string readField(PacketReader& in, const std::string& type)
{
    if (type == "u8") return std::to_string(in.u8());
    if (type == "u16") return std::to_string(in.u16());
    if (type == "u32") return std::to_string(in.u32());
    if (type == "u64") return in.idText();
    return type == "text8" ? in.shortText() : in.text();
}

}  // namespace

PacketPtr Line::packet(const std::vector<std::string>& requestFields) const
{
    Request packet(code, 0);
    for (const Field& field : fields) {
        std::string value = field.value;
        if (value.starts_with('$')) value = requestFields.at(size_t(std::stoi(value.substr(1)) - 1));
        const auto number = [&] { return value.starts_with('-') ? uint64_t(std::stoll(value)) : std::stoull(value); };
        if (field.type == "u8") packet.u8(unsigned(number()));
        if (field.type == "u16") packet.u16(unsigned(number()));
        if (field.type == "u32") packet.u32(uint32_t(number()));
        if (field.type == "u64") packet.u64(number());
        if (field.type == "text") packet.text(value);
        if (field.type == "text8") packet.shortText(value);
    }
    return packet.packet();
}

std::filesystem::path Answers::standardFolder() { return std::filesystem::path(PROJECT_FOLDER) / "sandbox/server/answers"; }

Answers::Answers(const std::filesystem::path& folder)
{
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        std::ifstream text(file.path());
        std::vector<Line>* packets = nullptr;  // of the answer, or the pushes
        int number = 0;
        for (std::string line; std::getline(text, line);) {
            ++number;
            try {
                const std::vector<std::string> words = split(line);
                if (words.empty()) continue;
                if (words[0] == "push") {
                    packets = &pushes;
                } else if (line[0] != ' ') {
                    const auto [at, isNew] = requests.emplace(std::stoi(words[0]), Answer{{words.begin() + 1, words.end()}});
                    if (!isNew) throw std::runtime_error("answered twice");
                    packets = &at->second.replies;
                } else {
                    if (!packets) throw std::runtime_error("a packet that answers nothing");
                    if (words[0] != "+") packets->push_back({uint16_t(std::stoi(words[0]))});
                    readFields(words, packets->back());
                }
            } catch (const std::exception& error) {
                throw std::runtime_error(file.path().string() + ":" + std::to_string(number) + ": " + error.what());
            }
        }
    }
}

std::vector<PacketPtr> Answers::to(NetPacket& request) const
{
    const auto answer = requests.find(request.opcode());
    if (answer == requests.end()) throw std::runtime_error("no answer to request " + std::to_string(request.opcode()));
    PacketReader in(request);
    std::vector<std::string> fields;
    for (const std::string& type : answer->second.types) fields.push_back(readField(in, type));
    if (request.position() != request.length())
        throw std::runtime_error("request " + std::to_string(request.opcode()) + " is longer than its line says");
    std::vector<PacketPtr> replies;
    for (const Line& reply : answer->second.replies) replies.push_back(reply.packet(fields));
    return replies;
}

}  // namespace zav::sandbox
