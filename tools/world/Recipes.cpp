#include "tools/world/Recipes.h"

#include <tinyxml.h>

#include <algorithm>
#include <iostream>
#include <map>
#include <stdexcept>

#include "Net/BlowFish.h"
#include "tools/shared/Bytes.h"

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

static std::string table(const fs::path& file)
{
    TiXmlDocument document;
    parse(document, file);
    return readBytes(file);
}

// One table in several files: the rows of all of them under the first one's root. Two rows of one key are a slip.
static std::string joined(const std::vector<fs::path>& files)
{
    TiXmlDocument all;
    std::map<std::string, fs::path> owners;
    for (const fs::path& file : files) {
        TiXmlDocument document;
        parse(document, file);
        for (auto* row = document.RootElement()->FirstChildElement(); row; row = row->NextSiblingElement()) {
            const char* key = row->Attribute("id") ? row->Attribute("id") : row->Attribute("cn");
            const auto [owner, isNew] = owners.try_emplace(key ? key : "", file);
            if (key && !isNew) std::cerr << file.string() << ": " << key << " stands in " << owner->second.string() << " too\n";
        }
        if (!all.RootElement()) {
            all = document;
        } else {
            for (auto* row = document.RootElement()->FirstChild(); row; row = row->NextSibling()) {
                all.RootElement()->InsertEndChild(*row);
            }
        }
    }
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
        if (folder == "scripts") name.replace_extension(".dat");
        sources[name].push_back(entry.path());
    }

    std::vector<fs::path> texts;
    for (const auto& [product, files] : sources) {
        if (product.starts_with("Config/") || product.starts_with("UIStudio/"))
            texts.insert(texts.end(), files.begin(), files.end());
    }
    for (const auto& entry : fs::recursive_directory_iterator(code)) {
        if (entry.path().extension() == ".cpp") texts.push_back(entry.path());
    }
    std::vector<Recipe> all = artRecipes(world / "art", texts);  // first: painting takes longest
    for (auto& [product, files] : sources) {
        std::sort(files.begin(), files.end());
        const auto make = [product = product, files = files](const fs::path& package) {
            std::string bytes = files.size() > 1                 ? joined(files)
                                : files[0].extension() == ".xml" ? table(files[0])
                                                                 : readBytes(files[0]);
            const bool isSecret = fs::path(product).extension() == ".dat";
            writeBytes(package / product, isSecret ? zav::g_pXmlBlowFish().encipher(bytes) : bytes);
        };
        all.push_back({{product}, files, make});
    }
    return all;
}

}  // namespace tools
