#pragma once
// The first scene: splash, unpacking, update, loading of the tables, and then the stage of every login view.
#include "engine/scene/Scene.h"

namespace zav {

class AccountScene : public engine::Scene {
public:
    AccountScene();
    ~AccountScene() override;
    static AccountScene* enterToStage();
    static bool isOnStage();  // and not leaving it
    void appDelegateStart();  // once, from the start-up

    engine::Node* getUILayer() { return uiLayer_; }                // role creation and role choice
    engine::Node* getIndexPageLayer() { return indexPageLayer_; }  // the start page
    engine::Node* getServerListLayer() { return serverListLayer_; }

    void onExit() override;

private:
    void initGameRes();
    void loadBaseResource();
    void loadTables();
    void loadSheets();

    engine::Node *uiLayer_, *indexPageLayer_, *serverListLayer_, *accountLayer_, *popUpLayer_, *loaderLayer_, *splashLayer_;
};

extern AccountScene* g_AccountScene;  // the one on the stage, or null
extern bool gbFrameInited;            // everything is loaded: the start page may show

}  // namespace zav
