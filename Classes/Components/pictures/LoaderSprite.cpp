#include "Components/pictures/LoaderSprite.h"

namespace zav {

void LoaderSprite::setSource(std::string file)
{
    stopWaiting();
    setFile("");
    source_ = std::move(file);
    load();
}

void LoaderSprite::load()
{
    isWaiting_ = HttpDownloadManager::getInstance()->loadRes(FileType::texture, source_, this);
    if (!isWaiting_) setFile(source_);
}

void LoaderSprite::stopWaiting()
{
    HttpDownloadManager::getInstance()->removeDelegate(this);
    late_ = nullptr;
    isWaiting_ = false;
}

void LoaderSprite::dataLoadCompletedHandler(FileType, const std::string& name) { setFile(name); }

void LoaderSprite::dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string&)
{
    late_ = std::make_unique<LateArt>(type, name, code, [this] { setFile(source_); });
}

// Back in the tree.
void LoaderSprite::onEnter()
{
    UIImage2::onEnter();
    if (!isWaiting_ && !frame() && !source_.empty()) load();
}

void LoaderSprite::onExit()
{
    UIImage2::onExit();
    stopWaiting();
}

}  // namespace zav
