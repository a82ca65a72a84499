#pragma once
// Watches the game for what no journey has to ask about: the faults of the log (a missing frame, file, text, glyph or widget, a
// packet that cannot be read), and readers that stop early or that a cut packet would fool. Keeps the log meanwhile.
#include <cstdint>
#include <fstream>
#include <set>
#include <string>
#include <vector>

namespace zav {
class NetPacket;
}

namespace desktop {

class Inspector {
public:
    explicit Inspector(const std::string& logFile);  // "": stderr
    ~Inspector();

    std::string takeFaults(const std::vector<std::string>& serverComplaints);  // since the last call; "" when all is well
    void tolerate(std::string part) { tolerated_.push_back(std::move(part)); }
    bool logged(std::string_view part) const { return log_.find(part) != log_.npos; }

private:
    void readLog();
    void inspect(const zav::NetPacket& whole);

    std::ofstream file_;
    std::string log_;
    std::vector<std::string> faults_, tolerated_;
    std::set<std::pair<uint16_t, int>> kindsCut_;
};

}  // namespace desktop
