#include "tools/world/Recipes.h"

#include <tinyxml.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "Net/BlowFish.h"
#include "core/resources/DeploymentSettings.h"
#include "tools/shared/Bytes.h"
#include "tools/world/Claims.h"

namespace fs = std::filesystem;

namespace tools {

// Says where a table is damaged, so that a slip is found when building and not in the game.
static void parse(TiXmlDocument& document, const fs::path& file)
{
    document.Parse(readBytes(file).c_str(), nullptr, TIXML_ENCODING_UTF8);
    if (document.Error() || !document.RootElement()) {
        throw std::runtime_error(file.string() + ":" + std::to_string(document.ErrorRow()) + ": " + document.ErrorDesc());
    }
}

// A table whose rows are told apart by more than their id says so in a comment among them.
static bool idsRepeat(const TiXmlElement& section)
{
    for (auto* node = section.FirstChild(); node; node = node->NextSibling()) {
        if (node->ToComment() && node->ValueStr().find("ids repeat") != std::string::npos) return true;
    }
    return false;
}

// The id of a row or text, and the key of a caption, stand once in their section.
static void claimRows(Claims& claims, const TiXmlElement& section, const std::string& within, const fs::path& file)
{
    const bool isKeyed = !idsRepeat(section);
    for (auto* row = section.FirstChildElement(); row; row = row->NextSiblingElement()) {
        const std::string place = file.string() + ":" + std::to_string(row->Row());
        const char* key = row->Attribute("id") ? row->Attribute("id") : row->Attribute("cn");
        if (key && isKeyed) claims.claim(row->ValueStr() + " " + key + within, place);
        if (row->FirstChildElement())
            claimRows(claims, *row, " (in " + place + ":" + std::to_string(row->Column()) + ")", file);
    }
}

// A table may stand in several files: then it is the rows of all of them under the first one's root.
static std::string table(const std::vector<fs::path>& files)
{
    TiXmlDocument all;
    Claims claims;
    for (const fs::path& file : files) {
        TiXmlDocument document;
        parse(document, file);
        claimRows(claims, *document.RootElement(), "", file);
        if (!all.RootElement()) {
            all = document;
        } else {
            for (auto* row = document.RootElement()->FirstChild(); row; row = row->NextSibling()) {
                all.RootElement()->InsertEndChild(*row);
            }
        }
    }
    claims.check();
    if (files.size() == 1) return readBytes(files[0]);
    TiXmlPrinter printer;
    all.Accept(&printer);
    return printer.Str();
}

std::vector<Recipe> recipes(const fs::path& world, const fs::path& code)
{
    std::map<std::string, std::vector<fs::path>> sources;  // by product, each list sorted
    for (const auto& entry : fs::recursive_directory_iterator(world)) {
        if (!entry.is_regular_file()) continue;
        fs::path name = entry.path().lexically_relative(world);
        const std::string folder = *name.begin();
        if (folder == "art") continue;
        if (folder == "Config" && name.extension() == ".xml") {
            const bool isPart = std::distance(name.begin(), name.end()) > 2;
            name = (isPart ? name.parent_path() : name).replace_extension(".dat");
        }
        if (name.extension() == ".lua") name.replace_extension(".dat");
        sources[name].push_back(entry.path());
    }

    std::vector<fs::path> texts;
    for (const auto& [product, files] : sources) {
        if (product.starts_with("Config/") || product.starts_with("UIStudio/"))
            texts.insert(texts.end(), files.begin(), files.end());
    }
    for (const auto& entry : fs::recursive_directory_iterator(code)) {
        if (entry.is_regular_file()) texts.push_back(entry.path());
    }
    std::vector<Recipe> all = artRecipes(world / "art", texts);  // first: painting takes longest
    const std::string key = zav::deploymentSetting("config_key");
    for (auto& [product, files] : sources) {
        std::sort(files.begin(), files.end());
        const bool isSecret = fs::path(product).extension() == ".dat";
        const auto make = [product = product, files = files, isSecret](const fs::path& package) {
            const std::string bytes = files[0].extension() == ".xml" ? table(files) : readBytes(files[0]);
            writeBytes(package / product, isSecret ? zav::g_pXmlBlowFish().encipher(bytes) : bytes);
        };
        all.push_back({{product}, files, make, isSecret ? key : ""});
    }
    return all;
}

}  // namespace tools
