#pragma once
// The scripts: activity pages and their messages, written in Lua, which an update can replace. They are modules by name:
// "scripts.act.main" is the enciphered file "scripts/act/main.dat". The entry module "scripts.zavscript" defines
//
//     Initialize()                called once
//     interestProtocols           a table whose keys are the operation codes that the scripts want to see; read once
//     OnNetMsg(code, packet)      called with such a packet, after the game itself has read it
//     getActivetyPage(a, b)       gives back the page to show
//     activityTabs                further tabs of the attendance window, in the order of their names: {name = {text = "...",
//                                 id = 1}}. The game has a text and a page of its own for firstCash = {} and fillCash = {}
//     onActivetyClick(id)         gives back the page of such a tab
//
// An update replaces single modules: whoever keeps what require() gave him keeps the old one. Variables outlive the role:
// packet 3 says that another one enters. What scripts may call stands in functions.cpp. Main thread only.
#include "Net/NetPacket.h"
#include "engine/scene/Node.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

struct lua_State;

namespace zav {

class ZavScript {
public:
    // Starts the scripts, once. False when there are none or they do not run; the game goes on without.
    bool loadScripts();
    void callBackByScript(NetPacket& packet);
    engine::Ref<engine::Node> getGameActivity(int a, int b);  // null when the script fails or has no page
    engine::Ref<engine::Node> onActivetyClick(int id);
    void RefreshModule(std::string_view file);  // an update replaced it: "scripts/act/main.dat"

    struct Activity {
        std::string text;
        int id = 0;
    };
    std::map<std::string, Activity> activities() const;  // activityTabs as it stands now

private:
    engine::Ref<engine::Node> askForPage(const char* function, std::initializer_list<int> arguments);
    std::shared_ptr<lua_State> lua_;
    std::set<uint16_t> interests_;
};

extern ZavScript g_luaScript;

}  // namespace zav
