#pragma once
// The plain records that many features pass around.
#include <cstdint>
#include <string>
#include <vector>

namespace zav {

struct ConfigNpcVO;
struct ConfigCopyVO;
struct ConfigNpcModelVO;
struct TaskConfigVO;
struct TaskClientConfigVO;

// The general payload of notifications and of some calls; who posts or reads one says which fields it uses.
struct MObect {
    uint64_t id = 0;
    uint32_t first = 0;
    uint16_t small = 0;
    uint32_t second = 0;
    std::string text = {};
    std::vector<std::string> texts = {};
};

// A figure on the map.
struct RoleBaseVO {
    std::string id;  // decimal text of its 64-bit id
    std::string name;
    uint32_t modelId = 0;
    int32_t speed = 0;
    uint16_t posX = 0, posY = 0, desX = 0, desY = 0;  // on the walking grid
    uint32_t templateId = 0;                          // of a player: the partner template of the role
    std::string familyName;
    int32_t roleType = 100;   // 99 a player, 100 takes no touches; the map gives others
    int32_t actionState = 0;  // 0 standing, 1 running, 2 meditating, 3 standing as an NPC
    const ConfigNpcModelVO* getModelVO() const;
};

struct NpcVO : RoleBaseVO {
    uint32_t npcId = 0;  // its row in "Config/npc.dat"
    const ConfigNpcVO* getConfigNPCVO() const;
};

// A dungeon copy as the server reports it.
struct MapCopyVO {
    uint32_t copyId = 0;
    uint8_t star = 0;         // 0 = never cleared
    uint8_t remainCount = 0;  // entries left today
    const ConfigCopyVO* getConfigCopyInfo() const;
};

// An accepted task.
struct TaskVO {
    uint32_t taskId = 0;
    uint8_t state = 0;  // 2 = goal reached
    uint32_t progress = 0;
    std::string npcUid = {};
    int32_t dialogueStep = 0;
    uint8_t flag = 0;
    const TaskConfigVO* getTaskConfigVO() const;
    const TaskClientConfigVO* getTaskClientVO() const;
};

}  // namespace zav
