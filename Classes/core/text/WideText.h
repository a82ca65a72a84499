#pragma once
// Texts of 32-bit characters, and what counts as English.
#include <string>

namespace zav {

std::string WStrToUTF8(const std::wstring& text);  // beyond the last character there is: "?"
inline std::string WStr2Str(const std::wstring& text) { return WStrToUTF8(text); }
std::wstring Str2WStr(const std::string& text);  // a byte that is no UTF-8 becomes "?"

// Letters, digits and common symbols among the first limit + 1 bytes; no blank, quote, backslash, backtick, bar or tilde.
int HasEnglishChar(const std::string& text, int limit);

}  // namespace zav
