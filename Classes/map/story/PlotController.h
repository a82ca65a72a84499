#pragma once
// The stories of dungeon copies that were never cleared: one on entering, one after the last battle. A story lies over the map,
// takes every touch, and lives no longer than the map does; PlotLayer plays it.

namespace zav {

struct MObect;

struct PlotController {
    static bool isActive();

    // Of the copy whose map has just loaded; false when it has none. A story takes the loading overlay away and starts the
    // music.
    static bool startPlayMovie();
    static void playExitCopyMovie(const MObect& result);  // the score follows it, or comes at once
};

}  // namespace zav
