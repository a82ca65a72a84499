#include "core/resources/UpdateFolder.h"

#include "core/app/Shell.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/writablePath.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/UserDefaults.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

namespace zav {

using engine::Json;

namespace {

std::string home() { return ResourceManager::writeablePath + ".update/"; }
std::string listFile() { return home() + "list.json"; }

std::vector<std::string> waitingFiles()
{
    std::vector<std::string> names;
    std::error_code error;
    for (fs::recursive_directory_iterator at(UpdateFolder::path(), error), end; !error && at != end; at.increment(error))
        if (at->is_regular_file(error)) names.push_back(at->path().lexically_relative(UpdateFolder::path()).generic_string());
    return names;
}

bool moveToItsPlace(const std::string& name)
{
    const auto target = writablePath(name);
    if (!target) return true;  // the rest of a file that was being written
    std::error_code error;
    fs::create_directories(fs::path(*target).parent_path(), error);
    fs::rename(UpdateFolder::path() + name, *target, error);
    if (error) engine::log("%s cannot be replaced: %s", target->c_str(), error.message().c_str());
    return !error;
}

void withdraw(const std::string& name)
{
    const auto target = writablePath(name);
    std::error_code error;
    if (target && ResourceManager::isFile(*target) && fs::remove(*target, error))
        engine::log("ASSETS_DELETE success %s", target->c_str());
}

// Every step may have been done before.
void follow(const Json& list)
{
    bool isWhole = true;
    for (const std::string& name : waitingFiles()) isWhole &= moveToItsPlace(name);
    for (const auto& [_, name] : list["withdrawn"].members()) withdraw(name.text());
    engine::files().forget();
    if (const std::string version = list["version"].text(); isWhole && !version.empty()) {
        engine::userDefaults().set(UpdateFolder::kVersion, version);
        engine::userDefaults().flush();
    }
    UpdateFolder::clear();
}

// Whatever else is missing only an update brings.
bool isFetchedWhenNeeded(const std::string& name)
{
    return name.starts_with("Map/") || name.starts_with("s_src/") || name.starts_with("Sound/");
}

// Until the update has come again the package's settings hold too: those of an update may name the version that is lost.
bool loseVersion()
{
    engine::log("files of version %s are lost", engine::userDefaults().text(UpdateFolder::kVersion).c_str());
    engine::userDefaults().remove(UpdateFolder::kVersion);
    if (!engine::userDefaults().flush()) return false;
    std::error_code error;
    fs::remove(ResourceManager::writeablePath + "GameConfig.plist", error);
    GameConfiguration::dispose();
    return true;
}

// They go last: as long as one is left, the next start begins anew.
void removeEmptyFiles()
{
    const std::vector<std::string> names = ResourceManager::emptyFiles();
    if (!std::ranges::all_of(names, isFetchedWhenNeeded) && !loseVersion()) return;
    for (const std::string& name : names) {
        engine::log("%s is empty and goes", name.c_str());
        std::error_code error;
        fs::remove(ResourceManager::writeablePath + name, error);
    }
    engine::files().forget();
}

}  // namespace

std::string UpdateFolder::path() { return home() + "files/"; }

// The list goes first: without it the files are worth nothing.
void UpdateFolder::clear()
{
    std::error_code error;
    fs::remove(listFile(), error);
    fs::remove_all(home(), error);
}

void UpdateFolder::place(const std::string& version, const std::vector<std::string>& withdrawn)
{
    std::error_code error;
    if (version.empty()) fs::remove(path() + "GameConfig.plist", error);
    Json list = Json::object(), names = Json::array();
    for (const std::string& name : withdrawn) names.add(name);
    list.set("application", shell().appVersion());
    list.set("version", version);
    list.set("withdrawn", names);
    sync();  // the list says that the files are here. Older phones have no syncfs().
    if (engine::writeLastingFile(listFile(), list.write()))
        follow(list);
    else
        clear();
}

// A list of another version of the application is out of date: its package brought newer files.
void UpdateFolder::recover()
{
    const auto bytes = engine::files().read(listFile());
    const auto list = bytes ? Json::parse(*bytes) : std::nullopt;
    if (list && (*list)["application"].text() == shell().appVersion())
        follow(*list);
    else
        clear();
    removeEmptyFiles();
}

}  // namespace zav
