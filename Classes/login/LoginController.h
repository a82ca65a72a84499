#pragma once
// The first messages of the game-server protocol: log in, create, choose, delete and rename a role. Decides which login view
// the account scene shows. Lives for the whole process.
#include "engine/base/Object.h"

#include <cstdint>
#include <string>

namespace zav {

class GameSelectRole;
class KWIndexPage;
class NetPacket;
class PacketReader;
class Request;

class LoginController : public engine::Owner {
public:
    LoginController();

    static void cmdLogin(const std::string& userId, uint16_t areaId);
    static void cmdCreateRole(const std::string& name, int templateId);
    static void cmdSelectRole(uint64_t roleId);
    static void cmdDeleteRole(uint64_t roleId);
    static void cmdChangeRoleName(uint64_t roleId, const std::string& name);
    // One creation, choice, deletion or renaming at a time: true until its reply came.
    inline static bool isSendProtocol = false;

    void protocolHandler(NetPacket& packet);  // codes 1, 2, 3, 5, 7

    void showIndexView();
    void showServerInfoView(bool fetch);
    void showSelectRoleView();
    void showCreateRoleView();
    void clearUILayer();
    void clearIndexView();

private:
    static bool sendAlone(Request&& request);
    void onRefused(uint16_t request, uint16_t result);
    void onLogin(PacketReader& in);
    void onCreateRole(PacketReader& in);
    void onSelectRole(PacketReader& in);
    void onDeleteRole(PacketReader& in);
    void onChangeRoleName(PacketReader& in);
    void refreshRoles();
    void startEnterGameScene();
    void onServerPicked(int id);

    inline static std::string newName_;  // of the renaming under way
    int indexPages_ = 0;                 // start pages made so far
    engine::Weak<GameSelectRole> selectRole_;
    engine::Weak<KWIndexPage> indexPage_;
};

}  // namespace zav
