#pragma once
// Melodies and effects as text, played by a few simple instruments. sandbox/world/art/Sound/ shows how they are written.
#include <filesystem>
#include <string>
#include <vector>

namespace tools {

inline constexpr int kSampleRate = 44100;

struct Tune {
    std::string name, text;  // as written, with its tracks
    double tempo = 100;      // beats a minute
    bool isLoop = false;     // what rings on at the end sounds over the beginning
    struct Track {
        std::string place, instrument, notes;
        double volume = 1;
    };
    std::vector<Track> tracks;
};

std::vector<Tune> readTunes(const std::filesystem::path& file);
std::vector<float> play(const Tune& tune);  // one channel, at most 1 loud

void writeM4a(const std::filesystem::path& file, const std::vector<float>& samples);

}  // namespace tools
