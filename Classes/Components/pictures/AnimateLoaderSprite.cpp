#include "Components/pictures/AnimateLoaderSprite.h"

#include "Components/pictures/playFrames.h"
#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"

using namespace engine;

namespace zav {

AnimateLoaderSprite::~AnimateLoaderSprite() { HttpDownloadManager::getInstance()->removeDelegate(this); }

void AnimateLoaderSprite::setModelSoure(std::string source, int action)
{
    source_ = std::move(source);
    action_ = action;
    load();
}

void AnimateLoaderSprite::load()
{
    if (getLoadState() || source_.empty()) return;
    loading_ = source_;
    if (waitsFor(FileType::sheet) || waitsFor(FileType::texture))
        prepView();
    else
        endLoad(true);
}

bool AnimateLoaderSprite::waitsFor(FileType type)
{
    std::vector<std::string> files;
    for (const std::string& sheet : strSplit(loading_, ":"))
        files.push_back(type == FileType::sheet ? getS_srcPlistPath(sheet) : getS_srcPvrPath(sheet));
    pending_ = HttpDownloadManager::getInstance()->pushResQueue(type, files, this);
    return !pending_.empty();
}

void AnimateLoaderSprite::dataLoadCompletedHandler(FileType type, const std::string& name)
{
    if (std::erase(pending_, name) == 0 || !pending_.empty()) return;
    if (type != FileType::sheet || !waitsFor(FileType::texture)) endLoad(true);
}

void AnimateLoaderSprite::dataLoadErrorHandler(FileType, const std::string&, int, const std::string&) { endLoad(false); }

void AnimateLoaderSprite::endLoad(bool isComplete)
{
    HttpDownloadManager::getInstance()->removeDelegate(this);
    pending_.clear();
    const std::string loaded = std::exchange(loading_, "");
    if (loaded != source_) return load();
    if (!isComplete) return;
    sheets_ = std::make_unique<FigureSheets>(source_);
    play();
}

void AnimateLoaderSprite::setAction(int action)
{
    action_ = action;
    if (sheets_ && !getLoadState()) play();
}

void AnimateLoaderSprite::play()
{
    const FrameList frames = SpriteFrameManager::getActionFramesByFrameName(getFrameName(source_), action_);
    if (frames.size() < 2)
        prepView();
    else
        playForever(this, frames, secondsPerFrame);
}

void AnimateLoaderSprite::prepView()
{
    stopAction(kPlayingFrames);
    setFrame(getUISpriteFrame("figure"));
}

// Back in the tree, or the download failed last time.
void AnimateLoaderSprite::onEnter()
{
    HightlightSprite::onEnter();
    if (!action(kPlayingFrames)) load();
}

void AnimateLoaderSprite::onExit()
{
    HightlightSprite::onExit();
    HttpDownloadManager::getInstance()->removeDelegate(this);
    loading_.clear();
}

}  // namespace zav
