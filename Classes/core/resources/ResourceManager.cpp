#include "core/resources/ResourceManager.h"

#include "core/app/Shell.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResTransfer.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/UserDefaults.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>

namespace fs = std::filesystem;
using engine::files;
using engine::log;

namespace zav {

namespace {
constexpr const char* kKept[] = {"Map", "s_src", "Sound", "Icon"};
constexpr const char* kOfOneVersion[] = {"Config", "UI", "scripts", "Fonts", "UIStudio"};

fs::file_type typeOf(const std::string& path)
{
    if (engine::Files::isInPackage(path)) return fs::file_type::none;
    std::error_code error;
    return fs::symlink_status(path, error).type();
}

void createFolders()
{
    for (const char* name : kKept) ResourceManager::createDirectory(ResourceManager::writeablePath + name);
    for (const char* name : kOfOneVersion) ResourceManager::createDirectory(ResourceManager::writeablePath + name);
}

void resetForNewVersion()
{
    engine::UserDefaults& saved = engine::userDefaults();
    std::string version = shell().appVersion();
    if (saved.text("UserDefault.xml-app-version") == version) return;

    ResourceManager::isFirstLanuch = true;
    ResourceManager::removeFile(ResourceManager::writeablePath + "GameConfig.plist");
    for (const char* name : kOfOneVersion) {
        std::string folder = ResourceManager::writeablePath + name;
        ResourceManager::removeFile(folder);
        ResourceManager::createDirectory(folder);
        log("%s 目录成功被清空", folder.c_str());
    }
    saved.set("UserDefault.xml-assets-version", GameConfiguration::getInstance()->getAssetsVersion());
    saved.set("UserDefault.xml-app-version", version);
    saved.set(ResTransfer::kPending, true);
    saved.flush();
}
}  // namespace

void ResourceManager::init()
{
    writeablePath = files().writablePath();
    files().setSearchPaths({writeablePath, shell().expansionDirectory()});
    createFolders();
    resetForNewVersion();
}

std::string ResourceManager::getFilefullpath(const std::string& name) { return files().fullPath(name); }

std::string ResourceManager::getOwnFile(const std::string& name, const std::string& shipped)
{
    const std::string found = files().fullPath(name), package = getAppResPath() + "/";
    const bool isOwn = found.starts_with(files().writablePath()) || engine::Files::isInPackage(found);
    return isOwn || !files().exists(package + shipped) ? found : package + name;
}

bool ResourceManager::isFileExist(const std::string& path) { return files().exists(path); }
bool ResourceManager::isDirectory(const std::string& path) { return typeOf(path) == fs::file_type::directory; }
bool ResourceManager::isFile(const std::string& path) { return typeOf(path) == fs::file_type::regular; }

bool ResourceManager::createDirectory(const std::string& path)
{
    std::error_code error;
    if (fs::exists(path, error)) return false;
    if (!fs::create_directory(path, error)) {
        log("创建文件夹失败 错误码 %d", error.value());
        return false;
    }
    log("%s 目录创建成功＊＊＊＊＊＊＊＊＊＊", path.c_str());
    return true;
}

bool ResourceManager::removeFile(const std::string& path)
{
    bool removed = shell().removeFile(path);
    files().forget();
    std::error_code error;
    if (fs::exists(fs::symlink_status(path, error))) {
        log("文件删除失败 %s", path.c_str());
        return false;
    }
    log("文件删除成功 %s", path.c_str());
    return removed;
}

std::vector<std::string> ResourceManager::emptyFiles()
{
    std::vector<std::string> names;
    const auto look = [&](const fs::path& file) {
        std::error_code error;
        if (fs::is_regular_file(file, error) && fs::file_size(file, error) == 0)
            names.push_back(file.lexically_relative(writeablePath).generic_string());
    };
    const auto lookInto = [&](const char* folder) {
        std::error_code error;
        for (fs::recursive_directory_iterator at(writeablePath + folder, error), end; !error && at != end; at.increment(error))
            look(at->path());
    };
    look(writeablePath + "GameConfig.plist");
    std::ranges::for_each(kKept, lookInto);
    std::ranges::for_each(kOfOneVersion, lookInto);
    return names;
}

int ResourceManager::copyFile(const std::string& source, const std::string& target)
{
    auto bytes = files().read(source);
    return bytes && engine::writeFile(target, *bytes) ? 0 : -1;
}

bool ResourceManager::createFile(const std::string& path, std::string_view bytes)
{
    if (!engine::writeFile(path, bytes)) {
        log("error_no 错误码%d", errno);
        return false;
    }
    log("%s 已创建", path.c_str());
    return true;
}

int ResourceManager::getFilePosInAppKit(const std::string& name)
{
    struct Form {
        const char *ending, *twins[2];
    };
    static constexpr Form forms[] = {{".pvr.ccz", {".png", ".pvr.zav"}}, {".png", {".zav", ".pvr.ccz"}}};
    if (files().exists(name)) return 0;
    for (const Form& form : forms) {
        if (name.find(form.ending) == name.npos) continue;
        for (const char* twin : form.twins) {
            std::string other = name;
            string_replace(other, form.ending, twin);
            if (files().exists(other)) return 0;
        }
        return -1;
    }
    return -1;
}

void ResourceManager::string_replace(std::string& text, std::string_view from, std::string_view to)
{
    if (from.empty()) return;
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

std::string ResourceManager::getExternalSDPath() { return shell().externalStoragePath(); }

std::string getAppResPath() { return "assets"; }
std::string getAppPath() { return files().packagePath(); }

}  // namespace zav
