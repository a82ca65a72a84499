// Builds the game's package from the practice world: world SOURCE PACKAGE CODE. Makes only what changed, all cores at once.
#include <algorithm>
#include <atomic>
#include <fstream>
#include <iostream>
#include <map>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include "tools/shared/Bytes.h"
#include "tools/shared/Secret.h"
#include "tools/world/Recipes.h"

namespace fs = std::filesystem;

// Changes whenever the recipe's result may.
static std::string fingerprint(const tools::Recipe& recipe)
{
    // Hashes the recipe's detail, this program and each source's path, write time and size.
    // Contents of sources are not read, so touching a file is enough to have its products made
    // again.
    std::ostringstream text;
    text << recipe.detail;
    const auto add = [&](const fs::path& file) {
        text << file.string() << ' ' << int64_t(fs::last_write_time(file).time_since_epoch().count()) << ' '
             << fs::file_size(file) << ' ';
    };
    // Covers the recipes' own code: a rebuilt program with other bytes outdates every note. Being
    // static, it is read once and shared by the workers.
    static const size_t self = std::hash<std::string>{}(tools::readBytes("/proc/self/exe"));  // the same in every clone
    text << self << ' ';
    for (const fs::path& source : recipe.sources) add(source);
    return std::to_string(std::hash<std::string>{}(text.str()));
}

static std::map<std::string, std::string> readNotes(const fs::path& file)
{
    std::map<std::string, std::string> notes;
    std::ifstream in(file);
    // The print holds no spaces, so the rest of the line is the product, spaces included. A
    // missing notes file gives an empty map, and everything with products is made.
    for (std::string print, product; in >> print && std::getline(in >> std::ws, product);) notes[product] = print;
    return notes;
}

static void removeStrangers(const fs::path& package, const std::set<std::string>& products)
{
    // Collected first, since removing files during the walk could disturb the iterator. Emptied
    // folders stay.
    std::vector<fs::path> strangers;
    for (const auto& entry : fs::recursive_directory_iterator(package)) {
        const bool belongs = products.contains(entry.path().lexically_relative(package));
        if (entry.is_regular_file() && !belongs) strangers.push_back(entry.path());
    }
    for (const fs::path& stranger : strangers) fs::remove(stranger);
}

int main(int count, char** arguments)
try {
    if (count != 4) return std::cerr << "world sandbox/world PACKAGE Classes\n", 2;
    // PACKAGE "out/game" keeps its notes in "out/game.made", beside the package, where
    // removeStrangers doesn't walk.
    const fs::path world = fs::canonical(arguments[1]), package = arguments[2], notesFile = package.string() + ".made";
    fs::create_directories(package);
    tools::useDeploymentSettings(world / "deployment.plist");
    const auto notes = readNotes(notesFile);
    const std::vector<tools::Recipe> recipes = tools::recipes(world, arguments[3]);

    std::mutex lock;
    std::ostringstream newNotes;
    std::set<std::string> products;
    std::atomic<size_t> next = 0, made = 0, failed = 0;
    const auto work = [&] {
        // Each worker claims its own index: with 3 recipes, 0, 1 and 2 are handed out once, and 3
        // or more ends a worker.
        for (size_t i; (i = next++) < recipes.size();) {
            const tools::Recipe& recipe = recipes[i];
            const std::string print = fingerprint(recipe);
            // One missing or outdated product makes the whole recipe run again.
            const bool isFresh = std::ranges::all_of(recipe.products, [&](const std::string& product) {
                const auto note = notes.find(product);
                return note != notes.end() && note->second == print && fs::exists(package / product);
            });
            try {
                // Runs without the lock, so recipes must bear being made side by side.
                if (!isFresh) recipe.make(package), ++made;
            } catch (const std::exception& error) {
                std::lock_guard guard(lock);
                std::cerr << error.what() << "\n";
                ++failed;
                // Leaves no note, so the next run tries this recipe again.
                continue;
            }
            std::lock_guard guard(lock);
            // Fresh recipes are noted too, because the notes file is rewritten whole.
            for (const std::string& product : recipe.products) {
                newNotes << print << ' ' << product << '\n';
                if (!products.insert(product).second) std::cerr << product << ": made twice\n", ++failed;
            }
        }
    };
    std::vector<std::thread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(work);
    for (std::thread& worker : workers) worker.join();

    // A failed recipe's products aren't in the set, so cleaning up now would delete their earlier
    // files.
    if (!failed) removeStrangers(package, products);
    tools::writeBytes(notesFile, newNotes.str());
    if (made) std::cout << "package: " << made << " of " << recipes.size() << " made\n";
    return failed ? 1 : 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
