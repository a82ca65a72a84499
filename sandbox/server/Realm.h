#pragma once
// All that the practice game server remembers, kept in one file of the world's own: its roles, what they share, its clock.
#include "sandbox/server/Role.h"

#include <filesystem>
#include <list>
#include <random>

namespace zav::sandbox {

inline constexpr int kHour = 3600, kDay = 24 * kHour;  // seconds

class Realm {
public:
    explicit Realm(std::filesystem::path file);  // "" = none: all ends with the process

    std::list<Role*> of(const std::string& user, uint16_t area);
    Role* find(uint64_t id);
    bool isTaken(const std::string& name, uint16_t area) const;
    Role& add(Role role);  // gives it an id, never used before
    void remove(uint64_t id);
    void enterGame(Role& role);

    template <class T>
    T& part()  // what a feature keeps for all roles
    {
        return parts_.get<T>();
    }

    int64_t now() const;  // seconds since the epoch: the machine's, and what was skipped
    int secondOfDay() const;
    int64_t today() const;  // the days since the epoch, by the local clock
    void skip(int64_t seconds) { skipped_ += seconds; }
    int roll(int count) { return count > 0 ? int(dice_() % unsigned(count)) : 0; }  // below count; the same in every run

    void save() const;

private:
    const std::filesystem::path file_;
    uint64_t next_ = 10001;
    int64_t skipped_ = 0;
    std::list<Role> roles_;
    Parts parts_;
    std::mt19937 dice_;
};

}  // namespace zav::sandbox
