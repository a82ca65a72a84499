#include "core/script/ZavScript.h"

#include "Net/BlowFish.h"
#include "core/resources/ResourceManager.h"
#include "core/script/binding.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <lua.hpp>

#include <algorithm>
#include <vector>

namespace zav {

ZavScript g_luaScript;

namespace {

constexpr const char* kEntry = "scripts.zavscript";

// "scripts.act.main" and "scripts/act/main.lua" both mean "scripts/act/main".
std::string pathOf(std::string module)
{
    if (const size_t ending = module.rfind(".lua"); ending != module.npos) module.resize(ending);
    std::ranges::replace(module, '.', '/');
    return module;
}

// A deciphered module ends with up to seven zeros that only fill the last block. Source has none of its own, but byte code
// does: there the right length is the one that loads.
bool load(lua_State* lua, std::string_view chunk, const char* name)
{
    if (!chunk.starts_with('\x1b')) chunk = chunk.substr(0, chunk.find_last_not_of('\0') + 1);
    for (int left = 7; luaL_loadbuffer(lua, chunk.data(), chunk.size(), name) != 0; --left) {
        if (left == 0 || !chunk.ends_with('\0')) return false;
        chunk.remove_suffix(1);
        lua_pop(lua, 1);
    }
    return true;
}

// A module loader as the package system of Lua calls it: gives back the loaded chunk, or why there is none.
int zav_lua_loader(lua_State* lua)
{
    {
        const std::string name = luaL_checkstring(lua, 1), file = pathOf(name) + ".dat";
        const auto bytes = engine::files().read(ResourceManager::getOwnFile(file, pathOf(kEntry) + ".dat"));
        if (!bytes) {
            engine::log("can not get file data of %s", file.c_str());
            lua_pushfstring(lua, "\n\tno file '%s'", file.c_str());
            return 1;
        }
        if (load(lua, bytes->size() % 8 ? *bytes : g_pXmlBlowFish().decipher(*bytes), file.c_str())) return 1;
        lua_pushfstring(lua, "error loading module %s from file %s :\n\t%s", name.c_str(), file.c_str(), lua_tostring(lua, -1));
    }
    return lua_error(lua);
}

// Only this loader and what was loaded before: the others would run any plain file that lies about.
void useOwnLoader(lua_State* lua)
{
    const script::StackMark mark(lua);
    lua_getglobal(lua, "package");
    lua_getfield(lua, -1, "loaders");
    lua_pushcfunction(lua, zav_lua_loader);
    lua_rawseti(lua, -2, 2);
    for (int i = 3; i <= 4; ++i) {
        lua_pushnil(lua);
        lua_rawseti(lua, -2, i);
    }
}

// What the scripts define by this name, else nil. Read raw: they may forbid unknown names, and nobody would catch that error.
void getOwnGlobal(lua_State* lua, const char* name)
{
    lua_pushstring(lua, name);
    lua_rawget(lua, LUA_GLOBALSINDEX);
}

bool require(lua_State* lua, const char* module)
{
    const script::StackMark mark(lua);
    lua_getglobal(lua, "require");
    lua_pushstring(lua, module);
    return script::call(lua, 1, 0);
}

// The keys of a table of the scripts; none when it is not there.
template <class Key>
void eachKey(lua_State* lua, int table, Key key)
{
    if (!lua_istable(lua, table)) return;
    for (lua_pushnil(lua); lua_next(lua, table) != 0; lua_pop(lua, 1)) key(lua_gettop(lua) - 1);
}

}  // namespace

bool ZavScript::loadScripts()
{
    if (lua_) return true;
    lua_.reset(luaL_newstate(), lua_close);
    lua_State* lua = lua_.get();
    luaL_openlibs(lua);
    script::open(lua_);
    useOwnLoader(lua);
    if (!require(lua, kEntry)) {
        lua_.reset();  // an update may mend them
        return false;
    }

    const script::StackMark mark(lua);
    getOwnGlobal(lua, "Initialize");
    if (lua_isfunction(lua, -1)) script::call(lua, 0, 0);
    getOwnGlobal(lua, "interestProtocols");
    eachKey(lua, lua_gettop(lua), [&](int key) { interests_.insert(uint16_t(lua_tointeger(lua, key))); });
    return true;
}

void ZavScript::callBackByScript(NetPacket& packet)
{
    if (!interests_.contains(packet.opcode())) return;
    lua_State* lua = lua_.get();
    const script::StackMark mark(lua);
    const script::LentPacket lent(lua, packet);
    getOwnGlobal(lua, "OnNetMsg");
    lua_pushinteger(lua, packet.opcode());
    lua_pushvalue(lua, lent.index);
    script::call(lua, 2, 0);
}

engine::Ref<engine::Node> ZavScript::getGameActivity(int a, int b) { return askForPage("getActivetyPage", {a, b}); }
engine::Ref<engine::Node> ZavScript::onActivetyClick(int id) { return askForPage("onActivetyClick", {id}); }

std::map<std::string, ZavScript::Activity> ZavScript::activities() const
{
    std::map<std::string, Activity> found;
    if (!lua_) return found;
    lua_State* lua = lua_.get();
    const script::StackMark mark(lua);
    getOwnGlobal(lua, "activityTabs");
    eachKey(lua, lua_gettop(lua), [&](int key) {
        if (lua_type(lua, key) != LUA_TSTRING || !lua_istable(lua, key + 1)) return;
        lua_getfield(lua, key + 1, "text");
        lua_getfield(lua, key + 1, "id");
        const char* text = lua_tostring(lua, -2);
        found[lua_tostring(lua, key)] = {text ? text : "", int(lua_tointeger(lua, -1))};
        lua_pop(lua, 2);
    });
    return found;
}

engine::Ref<engine::Node> ZavScript::askForPage(const char* function, std::initializer_list<int> arguments)
{
    if (!lua_) return {};
    lua_State* lua = lua_.get();
    const script::StackMark mark(lua);
    getOwnGlobal(lua, function);
    for (int argument : arguments) lua_pushinteger(lua, argument);
    engine::Node* page = script::call(lua, int(arguments.size()), 1) ? script::nodeAt(lua, lua_gettop(lua)) : nullptr;
    if (!page) engine::log("%s has given back no page, or one that is gone", function);
    return page;
}

void ZavScript::RefreshModule(std::string_view file)
{
    if (!lua_) return;
    lua_State* lua = lua_.get();
    const std::string path(file.substr(0, file.rfind('.')));
    const script::StackMark mark(lua);
    lua_getglobal(lua, "package");
    lua_getfield(lua, -1, "loaded");
    const int loaded = lua_gettop(lua);

    std::vector<std::string> names;  // as the scripts wrote them: "scripts.act.main", "scripts/act/main"
    eachKey(lua, loaded, [&](int key) {
        if (lua_type(lua, key) == LUA_TSTRING && pathOf(lua_tostring(lua, key)) == path)
            names.push_back(lua_tostring(lua, key));
    });
    for (const std::string& name : names) {
        lua_getfield(lua, loaded, name.c_str());
        lua_pushnil(lua);
        lua_setfield(lua, loaded, name.c_str());
        if (!require(lua, name.c_str())) lua_setfield(lua, loaded, name.c_str());  // the old one, until an update mends it
    }
}

}  // namespace zav
