#include "core/script/binding.h"

#include "engine/base/Log.h"

namespace zav::script {

using engine::Node;
using engine::Widget;

bool call(lua_State* lua, int arguments, int results)
{
    if (lua_pcall(lua, arguments, results, 0) == 0) return true;
    const char* error = lua_tostring(lua, -1);
    engine::logFault("%s", error ? error : "error in a script");
    lua_pop(lua, 1);
    return false;
}

bool isObject(lua_State* lua, int at, const char* type, bool mayBeNil, tolua_Error* wrong)
{
    *wrong = {at, 0, type};
    if (lua_isnoneornil(lua, at)) return mayBeNil;
    return lua_isuserdata(lua, at) && tolua_isusertype(lua, at, type, 0, wrong);
}

// The script owns the handle, never the object behind it.
template <class Handle>
static Handle* push(lua_State* lua, std::unique_ptr<Handle> handle, const char* type)
{
    Handle* pushed = handle.release();
    tolua_pushusertype_and_takeownership(lua, pushed, type);
    return pushed;
}

void pushNode(lua_State* lua, Node* node)
{
    if (!node) return lua_pushnil(lua);
    push(lua, std::make_unique<NodeHandle>(node), dynamic_cast<Widget*>(node) ? "Widget" : "Node");
}

Node* nodeAt(lua_State* lua, int at)
{
    tolua_Error wrong;
    if (!isObject(lua, at, "Node", false, &wrong)) return nullptr;
    return static_cast<NodeHandle*>(tolua_tousertype(lua, at, nullptr))->node.get();
}

void pushPacket(lua_State* lua, PacketPtr packet)
{
    NetPacket* itself = packet.get();
    push(lua, std::make_unique<PacketHandle>(std::move(packet), itself), "NetPacket");
}

static PacketHandle& packetHandle(lua_State* lua, int at)
{
    auto* handle = static_cast<PacketHandle*>(tolua_tousertype(lua, at, nullptr));
    if (!handle || !handle->packet) throw std::runtime_error("this NetPacket is gone");
    return *handle;
}

NetPacket& packetAt(lua_State* lua, int at) { return *packetHandle(lua, at).packet; }

PacketPtr takePacket(lua_State* lua, int at)
{
    PacketHandle& handle = packetHandle(lua, at);
    if (!handle.own) throw std::runtime_error("this NetPacket was received and belongs to the game");
    handle.packet = nullptr;
    return std::move(handle.own);
}

LentPacket::LentPacket(lua_State* lua, NetPacket& packet)
    : handle(push(lua, std::make_unique<PacketHandle>(nullptr, &packet), "NetPacket")), index(lua_gettop(lua))
{
}

// --- functions

static std::weak_ptr<lua_State> current;
void keepFunctionsOf(const std::weak_ptr<lua_State>& lua) { current = lua; }

struct Function::Kept {
    std::weak_ptr<lua_State> lua;
    int place;  // in the registry of Lua
    ~Kept()
    {
        if (const auto living = lua.lock()) luaL_unref(living.get(), LUA_REGISTRYINDEX, place);
    }
};

Function::Function(lua_State* lua, int at)
{
    lua_pushvalue(lua, at);
    kept_.reset(new Kept{current, luaL_ref(lua, LUA_REGISTRYINDEX)});
}

void Function::operator()(Widget& sender) const
{
    const auto lua = kept_->lua.lock();
    if (!lua) return;
    const StackMark mark(lua.get());
    lua_rawgeti(lua.get(), LUA_REGISTRYINDEX, kept_->place);
    pushNode(lua.get(), &sender);
    call(lua.get(), 1, 0);
}

}  // namespace zav::script
