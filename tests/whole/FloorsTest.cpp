// The floors of ARCHITECTURE.md, read from the includes: each knows only those below it, and features their front doors.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <string>

namespace {

namespace fs = std::filesystem;
using Files = std::set<std::string>;

constexpr int kFirstFeature = 6, kProgram = 11;
// clang-format off
const std::map<std::string, int> kFloors = {
    {"desktop", kProgram}, {"shell", kProgram}, {"sandbox", kProgram}, {"features.cpp", kProgram},
    {"activity", 10}, {"sidegame", 10},
    {"holyweapon", 9}, {"guild", 9},
    {"fight", 8}, {"mainui", 8},
    {"items", 7}, {"partner", 7},
    {"map", kFirstFeature},
    {"app", 5},
    {"login", 4},
    {"ResLoader", 3},
    {"Components", 2},
    {"core", 1}, {"Net", 1},
    {"engine", 0}};
// clang-format on

std::string folderOf(const std::string& file) { return file.substr(0, file.find('/')); }
std::string frontDoorOf(const std::string& folder) { return folder + "/" + folder + ".h"; }

// What each of our files includes of them, all by the names that includes use.
std::map<std::string, Files> readIncludes()
{
    const fs::path project = PROJECT_FOLDER;
    const std::string start = "#include \"";
    std::map<std::string, Files> all;
    for (const std::string top : {"engine", "shell", "Classes"})
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(project / top)) {
            const fs::path& path = entry.path();
            if (path.extension() != ".h" && path.extension() != ".cpp") continue;
            Files& included = all[path.lexically_relative(top == "Classes" ? project / top : project).string()];
            std::ifstream file(path);
            for (std::string line; std::getline(file, line);)
                if (line.starts_with(start)) included.insert(line.substr(start.size(), line.rfind('"') - start.size()));
        }
    return all;
}

bool mayInclude(const std::string& folder, const std::string& header)
{
    const std::string other = folderOf(header);
    const int own = kFloors.at(folder), its = kFloors.at(other);
    const bool isOneRoom = own == its && (own == kFloors.at("core") || own == kFloors.at("items"));
    return other == folder || its < own || isOneRoom || (own >= kFirstFeature && header == frontDoorOf(other));
}

TEST(Floors, AnIncludeThatRunsUpwardsOrSidewaysEndsAtAFrontDoor)
{
    const auto includes = readIncludes();
    ASSERT_TRUE(includes.at("map/scene/MapScene.cpp").contains("mainui/mainui.h"));
    for (const auto& [file, headers] : includes)
        for (const std::string& header : headers) EXPECT_TRUE(mayInclude(folderOf(file), header)) << file << ": " << header;
}

TEST(Floors, NoFrontDoorBringsAWindow)
{
    const auto includes = readIncludes();
    for (const auto& [folder, floor] : kFloors) {
        const std::string door = frontDoorOf(folder);
        if (floor < kFirstFeature || !includes.contains(door)) continue;
        Files seen;
        for (Files next{door}; !next.empty();) {
            const std::string header = next.extract(next.begin()).value();
            if (seen.insert(header).second) next.insert(includes.at(header).begin(), includes.at(header).end());
        }
        EXPECT_FALSE(seen.contains("engine/scene/Scene.h")) << door;  // every window is a Layer
    }
}

}  // namespace
