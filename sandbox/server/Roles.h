#pragma once
// The roles of the practice game server, kept in a file of the world's own. For the server's thread.
#include <cstdint>
#include <filesystem>
#include <list>
#include <string>

namespace zav::sandbox {

struct Role {
    uint64_t id = 0;
    std::string user = {};
    uint16_t area = 0;  // names are taken for one area each
    std::string name = {};
    uint32_t templateId = 0;
    uint8_t level = 1;
    bool mustRename = false;
    int played = 0;  // a higher number than the user's other roles when it was the last one in the game
};

class Roles {
public:
    explicit Roles(std::filesystem::path file);  // "" = none: they end with the process

    std::list<Role*> of(const std::string& user, uint16_t area);
    Role* find(uint64_t id);
    bool isTaken(const std::string& name, uint16_t area) const;
    Role& add(Role role);  // gives it an id, never used before
    void remove(uint64_t id);
    void enterGame(Role& role);
    void save() const;  // after changes made from outside

private:
    const std::filesystem::path file_;
    uint64_t next_ = 10001;
    std::list<Role> all_;
};

}  // namespace zav::sandbox
