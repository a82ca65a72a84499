#include "tools/art/List.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

#include "tools/shared/Bytes.h"

namespace tools {

Layer::Layer(std::string shape, std::vector<std::string> words, std::string place)
    : shape(std::move(shape)), place(std::move(place))
{
    for (std::string& word : words) {
        const size_t equals = word.find('=');
        if (word[0] == '"') {
            texts_.push_back(word.substr(1));
        } else if (const auto color = Paint::named(word)) {
            colors_.push_back(*color);
        } else if (equals != word.npos) {
            options_[word.substr(0, equals)] = word.substr(equals + 1);
        } else {
            words_.push_back(std::move(word));
        }
    }
}

bool Layer::has(const std::string& word) const
{
    read_.insert(word);
    return std::find(words_.begin(), words_.end(), word) != words_.end();
}

std::string Layer::one(std::initializer_list<const char*> choices) const
{
    std::string found = *choices.begin();
    for (const char* choice : choices) {
        if (has(choice)) found = choice;
    }
    return found;
}

std::string Layer::option(const std::string& key, std::string fallback) const
{
    read_.insert(key);
    const auto found = options_.find(key);
    return found == options_.end() ? std::move(fallback) : found->second;
}

std::vector<double> Layer::numbers(const std::string& key) const
{
    std::vector<double> all;
    std::istringstream in(option(key, ""));
    for (std::string part; std::getline(in, part, ',');) {
        char* end = nullptr;
        all.push_back(strtod(part.c_str(), &end));
        if (*end || part.empty()) throw Mistake(place, key + "= wants numbers");
    }
    return all;
}

double Layer::number(const std::string& key, double fallback) const
{
    const auto all = numbers(key);
    return all.empty() ? fallback : all[0];
}

Paint Layer::color(size_t index, std::string_view fallback) const
{
    return index < colors_.size() ? colors_[index] : Paint::named(fallback).value();
}

std::string Layer::text() const { return texts_.empty() ? "" : texts_[0]; }

void Layer::checkAllRead() const
{
    for (const std::string& word : words_) {
        if (!read_.contains(word)) throw Mistake(place, shape + " knows no \"" + word + "\"");
    }
    for (const auto& [key, value] : options_) {
        if (!read_.contains(key)) throw Mistake(place, shape + " knows no \"" + key + "=\"");
    }
}

// Words, with a text in double quotes as one word that keeps its first quote; "|" stands alone.
static std::vector<std::string> split(const std::string& line, const std::string& place)
{
    std::vector<std::string> words;
    for (size_t at = 0; (at = line.find_first_not_of(" \t\r", at)) != line.npos;) {
        if (line[at] == '#' && (at + 1 == line.size() || line[at + 1] == ' ')) break;  // a remark; #rrggbb is a colour
        size_t end = line[at] == '"' ? line.find('"', at + 1) : line.find_first_of(" \t\r", at);
        if (line[at] == '"' && end == line.npos) throw Mistake(place, "a text without its second quote");
        words.push_back(line.substr(at, end - at));
        at = end == line.npos ? line.size() : end + (line[at] == '"');
    }
    return words;
}

static Entry doing(Entry figure, const std::string& action, int frames)
{
    figure.name += "_" + action;
    figure.frames = frames;
    for (Layer& layer : figure.layers) layer.give("action", action);
    return figure;
}

std::vector<Entry> actionsOf(const Entry& figure)
{
    static const std::pair<const char*, int> kActions[] = {{"proidle", 12}, {"run", 8},        {"zazenidle", 12},
                                                           {"npcidle", 12}, {"fightidle", 12}, {"hurt", 6}};
    std::vector<Entry> entries;
    for (const auto& [action, frames] : kActions) entries.push_back(doing(figure, action, frames));
    entries.back().layers.emplace_back("flash", std::vector<std::string>(), figure.place);
    return entries;
}

const Move* moveCalled(const std::string& action)
{
    static const std::map<std::string, Move> kMoves = {
        {"attack", {10, {5}}}, {"twice", {14, {5, 9}}}, {"thrice", {18, {5, 9, 13}}}, {"smash", {16, {9}}}, {"cast", {18, {9}}},
    };
    return kMoves.contains(action) ? &kMoves.at(action) : nullptr;
}

std::vector<Entry> movesOf(const Entry& figure)
{
    constexpr double kRoom = 60, kFeet = 0.95;
    std::ostringstream box;
    box << kRoom << ',' << kRoom * kFeet << ',' << figure.width << ',' << figure.height;

    std::vector<Entry> entries;
    std::istringstream names(figure.layers.at(0).option("moves", ""));
    for (std::string name; std::getline(names, name, ',');) {
        const Move* move = moveCalled(name);
        if (!move) throw Mistake(figure.place, "no move is called \"" + name + "\"");
        Entry& entry = entries.emplace_back(doing(figure, name, move->frames));
        entry.width += 2 * kRoom, entry.height += kRoom;
        entry.layers[0].give("box", box.str());
    }
    return entries;
}

std::vector<Entry> readList(const std::filesystem::path& file)
{
    std::vector<Entry> entries;
    std::istringstream in(readBytes(file));
    int row = 0;
    for (std::string line; std::getline(in, line);) {
        const std::string place = file.string() + ":" + std::to_string(++row);
        const std::vector<std::string> words = split(line, place);
        if (words.empty()) continue;

        Entry entry{.name = words[0], .place = place, .line = line};
        if (const size_t star = entry.name.find('*'); star != std::string::npos) {
            entry.frames = atoi(entry.name.c_str() + star + 1);
            entry.name.resize(star);
        }
        if (words.size() < 3 || sscanf(words[1].c_str(), "%lfx%lf", &entry.width, &entry.height) != 2) {
            throw Mistake(place, "a line is: name 40x20 shape words...");
        }
        for (size_t at = 2; at < words.size(); ++at) {
            std::string shape = words[at];
            std::vector<std::string> rest;
            while (++at < words.size() && words[at] != "|") rest.push_back(words[at]);
            entry.layers.emplace_back(std::move(shape), std::move(rest), place);
        }
        entries.push_back(std::move(entry));
    }
    return entries;
}

}  // namespace tools
