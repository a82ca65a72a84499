#pragma once
// The one overlay that covers the scene while the game loads or waits. It takes every touch. Posts kLoadingBegins with the
// look, an int, and kLoadingIsOver. While none is shown, removeLoader() only posts, and what changes its look does nothing.
#include "engine/scene/Node.h"

#include <string>

namespace zav {

inline constexpr std::string_view kLoadingBegins = "LoaderManager_create";
inline constexpr std::string_view kLoadingIsOver = "LoaderManager_end";

class LoaderLayer;

enum class LOADER_MODE : int {
    unpacking,    // the art of a new version: a full page
    updating,     // update check, tables and base sheets: a full page
    loggingIn,    // a spinner
    entering,     // a map or a battle, or a payment: a spinner
    downloading,  // the expansion file: a full page
};

class LoaderManager {
public:
    static void init(engine::Node* parent);      // the scene's overlay layer
    static void createLoader(LOADER_MODE mode);  // one that is shown keeps its look
    static void removeLoader();
    static LoaderLayer* getLoader();  // null when none is shown

    static void setLabel(const std::string& status);
    static void setTotal(int steps);  // and none of them done
    static void setProgress(int steps);
    static void addValueByStep(int steps);
    static void showProgressBar();
    static void hideProgressbar();

    inline static int step = 0;  // where the running loading sequence stands; only such sequences use it

private:
    inline static engine::Weak<engine::Node> parent_;
    inline static engine::Weak<LoaderLayer> loader_;
};

}  // namespace zav
