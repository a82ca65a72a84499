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
    late_ = nullptr;
    load();
}

void AnimateLoaderSprite::load()
{
    if (load_ || source_.empty()) return;
    load_ = std::make_unique<Load>();
    load_->source = source_;
    if (waitsFor(FileType::sheet) || waitsFor(FileType::texture))
        prepView();
    else
        unpack();
}

bool AnimateLoaderSprite::waitsFor(FileType type)
{
    std::vector<std::string> files;
    for (const std::string& sheet : strSplit(load_->source, ":"))
        files.push_back(type == FileType::sheet ? getS_srcPlistPath(sheet) : getS_srcPvrPath(sheet));
    load_->files = HttpDownloadManager::getInstance()->pushResQueue(type, files, this);
    return !load_->files.empty();
}

void AnimateLoaderSprite::dataLoadCompletedHandler(FileType type, const std::string& name)
{
    if (std::erase(load_->files, name) == 0 || !load_->files.empty()) return;
    if (type != FileType::sheet || !waitsFor(FileType::texture)) unpack();
}

void AnimateLoaderSprite::dataLoadErrorHandler(FileType type, const std::string& name, int code, const std::string&)
{
    const bool isWanted = load_->source == source_;
    endLoad(false);
    if (isWanted) late_ = std::make_unique<LateArt>(type, name, code, [this] { load(); });
}

void AnimateLoaderSprite::unpack()
{
    const std::vector<std::string> names = strSplit(load_->source, ":");
    for (const std::string& name : names)
        holdLater(load_.get(), "s_src/" + name, [this, count = names.size()](HeldSheet sheet) {
            load_->sheets.push_back(std::move(sheet));
            if (load_->sheets.size() == count) endLoad(true);
        });
    if (load_ && !frame()) prepView();
}

void AnimateLoaderSprite::endLoad(bool isComplete)
{
    HttpDownloadManager::getInstance()->removeDelegate(this);
    const std::unique_ptr<Load> ended = std::move(load_);
    if (ended->source != source_) return load();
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
    if (frames.size() < fewestFrames)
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
    late_ = nullptr;
    if (std::exchange(load_, nullptr)) stopAction(kPlayingFrames);  // of the figure before it: onEnter() begins anew
}

}  // namespace zav
