#pragma once
// Tasks are the hero's line through the game: taken from one NPC, handed in at another. The controller keeps the store
// (TaskDataProxy) and the task icon up to date while it lives, which is as long as the map scene, and leads the hero to where a
// task goes on. Such a route has at most two steps, a journey to a town and a walk, and is either running or empty.
#include "core/data/Records.h"
#include "core/data/RewardVO.h"
#include "engine/base/Object.h"

#include <functional>
#include <string>
#include <vector>

namespace zav {

struct SearchRoldNode {  // one step of a route
    enum Kind { toNpc, toCopy, byWorldMap, bySwitch } kind;
    uint32_t target;  // an NPC, a copy, or the town's map
    uint32_t taskId;  // 0: none
};

class TaskController : public engine::Owner {
public:
    TaskController();

    static void speakTo(const NpcVO& npc);       // if the hero stands beside him
    static void actionDialog(const NpcVO& npc);  // opens what he offers
    static void refreshRightTopIcon();

    // --- routes. Each start ends the one that runs.
    static void initTaskPathFind(uint32_t taskId);
    static void walkToNPC(uint32_t npcId, const std::function<void()>& onSetOut = {});  // he may be asked first
    static bool getAutoRold() { return !searchPaths.empty(); }
    static void stopRoute();
    static const SearchRoldNode* currentStep();  // null without a route
    // The scene tells; without a route they do nothing.
    static void onMapLoaded();
    static void onArrival();

    // --- texts; empty for a category or state that there is not
    static std::string getTaskTag(uint32_t category);
    static std::string getTaskStateStr(int state);
    static std::string getRewardStr(const RewardVO& reward);  // "银币+500"

private:
    static void leadToNpc(uint32_t npcId, uint32_t taskId, const std::function<void()>& onSetOut = {});
    static void leadToCopy(uint32_t copyId, uint32_t taskId);
    static void startRoute(uint32_t mapId, const SearchRoldNode& walk, const std::function<void()>& onSetOut = {});
    static void follow(std::vector<SearchRoldNode> route);
    static void executeStep();

    inline static std::vector<SearchRoldNode> searchPaths;  // what is left of the route
};

}  // namespace zav
