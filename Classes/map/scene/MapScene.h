#pragma once
// The one scene after the login: the scrolling map with its figures, and over it the layers of everything else. This class is
// the stage and its front desk; the work is done by its parts, one file each:
//
//     MapLoader       a change of map, in six steps
//     MapFigures      the views of hero, players, NPCs and chest, in step with MapDataProxy
//     HeroWalk        where the hero goes, and what happens when he gets there
//     MapBattles      walking into a monster, the battle, score and chest
//     SceneMessages   what the server says about the map
//
// g_MapScene is null outside the world. The hero has no view while a map loads or a window has freed the figures; all that is
// offered here copes with that. When the scene leaves the stage the player has left the world: leaveWorld().
#include "engine/scene/Scene.h"
#include "map/scene/grid.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

class HeroWalk;
class IRoleBaseView;
class MapBattles;
class MapFigures;
class MapLoader;
class MapMode;
class MapScene;
class PropertyUpShowController;
class RoleView;
class SceneMessages;
class ScrollMapLayer;
class TaskController;
class TouchLayer;
struct FightMsgVO;
struct MapVO;
struct MObect;

extern MapScene* g_MapScene;

// A new map stands, with its figures; the loading overlay is still there.
inline constexpr std::string_view kMapChanged = "NOTE_MAP_CHANGE";
// The hero is given a place to walk to, also when he then cannot go: what is unfolded over the map folds.
inline constexpr std::string_view kHeroIsSent = "the hero is sent";
// The hero was let out of a copy (21), and the next map begins to load.
inline constexpr std::string_view kCopyLeft = "copy left";
// --- what the scene listens to
// A battle's view has closed. Its MObect: `second` is 1 when it brought ninja soul, `small` then the number of enemies.
inline constexpr std::string_view kExitFight = "NOTE_EXIT_FIGHT";
// The score panel has closed: the chest falls, or without one the copy is left.
inline constexpr std::string_view kShowRewardBox = "NOTE_SHOW_REWARDBOX";

class MapScene : public engine::Scene {
public:
    static void enterToStage();
    MapScene();
    ~MapScene() override;

    // --- the map
    inline static const MapVO* currentMapData = nullptr;
    static int mapType();      // a MapType (map/MapMode.h); 0 without a map
    static bool isChanging();  // the server was asked for another one, and has not answered
    static MapMode& mode();    // its rules
    void enterMap(uint32_t mapId);
    bool isLoading() const;
    bool isLeaving() const;  // the next scene fades in
    bool isCovered() const;  // by something under which neither map nor figures take a touch
    void exitMapHandler();   // the exit button
    void closeWindows();     // for what may come unasked: a text that he writes stays, and ten trainings to choose from
    void sceneMusicHandler();
    void showSceneTips(const std::string& text);
    void buyTiliHandler();
    // For all that leads to another map: goes at once, or out of a half-finished copy only if he says yes.
    void leaveFor(std::function<void()> errand);
    void goOnErrand() { errand_(); }  // he has said it

    // --- layers that scroll with the map
    engine::Node* getHoweLayer() const;  // between ground and figures: boards. Emptied with every map
    engine::Node* getRoleLayer() const;
    engine::Node* getTopLayer() const;  // arrows
    // --- layers that stand still, from the back to the front
    engine::Node* getMapUILayer() const { return mapUi_; }
    engine::Node* getModeLayer() const { return modeLayer_; }  // the views of boards and bosses
    engine::Node* getMainUiLayer() const { return mainUi_; }   // holds the main screen
    engine::Node* getBattleLayer() const { return battle_; }   // over the pop-ups
    engine::Node* getPlotLayer() const { return plot_; }       // emptied with every map
    engine::Node* getTipsLayer() const { return tips_; }

    // --- camera
    float getMapPositionX() const;  // of the map's left edge on the screen: 0 or less
    void setMapInfo();              // puts it on the hero

    // --- the hero
    RoleView* getHeroView() const;
    void setHeroDistination(float x, float y, bool showArrow);  // a point of the map
    void stopHeroBaseWalking();
    void forgetTouchedRole();              // his next arrival is not at the figure that was touched last
    void changeMapGuide(bool show);        // the arrow that points onward in a copy
    void changeSearchRoldIcon(bool show);  // "walking by himself"

    // --- figures
    RoleView* getPlayerViewById(const std::string& id) const;
    IRoleBaseView* getRoleViewById(const std::string& id) const;
    void toPath(const std::string& id, const std::vector<RoleWalkPoint>& path);
    void addShadowRole(const std::string& id, RoleView* view);  // a follower on the role layer, which the scene then walks
    void removeShadowRole(const std::string& id);
    void addRoleToFamily(uint64_t playerId, const std::string& familyName);
    void removeRoleFromFamily(uint64_t playerId) { addRoleToFamily(playerId, ""); }
    void prepareForCache();  // frees all figures, under a window that covers the map
    void reductionCache();   // brings them back

    // --- battles
    void startFight(const FightMsgVO& report, bool replay);
    void showUnderBattle(bool show);            // map, main screen and pop-ups; a guide that points at hidden ones ends
    void showScorePanel(const MObect& result);  // after a finished copy's closing story
    void autoNPCFight();                        // puts the hero on the first monster
    void showBlockLine();                       // before the boss
    void removeBlockLine();

    // --- for the parts
    MapFigures& figures() const { return *figures_; }
    HeroWalk& walk() const { return *walk_; }
    MapBattles& battles() const { return *battles_; }
    void showGround();  // of the current map, in place of the last one's

    void onEnter() override;
    void onExit() override;

private:
    void addLayers();
    void update();
    void followHero();
    void centreOn(float x);
    void showFigures(bool show);

    TouchLayer* touchLayer_ = nullptr;
    ScrollMapLayer *ground_ = nullptr, *howe_ = nullptr, *roles_ = nullptr, *top_ = nullptr;
    engine::Node *overlay_ = nullptr, *mapUi_ = nullptr, *modeLayer_ = nullptr, *mainUi_ = nullptr, *battle_ = nullptr,
                 *plot_ = nullptr, *tips_ = nullptr;
    engine::Weak<engine::Node> guideArrow_, searchIcon_, blockLine_;
    std::unique_ptr<MapFigures> figures_;
    std::unique_ptr<HeroWalk> walk_;
    std::unique_ptr<MapBattles> battles_;
    std::unique_ptr<MapLoader> loader_;
    std::unique_ptr<SceneMessages> messages_;
    std::unique_ptr<TaskController> tasks_;
    std::unique_ptr<PropertyUpShowController> propertyUp_;
    std::function<void()> errand_;  // waits for his answer
};

}  // namespace zav
