#pragma once
// Makes C++ callable for scripts. A lambda is all it takes, since its parameters say which arguments are right:
//
//     scriptFunction("PopUI", [](Node* page) { PopUpManager::removePopUp(page); })
//
// Numbers take the parameter's width. A Node& must be there, a Node* may be nil. A wrong argument, an object that is gone and
// an exception become errors of the script.
//
// Scripts keep nothing alive: a node belongs to its parent, and one that a script has just made lives until the next turn
// unless it was added somewhere. A packet of the pump is theirs during the call only; one they have sent is gone.
#include "Net/NetPacket.h"
#include "core/Feature.h"
#include "engine/base/Scheduler.h"
#include "engine/ui/Widget.h"

#include <tolua++.h>

#include <cmath>
#include <memory>
#include <string>

namespace zav::script {

void open(const std::shared_ptr<lua_State>& lua);  // makes everything known that scripts may call
void keepFunctionsOf(const std::weak_ptr<lua_State>& lua);

// Calls the function below its arguments on the stack. False, with a log line, when it fails; then nothing comes back.
bool call(lua_State* lua, int arguments, int results);

class StackMark {  // leaves the stack as it was
public:
    explicit StackMark(lua_State* lua) : lua_(lua), top_(lua_gettop(lua)) {}
    ~StackMark() { lua_settop(lua_, top_); }
    StackMark(const StackMark&) = delete;
    StackMark& operator=(const StackMark&) = delete;

private:
    lua_State* lua_;
    int top_;
};

// --- what a script holds of an object: a handle that knows when it is gone

bool isObject(lua_State* lua, int at, const char* type, bool mayBeNil, tolua_Error* wrong);

struct NodeHandle {
    engine::Weak<engine::Node> node;
};
void pushNode(lua_State* lua, engine::Node* node);
engine::Node* nodeAt(lua_State* lua, int at);  // counted from the bottom; null when there is no living one

struct PacketHandle {
    PacketPtr own;  // one that the script made
    NetPacket* packet = nullptr;
};
void pushPacket(lua_State* lua, PacketPtr packet);
NetPacket& packetAt(lua_State* lua, int at);
PacketPtr takePacket(lua_State* lua, int at);

// A packet of the pump on the stack, which scripts can read as long as this lives.
struct LentPacket {
    LentPacket(lua_State* lua, NetPacket& packet);
    ~LentPacket() { handle->packet = nullptr; }
    PacketHandle* handle;
    int index;
};

// A script's function that C++ keeps, for a tap.
class Function {
public:
    Function(lua_State* lua, int at);
    void operator()(engine::Widget& sender) const;

private:
    struct Kept;
    std::shared_ptr<const Kept> kept_;
};

// --- how a C++ type crosses: fits() checks the argument, get() reads it, push() gives a result back

template <class T>
struct Value;

template <class T>
requires std::is_arithmetic_v<T>
struct Value<T> {
    static bool fits(lua_State* lua, int at, tolua_Error* wrong) { return tolua_isnumber(lua, at, 0, wrong); }
    static T get(lua_State* lua, int at)
    {
        const lua_Number number = lua_tonumber(lua, at);
        if constexpr (std::is_floating_point_v<T>) return T(number);
        return std::abs(number) < 0x1p63 ? T(int64_t(number)) : T(0);
    }
    static void push(lua_State* lua, T value) { lua_pushnumber(lua, lua_Number(value)); }
};

template <>
struct Value<bool> {
    static bool fits(lua_State* lua, int at, tolua_Error* wrong) { return tolua_isboolean(lua, at, 0, wrong); }
    static bool get(lua_State* lua, int at) { return lua_toboolean(lua, at); }
    static void push(lua_State* lua, bool value) { lua_pushboolean(lua, value); }
};

template <>
struct Value<std::string> {
    static bool fits(lua_State* lua, int at, tolua_Error* wrong) { return tolua_isstring(lua, at, 0, wrong); }
    static std::string get(lua_State* lua, int at)
    {
        size_t length = 0;
        const char* text = lua_tolstring(lua, at, &length);
        return {text, length};
    }
    static void push(lua_State* lua, const std::string& value) { lua_pushlstring(lua, value.data(), value.size()); }
};

template <std::derived_from<engine::Node> T>
struct Value<T*> {
    static constexpr const char* kName = std::same_as<T, engine::Widget> ? "Widget" : "Node";
    static bool fits(lua_State* lua, int at, tolua_Error* wrong) { return isObject(lua, at, kName, true, wrong); }
    static T* get(lua_State* lua, int at) { return dynamic_cast<T*>(nodeAt(lua, at)); }
    static void push(lua_State* lua, T* value) { pushNode(lua, value); }
};
template <std::derived_from<engine::Node> T>
struct Value<T&> : Value<T*> {
    static bool fits(lua_State* lua, int at, tolua_Error* wrong) { return isObject(lua, at, Value<T*>::kName, false, wrong); }
    static T& get(lua_State* lua, int at)
    {
        if (T* node = Value<T*>::get(lua, at)) return *node;
        throw std::runtime_error(std::string("this ") + Value<T*>::kName + " is gone");
    }
};
template <std::derived_from<engine::Node> T>
struct Value<engine::Ref<T>> {
    static void push(lua_State* lua, const engine::Ref<T>& made)
    {
        engine::onMainThread([made] {});  // time to add it somewhere
        pushNode(lua, made.get());
    }
};

template <>
struct Value<NetPacket&> {
    static bool fits(lua_State* lua, int at, tolua_Error* wrong) { return isObject(lua, at, "NetPacket", false, wrong); }
    static NetPacket& get(lua_State* lua, int at) { return packetAt(lua, at); }
};
template <>
struct Value<PacketPtr> {
    static bool fits(lua_State* lua, int at, tolua_Error* wrong) { return Value<NetPacket&>::fits(lua, at, wrong); }
    static PacketPtr get(lua_State* lua, int at) { return takePacket(lua, at); }
    static void push(lua_State* lua, PacketPtr packet) { pushPacket(lua, std::move(packet)); }
};

template <>
struct Value<Function> {
    static bool fits(lua_State* lua, int at, tolua_Error* wrong)
    {
        *wrong = {at, 0, "function"};
        return lua_isfunction(lua, at);
    }
    static Function get(lua_State* lua, int at) { return {lua, at}; }
};

// --- the function that Lua calls. Its name is its first upvalue.

template <class F, class R, class... A, size_t... I>
int run(lua_State* lua, R (F::*)(A...) const, std::index_sequence<I...>)
{
    tolua_Error wrong{};
    if (!(Value<A>::fits(lua, int(I) + 1, &wrong) && ...)) {
        lua_settop(lua, sizeof...(A));  // one that is missing is nil, and not the text that comes next
        tolua_error(lua, lua_pushfstring(lua, "#ferror in function '%s'.", lua_tostring(lua, lua_upvalueindex(1))), &wrong);
        return 0;
    }
    try {
        if constexpr (std::is_void_v<R>)
            return F{}(Value<A>::get(lua, int(I) + 1)...), 0;
        else
            return Value<R>::push(lua, F{}(Value<A>::get(lua, int(I) + 1)...)), 1;
    } catch (const std::exception& error) {
        luaL_where(lua, 1);  // file and line
        lua_pushstring(lua, error.what());
        lua_concat(lua, 2);
    }
    return lua_error(lua);  // does not return: nothing of C++ may be left by now
}

}  // namespace zav::script

namespace zav {

template <class F>
ScriptFunction scriptFunction(const char* name, F)
{
    return {name, [](lua_State* lua) {
                return []<class R, class... A>(lua_State* lua, R (F::*f)(A...) const) {
                    return script::run<F>(lua, f, std::index_sequence_for<A...>());
                }(lua, &F::operator());
            }};
}

}  // namespace zav
