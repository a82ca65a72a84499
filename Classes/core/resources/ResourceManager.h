#pragma once
// The writable folder, where updates and downloads land: a file there replaces the one in the package. A new version of the
// application empties the sub-folders whose content belongs to a version. Main thread, but for the questions about files.
#include <string>
#include <string_view>
#include <vector>

namespace zav {

class ResourceManager {
public:
    static inline std::string writeablePath;   // ends with a slash
    static inline bool isFirstLanuch = false;  // the first launch of a newly installed version
    static inline bool changeToTestSource = false;

    // Once at launch, before any table or picture is read: search paths, sub-folders, the reset after an install.
    static void init();

    static std::string getFilefullpath(const std::string& name);
    // The same for what decides what runs: scripts and start-up settings. Other apps can write to the expansion folder, so it
    // counts only if the package lacks `shipped`.
    static std::string getOwnFile(const std::string& name, const std::string& shipped);
    static bool isFileExist(const std::string& path);
    static bool isDirectory(const std::string& path);  // a link is neither
    static bool isFile(const std::string& path);

    static bool createDirectory(const std::string& path);                       // false when it exists already
    static bool removeFile(const std::string& path);                            // a folder with all it holds
    static int copyFile(const std::string& source, const std::string& target);  // 0, or -1 when it failed
    // Writes a whole file, missing folders included. The name of a downloaded one goes through writablePath() first.
    static bool createFile(const std::string& path, std::string_view bytes);

    // Their names in the writable folder. A power cut leaves them where files were not on the disk yet.
    static std::vector<std::string> emptyFiles();

    // 0 when the resource exists in any form that the image loaders accept, else -1.
    static int getFilePosInAppKit(const std::string& name);
    static void string_replace(std::string& text, std::string_view from, std::string_view to);  // every occurrence
    static std::string getExternalSDPath();
};

std::string getAppResPath();  // "assets"
std::string getAppPath();     // the folder where the shell has put the package

}  // namespace zav
