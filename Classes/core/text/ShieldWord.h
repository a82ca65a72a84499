#pragma once
// Refuses names with forbidden words and masks them in chat. Blanks do not count, letters are taken as they are written.
#include <string>
#include <string_view>
#include <vector>

namespace zav {

class ShieldWord {
public:
    // A file of "Config/": "wordfilter.conf", or "wordPunctuation.conf" for names. Unreadable: no words.
    void readWord(std::string_view name);

    bool isTheShield(std::string_view text) const;               // holds a listed word, or nothing but blanks
    std::string translationShield(std::string_view text) const;  // "***" in place of each listed word, blanks removed

    // Where the first listed word that occurs in the text stands, and how many bytes it has; 0 when none does.
    int getIndex(std::string_view text) const;
    int getLength(std::string_view text) const;

private:
    const std::string* wordIn(std::string_view text) const;

    std::vector<std::string> words_;
};

}  // namespace zav
