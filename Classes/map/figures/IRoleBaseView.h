#pragma once
// A figure on a map: an animated model with a name over it. It walks in a straight line, one step for each call of walking(),
// and it can be touched. Its place is where its feet are. Every view has a record of its own.
#include "core/data/Records.h"
#include "engine/scene/Touch.h"
#include "map/scene/grid.h"

#include <deque>
#include <string>
#include <string_view>
#include <vector>

namespace zav {

class AnimateLoaderSprite;
class ShaderLabelFX;

enum RoleType : int { kNpcRole, kMonsterRole, kExitRole, kPlotRole, kPlayerRole = 99, kNoRole = 100 };
enum RoleAction : int { kStanding, kRunning, kPractising, kNpcIdle };

// A figure is pressed, or let go; the value is its RoleBaseVO.
inline constexpr std::string_view kRolePressed = "NOTE_ROLEVIEW_TOUCHING", kRoleReleased = "NOTE_ROLEVIEW_TOUCHEND";
bool isBystander(const RoleBaseVO& role);  // another player: who presses him may mean the ground
// A figure has stopped and has no path left; the value is its id, a std::string.
inline constexpr std::string_view kPathWalkOver = " NOTE_PATH_WALKOVER";

class IRoleBaseView : public engine::TouchNode {
public:
    const RoleBaseVO& record() const { return record_; }
    const ConfigNpcModelVO* getModelVO() const { return record_.getModelVO(); }  // null when the table has none
    engine::Rect getFrameRect() const;                                           // of the picture that it shows now
    void changeModel(uint32_t modelId);

    // Its number among those that come together: each waits 0.2 s longer for a model, unless that comes into memory before. To
    // be set before the record.
    int index = 0;

    // --- walking
    void setDestination(float x, float y);
    engine::Point getDestination() const { return destination_; }
    void setPathArray(const std::vector<RoleWalkPoint>& path);
    bool isWalking() const { return isWalking_; }
    void walking();
    virtual void stopWalking();  // at a point of its path it goes on to the next
    void setDirection(bool left);
    bool facesLeft() const;
    void runAction(int action);  // a RoleAction

    // --- touches
    void setTouchEnabled(bool enabled);
    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override { touchEnded(touch); }

protected:
    enum NameColor { kWhiteName = 0, kYellowName = 2, kRedName = 7, kBlueName = 10, kGreenName = 11 };  // label styles

    IRoleBaseView();

    void takeRecord(const RoleBaseVO& record);  // stands on its cell and loads its model
    void showShadow();
    void showName(NameColor color);
    void hideName();
    ShaderLabelFX* addLabel(const std::string& text, float fontSize, NameColor color);  // just over its head
    float headHeight() const;
    virtual float touchHeight() const;
    virtual bool isSeenAt(engine::Point world) const;

    virtual void setPosXY(engine::Point point);
    virtual void headFor(RoleWalkPoint cell);  // the next of its path
    bool hasPath() const { return !path_.empty(); }
    void halt(int action);  // where it stands, and without telling anybody

    RoleBaseVO record_;
    AnimateLoaderSprite* const sprite_;
    ShaderLabelFX* name_ = nullptr;

private:
    std::string getModelSource() const;
    bool isModelInMemory() const;
    void loadModel();
    bool containsTouchLocation(const engine::Touch& touch) const;
    bool isAnotherMeant(const engine::Touch& touch) const;
    void setPressed(bool pressed);
    void letGo();

    engine::Point destination_{-100, -100};
    std::deque<RoleWalkPoint> path_;
    bool isWalking_ = false, isPressed_ = false;
};

}  // namespace zav
