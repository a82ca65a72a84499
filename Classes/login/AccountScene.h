#pragma once
// The first scene. It starts the game in stages, each of which starts the next: splash, unpacking, resource update, tables,
// base sheets, login. From then on, and whenever the player leaves the game, it is the stage of the login views.
#include "engine/scene/Scene.h"

#include <memory>

namespace zav {

inline constexpr std::string_view kAccountSceneLeft = "AccountScene_onExit";

class OBBHelper;
class ResTransfer;

class AccountScene : public engine::Scene {
public:
    AccountScene();
    ~AccountScene() override;
    static AccountScene* enterToStage();  // through a fade when another scene runs
    static bool isOnStage();              // and not leaving it
    void appDelegateStart();              // once, from the start-up: the splash and all that follows

    engine::Node* getUILayer() { return uiLayer_; }                // role creation and role choice
    engine::Node* getIndexPageLayer() { return indexPageLayer_; }  // the start page
    engine::Node* getServerListLayer() { return serverListLayer_; }

    void onExit() override;

private:
    void initGameRes();
    void downloadExpansionFile();
    void unpack(int files);
    void loadBaseResource();
    void loadTables();
    void readSheets();
    void followLoading();
    static void baseResourceLoadedComplete();

    engine::Node *uiLayer_, *indexPageLayer_, *serverListLayer_, *splashLayer_;
    std::unique_ptr<ResTransfer> unpacker_;
    engine::Ref<OBBHelper> expansion_;
    int sheetsRead_ = 0;
};

extern AccountScene* g_AccountScene;  // the one on the stage, or null
extern bool gbFrameInited;            // everything is loaded: the start page may show

}  // namespace zav
