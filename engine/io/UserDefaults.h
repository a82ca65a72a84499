#pragma once
// Small settings that outlive the process. Any text is a key: account names, Chinese, the empty text. Absent reads as the
// given default. flush() writes them to disk: never half, and safe from a power cut.
#include <string>
#include <string_view>

namespace engine {

class UserDefaults {
public:
    std::string text(std::string_view key, std::string_view absent = "") const;
    int integer(std::string_view key, int absent = 0) const;
    bool flag(std::string_view key, bool absent = false) const;

    void set(std::string_view key, std::string_view value);
    void set(std::string_view key, const char* value) { set(key, std::string_view(value)); }
    void set(std::string_view key, int value);
    void set(std::string_view key, bool value);
    void remove(std::string_view key);
    bool flush();   // false: not all is on the disk
    void reload();  // from the writable folder as it is now; what was not flushed is lost
};

UserDefaults& userDefaults();  // read from the writable folder at the first use

}  // namespace engine
