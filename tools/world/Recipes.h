#pragma once
// Which files of the game's package are made from which sources of the practice world, and how.
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace tools {

struct Recipe {
    std::vector<std::string> products;           // names in the package, "Config/item.dat"
    std::vector<std::filesystem::path> sources;  // made again when one changed
    std::function<void(const std::filesystem::path& package)> make;
    std::string detail = {};  // what else it is made from
};

// `code`: a folder whose texts the game shows too.
std::vector<Recipe> recipes(const std::filesystem::path& world, const std::filesystem::path& code);

// `texts`: the files whose characters the bitmap fonts must have.
std::vector<Recipe> artRecipes(const std::filesystem::path& art, const std::vector<std::filesystem::path>& texts);

}  // namespace tools
