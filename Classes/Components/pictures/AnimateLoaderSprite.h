#pragma once
// A walking, standing or meditating figure. What the package lacks of it is fetched first; a grey shape stands there meanwhile,
// and stays when the figure cannot be had.
#include "Components/pictures/ShaderSprite.h"
#include "ResLoader/HttpDownloadManager.h"
#include "core/ui/MapResourceManager.h"

namespace zav {

class AnimateLoaderSprite : public HightlightSprite, public HttpDownloadDelegate {
public:
    ~AnimateLoaderSprite() override;

    // The sheets of the figure with colons between them, the first one being its name, and what it does: see
    // SpriteFrameManager::getActionFrameName(). A load that runs is finished first.
    void setModelSoure(std::string source, int action);
    void setAction(int action);  // of the same figure
    void prepView();             // the grey shape
    float secondsPerFrame = 0.0625f;
    bool getLoadState() const { return !loading_.empty(); }  // true while it waits for files

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;
    void onEnter() override;
    void onExit() override;

private:
    void load();
    bool waitsFor(FileType type);
    void endLoad(bool isComplete);
    void play();

    std::string source_;
    int action_ = 0;
    std::string loading_;               // the source whose files are on their way
    std::vector<std::string> pending_;  // of them
    std::unique_ptr<FigureSheets> sheets_;
};

// The figure as windows show it: its place is where it stands.
class UIAnimationImage : public AnimateLoaderSprite {
public:
    explicit UIAnimationImage(std::string source, int action = 0)
    {
        setAnchor({0.5f, 0});
        setModelSoure(std::move(source), action);
    }
};

}  // namespace zav
