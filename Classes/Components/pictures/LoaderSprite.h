#pragma once
// A still picture that the package may lack: then it is fetched first, and nothing shows meanwhile. What only the network did
// not bring is asked for again while it is shown.
#include "Components/pictures/UIImage2.h"
#include "core/resources/LateArt.h"

namespace zav {

class LoaderSprite : public UIImage2, public HttpDownloadDelegate {  // anchor (0.5, 0.5)
public:
    LoaderSprite() { setAnchor({0.5f, 0.5f}); }
    ~LoaderSprite() override { stopWaiting(); }
    void setSource(std::string file);  // "Icon/fox.png"; shows at once when it is here

    void dataLoadCompletedHandler(FileType type, const std::string& name) override;
    void dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string& message) override;
    void onEnter() override;
    void onExit() override;

private:
    void load();
    void stopWaiting();

    std::string source_;
    bool isWaiting_ = false;
    std::unique_ptr<LateArt> late_;
};

}  // namespace zav
