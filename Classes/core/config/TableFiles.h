#pragma once
// Every table file and who reads it: in four passes at start, and again after an update has replaced it. The core's tables are
// listed in TableFiles.cpp, those of the features in their own lists.
#include <functional>
#include <string>
#include <vector>

namespace zav {

struct TableFile {
    std::string file;            // "Config/npc.dat"
    std::function<bool()> load;  // false, and nothing changed, when it is missing or damaged
};
std::vector<TableFile> allTableFiles();

// Reads the tables again whose files are among these. What no table is read from is passed over. Layouts are read again by the
// windows that are built from now on.
void reloadTables(const std::vector<std::string>& changedFiles);

}  // namespace zav
