#include "login/AccountScene.h"

#include "core/resources/SoundController.h"
#include "core/ui/LoaderManager.h"
#include "core/ui/PopUpManager.h"
#include "engine/base/Notifications.h"
#include "engine/scene/Director.h"
#include "login/TarnwickUserMannager.h"

namespace zav {

using namespace engine;

AccountScene* g_AccountScene = nullptr;
bool gbFrameInited = false;

AccountScene::AccountScene()
{
    uiLayer_ = add(make<Node>());
    indexPageLayer_ = add(make<Node>());
    serverListLayer_ = add(make<Node>());
    accountLayer_ = add(make<Node>());
    auto* popUps = add(make<ColorLayer>(kBlack, 0));
    popUpLayer_ = popUps;
    loaderLayer_ = add(make<Node>());
    splashLayer_ = add(make<Node>());

    LoaderManager::init(loaderLayer_);
    PopUpManager::initManager(popUps);
    TarnwickUserMannager::getInstance()->setRootLayer(accountLayer_);
    g_AccountScene = this;
}

AccountScene::~AccountScene()
{
    if (g_AccountScene == this) g_AccountScene = nullptr;
}

AccountScene* AccountScene::enterToStage()
{
    LoaderManager::removeLoader();
    SoundController::getInstance()->exit();
    const auto scene = make<AccountScene>();
    director().run(scene, 0.4f);
    return scene.get();
}

bool AccountScene::isOnStage() { return g_AccountScene && director().scene() == g_AccountScene; }

void AccountScene::onExit()
{
    Scene::onExit();
    post("AccountScene_onExit");
    if (g_AccountScene == this) g_AccountScene = nullptr;
}

}  // namespace zav
