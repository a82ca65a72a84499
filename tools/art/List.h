#pragma once
// Reads the text lists of pictures: sandbox/world/art/README.md shows how they are written.
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "tools/art/Brush.h"

namespace tools {

// One layer of a picture: a shape with its words. What a shape does not ask for is a slip and reported.
class Layer {
public:
    Layer(std::string shape, std::vector<std::string> words, std::string place);

    std::string shape, place;  // place: file and line
    bool has(const std::string& word) const;
    std::string one(std::initializer_list<const char*> choices) const;  // the one that is there, or the first
    double number(const std::string& key, double fallback) const;       // key=7
    std::vector<double> numbers(const std::string& key) const;          // key=7,3
    std::string option(const std::string& key, std::string fallback) const;
    Paint color(size_t index, std::string_view fallback) const;  // the colour words in their order
    std::string text() const;                                    // in double quotes
    void checkAllRead() const;
    void makePortrait() { words_.push_back("head"), give("inset", "4"), give("r", "5"); }
    void give(const std::string& key, std::string value) { options_[key] = std::move(value), read_.insert(key); }

private:
    std::vector<std::string> words_, texts_;
    std::vector<Paint> colors_;
    std::map<std::string, std::string> options_;
    mutable std::set<std::string> read_;
};

struct Entry {
    std::string name, place, line;
    int frames = 0;  // 0: a single picture; else NAME_1, NAME_2, ...
    double width = 0, height = 0;
    std::vector<Layer> layers;
};

struct Mistake : std::runtime_error {
    Mistake(const std::string& place, const std::string& what) : std::runtime_error(place + ": " + what) {}
};

std::vector<Entry> readList(const std::filesystem::path& file);

// All that a figure can do on a map, and standing and reeling in a battle: NAME_run, NAME_hurt, ...
std::vector<Entry> actionsOf(const Entry& figure);

// A way to strike. The figure's picture has more room around it meanwhile.
struct Move {
    int frames;
    std::vector<int> blows;  // the frames, from 0, in which it hits
};
const Move* moveCalled(const std::string& action);  // null: that is no move
std::vector<Entry> movesOf(const Entry& figure);    // those that its line names: moves=attack,smash

}  // namespace tools
