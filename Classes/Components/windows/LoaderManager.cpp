#include "Components/windows/LoaderManager.h"

#include "Components/windows/LoaderLayer.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"

namespace zav {

void LoaderManager::init(engine::Node* parent) { parent_ = parent; }
LoaderLayer* LoaderManager::getLoader() { return loader_.get(); }

void LoaderManager::createLoader(LOADER_MODE mode)
{
    engine::post(kLoadingBegins, int(mode));
    engine::frames().addSheet("UI/loader.plist");
    if (loader_ || !parent_) return;
    loader_ = parent_->add(engine::make<LoaderLayer>());
    loader_->setMode(mode);
}

void LoaderManager::removeLoader()
{
    engine::post(kLoadingIsOver);
    if (!loader_) return;
    loader_->removeSelf();
    loader_ = nullptr;
    engine::director().scene()->rest();
}

void LoaderManager::setLabel(const std::string& status)
{
    if (loader_) loader_->setLabel(status);
}

void LoaderManager::setTotal(int steps)
{
    if (loader_) loader_->setTotal(steps);
}

void LoaderManager::setProgress(int steps)
{
    if (loader_) loader_->setProgress(float(steps));
}

void LoaderManager::addValueByStep(int steps)
{
    if (loader_) loader_->addValueByInterval(steps);
}

void LoaderManager::showProgressBar()
{
    if (loader_) loader_->showProgressBar(true);
}

void LoaderManager::hideProgressbar()
{
    if (loader_) loader_->showProgressBar(false);
}

}  // namespace zav
