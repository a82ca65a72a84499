#pragma once
// The views of all who are on the map, kept in step with MapDataProxy. Between clear() and restore() there are none, not even
// the hero's, and only the records change.
#include "engine/base/Object.h"

#include <map>
#include <string>

namespace engine {
class Node;
}

namespace zav {

class IRoleBaseView;
class NPCView;
class RoleView;
enum class RoleEffectType;
struct MObect;
struct NpcVO;
struct RoleBaseVO;

class MapFigures : public engine::Owner {
public:
    explicit MapFigures(engine::Node& layer);
    ~MapFigures() override;

    void clear();
    void restore();
    void walk();  // one step of everybody

    RoleView* hero() const { return hero_.get(); }
    RoleView* player(const std::string& id) const;  // the hero and followers too
    NPCView* npc(const std::string& id) const;
    IRoleBaseView* role(const std::string& id) const;
    const std::map<std::string, engine::Ref<NPCView>>& npcs() const { return npcs_; }  // with monsters and exits

    void addFollower(const std::string& id, RoleView* view);
    void removeFollower(const std::string& id);
    void dropChest(int column);
    void removeChest();
    bool hasChest() const { return bool(chest_); }

private:
    void addPlayer(const RoleBaseVO& player, int index);
    void addNpc(const NpcVO& npc, int index);
    int freePlaces() const;
    void fillPlaces();
    void showTaskMarks();
    void playTaskEffect(RoleEffectType effect);

    void addPlayers(const MObect& list);
    void changePlayersPos(const MObect& list);
    void removePlayers(const MObect& list);
    void addMonsters(const MObect& list);
    void changeMonstersPos(const MObect& list);
    void removeMonsters(const MObect& list);

    engine::Node& layer_;
    engine::Ref<RoleView> hero_;
    std::map<std::string, engine::Ref<RoleView>> players_, followers_;
    std::map<std::string, engine::Ref<NPCView>> npcs_;
    engine::Weak<engine::Node> chest_;
};

}  // namespace zav
