#pragma once
// Files by name: looked up in the search paths in order, the application package last. The package can be read only here;
// fullPath() of a file in it begins with "assets/". All calls may come from a loading thread while the main thread draws.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
public:
    // Where the package and the writable folder are. The host says so once, before anything is read. Until then the package
    // is the folder "assets" of the working directory, and there is no writable folder.
    void setPlaces(std::string packageFolder, std::string writableFolder);
    const std::string& packagePath() const;  // both end with a slash
    const std::string& writablePath() const;

    // Folders asked before the package; a relative one lies in the package, an empty one is left out. Until they are set only
    // the package is searched.
    void setSearchPaths(std::vector<std::string> folders);
    std::vector<std::string> searchPaths() const;

    // The full path of a name, or the name unchanged when there is no such file. Found paths are remembered until forget()
    // or until a file is written through writeFile().
    std::string fullPath(std::string_view name) const;
    bool exists(std::string_view name) const;
    void forget();

    std::optional<std::string> read(std::string_view name) const;  // the whole file; nothing when it cannot be read
    bool read(std::string_view name, std::string& bytes) const;    // the same into a buffer that is used again
    std::vector<std::string> packageEntries() const;               // every file of the package, "Config/item.dat"
    static bool isInPackage(std::string_view fullPath);
};

Files& files();

// Writes a whole file: into a temporary one first, then renamed, so that no reader ever sees half of it. Creates missing
// folders. False, with a log line and errno, when that fails.
bool writeFile(const std::string& path, std::string_view bytes);
// The same for what must outlive a power cut: the bytes are on the disk before the old file gives way. That takes its time.
bool writeLastingFile(const std::string& path, std::string_view bytes);

}  // namespace engine
