#include "engine/io/Files.h"

#include "engine/base/Log.h"

#include <sys/stat.h>
#include <unistd.h>
#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <shared_mutex>
#include <unordered_map>

namespace fs = std::filesystem;

namespace engine {

namespace {
constexpr std::string_view kPackage = "assets/";  // how the full path of a file in the package begins

struct State {
    std::shared_mutex lock;           // guards all but the two places, which are set once
    std::string package = "assets/";  // the folder that stands for the package
    std::string writable;
    std::vector<std::string> folders;
    std::unordered_map<std::string, std::string> found;
    int forgotten = 0;  // times: what was searched for before that is out of date

    void forget()
    {
        found.clear();
        ++forgotten;
    }
};
State& state()
{
    static auto* all = new State;
    return *all;
}

std::string withSlash(std::string folder)
{
    if (!folder.empty() && folder.back() != '/') folder += '/';
    return folder;
}

// Where a full path really lies.
std::string diskPath(const std::string& full)
{
    return Files::isInPackage(full) ? state().package + full.substr(kPackage.size()) : full;
}

bool isFile(const std::string& full)
{
    std::error_code error;
    return fs::is_regular_file(diskPath(full), error);
}

std::string search(const std::string& name, const std::vector<std::string>& folders)
{
    if (name.starts_with('/') || Files::isInPackage(name)) return isFile(name) ? name : "";
    for (const std::string& folder : folders) {
        std::string full = (folder.starts_with('/') ? folder : std::string(kPackage) + folder) + name;
        if (isFile(full)) return full;
    }
    std::string full = std::string(kPackage) + name;
    return isFile(full) ? full : "";
}

// The full path, or "" when there is no such file.
std::string find(std::string_view asked)
{
    if (asked.empty()) return "";
    std::string name(asked);
    std::vector<std::string> folders;
    int forgotten;
    {
        std::shared_lock guard(state().lock);
        if (auto at = state().found.find(name); at != state().found.end()) return at->second;
        folders = state().folders;
        forgotten = state().forgotten;
    }
    std::string full = search(name, folders);
    if (full.empty()) return "";
    std::unique_lock guard(state().lock);
    if (forgotten == state().forgotten) state().found.emplace(std::move(name), full);
    return full;
}
}  // namespace

Files& files()
{
    static Files all;
    return all;
}

void Files::setPlaces(std::string packageFolder, std::string writableFolder)
{
    packageFolder = withSlash(std::move(packageFolder));
    writableFolder = withSlash(std::move(writableFolder));
    std::unique_lock guard(state().lock);
    // A phone's next activity names the same again, and a worker may be reading them.
    if (state().package != packageFolder) state().package = std::move(packageFolder);
    if (state().writable != writableFolder) state().writable = std::move(writableFolder);
    state().forget();
}

const std::string& Files::packagePath() const { return state().package; }
const std::string& Files::writablePath() const { return state().writable; }

void Files::setSearchPaths(std::vector<std::string> folders)
{
    std::erase(folders, "");
    std::ranges::transform(folders, folders.begin(), withSlash);
    std::unique_lock guard(state().lock);
    state().folders = std::move(folders);
    state().forget();
}

std::vector<std::string> Files::searchPaths() const
{
    std::shared_lock guard(state().lock);
    return state().folders;
}

std::string Files::fullPath(std::string_view name) const
{
    std::string full = find(name);
    return full.empty() ? std::string(name) : full;
}

bool Files::exists(std::string_view name) const { return !find(name).empty(); }

void Files::forget()
{
    std::unique_lock guard(state().lock);
    state().forget();
}

std::optional<std::string> Files::read(std::string_view name) const
{
    std::string bytes;
    if (!read(name, bytes)) return std::nullopt;
    return bytes;
}

bool Files::read(std::string_view name, std::string& bytes) const
{
    std::string full = find(name);
    if (full.empty()) return false;
    std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(diskPath(full).c_str(), "rb"), std::fclose);
    if (!file) return false;
    std::setvbuf(file.get(), nullptr, _IONBF, 0);  // it is read in one go
    struct stat about;                             // of the opened file: the name may mean another one by now
    bytes.resize(fstat(fileno(file.get()), &about) == 0 ? size_t(about.st_size) : 0);
    size_t length = 0;
    while (size_t got = std::fread(bytes.data() + length, 1, bytes.size() - length, file.get())) length += got;
    bytes.resize(length);
    return !std::ferror(file.get());
}

std::vector<std::string> Files::packageEntries() const
{
    std::vector<std::string> entries;
    std::error_code error;
    for (fs::recursive_directory_iterator at(state().package, error), end; !error && at != end; at.increment(error))
        if (at->is_regular_file(error)) entries.push_back(at->path().lexically_relative(state().package).generic_string());
    std::ranges::sort(entries);
    return entries;
}

bool Files::isInPackage(std::string_view fullPath) { return fullPath.starts_with(kPackage); }

static bool writeWhole(const std::string& path, std::string_view bytes, bool isLasting)
{
    static std::atomic<unsigned> count{0};  // two threads may write one file: each needs a temporary one of its own
    auto failed = [&](int why) {
        log("%s cannot be written: %s", path.c_str(), std::strerror(why));
        errno = why;
        return false;
    };
    if (Files::isInPackage(path)) return failed(EROFS);

    std::error_code error;
    if (fs::path folder = fs::path(path).parent_path(); !folder.empty()) fs::create_directories(folder, error);
    std::string temporary = path + ".new" + std::to_string(count++);
    FILE* file = std::fopen(temporary.c_str(), "wb");
    if (!file) return failed(errno);
    bool written = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size();
    if (isLasting) written = written && std::fflush(file) == 0 && fsync(fileno(file)) == 0;
    written = std::fclose(file) == 0 && written;
    if (!written || std::rename(temporary.c_str(), path.c_str()) != 0) {
        int why = errno;
        std::remove(temporary.c_str());
        return failed(why);
    }
    files().forget();  // a name found in the package until now may mean this file
    return true;
}

bool writeFile(const std::string& path, std::string_view bytes) { return writeWhole(path, bytes, false); }
bool writeLastingFile(const std::string& path, std::string_view bytes) { return writeWhole(path, bytes, true); }

}  // namespace engine
