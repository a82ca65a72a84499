#pragma once
// Every text the player sees, from two tables: by number, and by the Chinese key of a layout.
#include "core/text/formatText.h"

#include <string>

namespace zav {

class Language {
public:
    static bool loadConfig();                    // "Config/language.dat" and "Config/studioLanguage.dat"
    static const char* getLanguageById(int id);  // "unkown" when there is none; stays valid while the player is in the world
    static std::string getLanguageById(const std::string& key) { return layoutText(key); }
    static std::string layoutText(const std::string& key);
};

// The layout text of a key; the key itself when there is none.
std::string getLanguageById(const std::string& key);

// The short way: text(1020), text(9006, initiative).
template <class... Args>
std::string text(int id, const Args&... arguments)
{
    return formatText(Language::getLanguageById(id), arguments...);
}

}  // namespace zav
