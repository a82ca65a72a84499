#include "core/resources/keepDownload.h"

#include "core/resources/DeploymentSettings.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/io/Json.h"
#include "engine/io/PropertyList.h"

#include <algorithm>
#include <array>

namespace zav {

static constexpr const char* kSettings = "GameConfig.plist";

static std::string inSmallLetters(std::string_view text)
{
    std::string small(text);
    for (char& letter : small) letter = char(std::tolower(uint8_t(letter)));
    return small;
}

static bool isWebPage(std::string_view bytes)
{
    const std::string start = inSmallLetters(bytes.substr(0, 512));
    const size_t first = start.find_first_not_of("\xef\xbb\xbf \t\r\n");
    if (first == start.npos || start[first] != '<') return false;
    return std::ranges::any_of(std::array{"<html", "<head", "<body", "<script", "<meta ", "<!doctype html"},
                               [&](const char* tag) { return start.find(tag) != start.npos; });
}

// A page of a public network, or nothing. Such settings would leave the game without any server, and so without the update
// that mends it; any other file would stay until a later version lists it again.
static bool isBroken(const std::string& name, const std::string& bytes)
{
    if (bytes.empty() || (isWebPage(bytes) && !name.ends_with(".html") && !name.ends_with(".htm"))) return true;
    if (name.starts_with("Config/") && name.ends_with(".dat")) return bytes.size() % 8 != 0;  // enciphered
    if (name.starts_with("UIStudio/") && (name.ends_with(".json") || name.ends_with(".ExportJson")))
        return !engine::Json::parse(bytes);
    if (name != kSettings) return false;
    const auto settings = engine::PropertyList::parse(bytes);
    return !settings || (*settings)["server"].entries().empty();
}

// A script may ask for others anywhere. Not every file system tells "Scripts" from "scripts".
static bool decidesWhatRuns(const std::string& name)
{
    const std::string small = inSmallLetters(name);
    return small.starts_with("scripts/") || small == inSmallLetters(kSettings) ||
           (small.ends_with(".dat") && !name.starts_with("Config/"));
}

bool mayKeep(const std::string& name, const engine::HttpResponse& answer)
{
    return !decidesWhatRuns(name) || answer.trusted || deploymentSetting("scripts_over_http") == "true";
}

Kept keepDownload(const std::string& folder, const std::string& name, const engine::HttpResponse& answer)
{
    const auto leaveOut = [&](const char* why, Kept kept) {
        engine::log("%s from %s is not taken: %s", name.c_str(), answer.url.c_str(), why);
        return kept;
    };
    if (!mayKeep(name, answer)) return leaveOut("it came unprotected", Kept::settled);
    if (answer.body.empty() && name.ends_with(".conf")) return leaveOut("it is empty", Kept::settled);
    if (isBroken(name, answer.body)) return leaveOut("it is not that kind of file", Kept::broken);
    return ResourceManager::createFile(folder + name, answer.body) ? Kept::settled : Kept::noRoom;
}

}  // namespace zav
