#pragma once
// An art file that the network did not bring while the player looks at its place: asked for again after 2 s, then more and more
// rarely, as long as this lives. What the server refuses or the disk does not take stays away: each attempt would cost the
// player's mobile data.
#include "core/resources/HttpDownloadManager.h"

#include <functional>

namespace zav {

class LateArt : public engine::Owner, public HttpDownloadDelegate {
public:
    // `code`: of the download that failed, see HttpDownloadDelegate.
    LateArt(FileType type, std::string name, int code, std::function<void()> whenHere);

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;

private:
    const std::function<void()> whenHere_;
    float pause_ = 2;  // seconds
};

}  // namespace zav
