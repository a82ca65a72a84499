#pragma once
// Where the files of a resource update wait until all have arrived, and how they take their places together: a list is written
// first, then files move and vanish, then the new version is stored. A process that ends before the list is there starts with
// the old files; one that ends after it brings the rest to its end at the next start.
#include <string>
#include <vector>

namespace zav {

class UpdateFolder {
public:
    static constexpr const char* kVersion = "UserDefault.xml-assets-version";  // in the user defaults: that of the files here

    static std::string path();  // an arriving file waits below it under its own name; ends with a slash
    static void clear();

    // An update that lacks a file has no version (""): what arrived is placed and the old version stays, so that the next
    // check fetches everything again. Its "GameConfig.plist" is left out, for that may raise the version.
    static void place(const std::string& version, const std::vector<std::string>& withdrawn);
    // At start, before any table is read. When a power cut has emptied files of the version here, this is forgotten, so that
    // the update comes again.
    static void recover();
};

}  // namespace zav
