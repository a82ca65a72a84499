#include "desktop/tour/playTour.h"

#include "desktop/tour/Tour.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <thread>

namespace desktop {

namespace fs = std::filesystem;

namespace {

TourParts partsCalled(const std::string& name)
{
    TourParts parts = tourParts();
    const bool isWholeName = std::ranges::count(parts, name, &TourPart::name) > 0;
    std::erase_if(parts, [&](const TourPart& part) { return isWholeName ? part.name != name : !part.name.starts_with(name); });
    return parts;
}

int play(const TourPart& part, const fs::path& folder, engine::Size pixels, unsigned lag)
{
    fs::create_directories(folder);
    for (const auto& old : fs::directory_iterator(folder))
        if (old.path().extension() == ".png") fs::remove(old);
    Tour tour({folder, pixels, lag});
    try {
        part.play(tour);
        tour.finish();
    } catch (const std::exception& stuck) {
        std::printf("%s is stuck after picture %d: %s\n  See stuck.png and log.txt in %s\n", part.name.c_str(), tour.pictures(),
                    stuck.what(), folder.c_str());
        tour.pictureOfTheEnd();
        return 1;
    }
    std::printf("%s: %d pictures in %s\n", part.name.c_str(), tour.pictures(), folder.c_str());
    return 0;
}

size_t partsAtOnce()
{
    const char* jobs = std::getenv("JOBS");
    return size_t(std::max(1, jobs ? std::atoi(jobs) : int(std::thread::hardware_concurrency())));
}

}  // namespace

int playTour(const std::string& folder, const std::string& name, engine::Size pixels, unsigned lag)
{
    const TourParts parts = partsCalled(name);
    if (parts.empty()) {
        std::fprintf(stderr, "The tour has no part \"%s\". It has:", name.c_str());
        for (const TourPart& part : tourParts()) std::fprintf(stderr, " %s", part.name.c_str());
        std::fprintf(stderr, "\n");
        return 2;
    }
    if (parts.size() == 1) return play(parts[0], fs::path(folder) / parts[0].name, pixels, lag);  // where a debugger is

    std::map<pid_t, std::string> playing;
    std::string stuck;
    const auto waitForOne = [&] {
        int status = 0;
        const std::string part = playing.extract(wait(&status)).mapped();
        if (WIFSIGNALED(status)) std::fprintf(stderr, "%s has crashed: %s\n", part.c_str(), strsignal(WTERMSIG(status)));
        if (status != 0) stuck += " " + part;
    };
    for (const TourPart& part : parts) {
        if (playing.size() == partsAtOnce()) waitForOne();
        const pid_t child = fork();  // no thread has been started yet
        if (child == 0) std::exit(play(part, fs::path(folder) / part.name, pixels, lag));
        if (child < 0) return std::perror("fork"), 1;
        playing[child] = part.name;
    }
    while (!playing.empty()) waitForOne();
    std::printf("%zu parts played%s%s\n", parts.size(), stuck.empty() ? "" : "; stuck:", stuck.c_str());
    return stuck.empty() ? 0 : 1;
}

}  // namespace desktop
