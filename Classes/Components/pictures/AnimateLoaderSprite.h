#pragma once
// A walking, standing or meditating figure. What the package lacks of it is fetched first; a grey shape stands there meanwhile,
// and stays when the figure cannot be had; what only the network did not bring is asked for again while it is shown. Then a
// worker unpacks its sheets, and the figure before it stays so long.
#include "Components/pictures/ShaderSprite.h"
#include "core/resources/LateArt.h"
#include "core/ui/HeldSheet.h"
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
    size_t fewestFrames = 2;                                // an action with fewer shows the grey shape
    bool getLoadState() const { return load_ != nullptr; }  // true while it waits for all that

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;
    void onEnter() override;
    void onExit() override;

private:
    struct Load : engine::Owner {
        std::string source;
        std::vector<std::string> files;  // on their way
        std::vector<HeldSheet> sheets;   // unpacked
    };
    void load();
    bool waitsFor(FileType type);
    void unpack();
    void endLoad(bool isComplete);
    void play();

    std::string source_;
    int action_ = 0;
    std::unique_ptr<Load> load_;
    std::unique_ptr<LateArt> late_;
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
