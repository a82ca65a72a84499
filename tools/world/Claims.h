#pragma once
// Names that may stand once in the practice world. The game would quietly take one of two, and somebody's window the wrong one.
#include <map>
#include <stdexcept>
#include <string>

namespace tools {

class Claims {
public:
    void claim(const std::string& what, const std::string& place)
    {
        const auto [first, isNew] = places_.try_emplace(what, place);
        if (!isNew) slips_ += (slips_.empty() ? "" : "\n") + place + ": " + what + " stands at " + first->second + " too";
    }
    void check() const  // throws, with both places of each that was claimed twice
    {
        if (!slips_.empty()) throw std::runtime_error(slips_);
    }

private:
    std::map<std::string, std::string> places_;
    std::string slips_;
};

}  // namespace tools
