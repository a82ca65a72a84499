#include "tools/sound/Tune.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <random>
#include <sstream>
#include <stdexcept>
#include <tuple>

#include "tools/shared/Bytes.h"

namespace tools {

namespace {
constexpr double kTurn = 2 * M_PI;

// Sound of one note at a time since its start; `length` is how long the note is held. All in seconds.
struct Instrument {
    double tail;  // rings on for so long
    std::function<double(double time, double pitch, double length)> wave;
};

double noise(double time)  // the same at every run
{
    const double value = std::sin(time * kSampleRate * 12.9898) * 43758.5453;
    return 2 * (value - std::floor(value)) - 1;
}

const std::map<std::string, Instrument> kInstruments = {
    {"koto",
     {1.6,
      [](double t, double pitch, double) {
          double sum = 0;
          for (int k = 1; k <= 7; ++k) sum += std::sin(kTurn * pitch * k * t) / k * std::exp(-t * (1.8 + k * 1.5));
          return 0.5 * sum * std::min(1., t * 600);
      }}},
    {"flute",
     {0.15,
      [](double t, double pitch, double length) {
          const double sway = 1 + 0.0035 * std::sin(kTurn * 5.2 * t) * std::min(1., t * 3);
          const double shape = std::min(1., t * 14) * std::clamp((length + 0.15 - t) / 0.15, 0., 1.);
          const double phase = kTurn * pitch * sway * t;
          return 0.33 * shape * (std::sin(phase) + 0.28 * std::sin(2 * phase) + 0.08 * std::sin(3 * phase) + 0.035 * noise(t));
      }}},
    {"bass",
     {0.7,
      [](double t, double pitch, double) {
          return 0.6 * std::exp(-t * 3) * (std::sin(kTurn * pitch * t) + 0.3 * std::sin(kTurn * 2 * pitch * t)) *
                 std::min(1., t * 200);
      }}},
    {"drum",
     {0.7,
      [](double t, double pitch, double) {
          const double phase = kTurn * pitch * (t + 0.03 * (1 - std::exp(-t * 40)));
          return std::exp(-t * 7) * std::sin(phase) + 0.25 * std::exp(-t * 90) * noise(t);
      }}},
    {"wood",
     {0.1,
      [](double t, double pitch, double) {
          return 0.6 * std::exp(-t * 55) * std::sin(kTurn * pitch * t + 0.6 * std::sin(kTurn * 2.4 * pitch * t));
      }}},
    {"bell",
     {1.8,
      [](double t, double pitch, double) {
          double sum = 0;
          for (const auto& [part, fade] : {std::pair{1., 2.}, {2.0, 3.}, {2.76, 4.5}, {5.4, 8.}})
              sum += std::exp(-t * fade) * std::sin(kTurn * pitch * part * t);
          return 0.3 * sum * std::min(1., t * 900);
      }}},
    {"wind",
     {0.12,
      [](double t, double pitch, double length) {  // a blade through the air: noise that swells and falls
          const double part = std::min(1., t / (length + 0.12)), shape = std::sin(M_PI * std::sqrt(part));
          return 0.5 * shape * shape * noise(std::floor(t * pitch * 8) / (pitch * 8));
      }}},
    {"hit",
     {0.25,
      [](double t, double pitch, double) {
          return std::exp(-t * 18) *
                 (0.7 * noise(std::floor(t * 9000) / 9000) * std::exp(-t * 25) + std::sin(kTurn * pitch * (1 - t) * t));
      }}},
};

double pitchOf(const std::string& note, const std::string& place)  // "F#4"; A4 is 440 Hz
{
    const size_t step = std::string("C D EF G A B").find(note[0]);
    const bool isSharp = note.size() > 1 && note[1] == '#';
    if (step == std::string::npos || note.size() != 2u + isSharp || !isdigit(note.back())) {
        throw std::runtime_error(place + ": no note is called \"" + note + "\"");
    }
    return 440 * std::pow(2, (double(step) + isSharp - 9) / 12 + (note.back() - '4'));
}

void echo(std::vector<float>& samples, bool isLoop)
{
    const size_t delay = kSampleRate * 27 / 100;
    const std::vector<float> dry = samples;
    float volume = 1;
    for (size_t back = delay; back <= 3 * delay && back < dry.size(); back += delay) {
        volume *= 0.24f;
        for (size_t i = isLoop ? 0 : back; i < dry.size(); ++i)
            samples[i] += volume * dry[i >= back ? i - back : i + dry.size() - back];
    }
}
}  // namespace

std::vector<Tune> readTunes(const std::filesystem::path& file)
{
    std::vector<Tune> tunes;
    std::istringstream in(readBytes(file));
    int row = 0;
    for (std::string line; std::getline(in, line);) {
        const std::string place = file.string() + ":" + std::to_string(++row);
        const bool isTrack = line.starts_with(' ');
        std::istringstream words(line);
        std::string word;
        if (line[0] == '#' || !(words >> word)) continue;
        if (isTrack && tunes.empty()) throw std::runtime_error(place + ": a track belongs under a name");
        if (!isTrack) tunes.push_back({.name = word});
        Tune& tune = tunes.back();
        if (isTrack) tune.tracks.push_back({.place = place, .instrument = word});
        tune.text += line + "\n";
        while (words >> word) {
            if (word == "loop") {
                tune.isLoop = true;
            } else if (word.starts_with("tempo=")) {
                tune.tempo = atof(word.c_str() + 6);
            } else if (isTrack && word.starts_with("volume=")) {
                tune.tracks.back().volume = atof(word.c_str() + 7);
            } else if (isTrack) {
                tune.tracks.back().notes += word + " ";
            } else {
                throw std::runtime_error(place + ": a name knows loop and tempo=, not \"" + word + "\"");
            }
        }
    }
    return tunes;
}

std::vector<float> play(const Tune& tune)
{
    struct Note {
        double start, length, pitch, volume;
        const Instrument* instrument;
    };
    std::vector<Note> notes;
    double end = 0, tail = 0;
    std::vector<std::pair<size_t, double>> tracks;  // where each begins among the notes, and its length
    for (const Tune::Track& track : tune.tracks) {
        const auto instrument = kInstruments.find(track.instrument);
        if (instrument == kInstruments.end())
            throw std::runtime_error(track.place + ": no instrument is called \"" + track.instrument + "\"");
        tracks.emplace_back(notes.size(), 0);
        double time = 0;
        std::istringstream in(track.notes);
        for (std::string word; in >> word;) {
            if (word == "|") continue;  // bars are for the eye
            const size_t colon = word.find(':');
            const double length = (colon == word.npos ? 1 : atof(word.c_str() + colon + 1)) * 60 / tune.tempo;
            std::istringstream chord(word.substr(0, colon));
            for (std::string note; std::getline(chord, note, '+');) {
                if (note != "-") notes.push_back({time, length, pitchOf(note, track.place), track.volume, &instrument->second});
            }
            time += length;
        }
        tracks.back().second = time;
        end = std::max(end, time);
        tail = std::max(tail, instrument->second.tail);
    }

    std::map<std::tuple<const Instrument*, double, double>, std::vector<float>> heard;  // most notes come back often
    const auto sound = [&heard](const Note& note) -> const std::vector<float>& {
        std::vector<float>& wave = heard[{note.instrument, note.pitch, note.length}];
        if (wave.empty()) {
            wave.resize(size_t((note.length + note.instrument->tail) * kSampleRate) + 1);
            for (size_t s = 0; s < wave.size(); ++s)
                wave[s] = float(note.instrument->wave(double(s) / kSampleRate, note.pitch, note.length));
        }
        return wave;
    };
    std::vector<float> samples(size_t((end + (tune.isLoop ? 0 : tail)) * kSampleRate));
    for (size_t track = 0; track < tracks.size(); ++track) {
        const size_t last = track + 1 < tracks.size() ? tracks[track + 1].first : notes.size();
        for (double shift = 0; tracks[track].second > 0 && shift < end - 0.01;
             shift += tracks[track].second) {  // a short track repeats
            for (size_t i = tracks[track].first; i < last; ++i) {
                size_t at = size_t((shift + notes[i].start) * kSampleRate);
                for (const float value : sound(notes[i])) {
                    if (at >= samples.size()) {
                        if (!tune.isLoop) break;
                        at -= samples.size();
                    }
                    samples[at++] += value * float(notes[i].volume);
                }
            }
        }
    }
    echo(samples, tune.isLoop);
    float loudest = 0.001f;
    for (const float sample : samples) loudest = std::max(loudest, std::abs(sample));
    for (float& sample : samples) sample *= 0.8f / loudest;
    return samples;
}

}  // namespace tools
