// What scripts may call. The functions that open a feature's windows stand in the lists of the features.
#include "Net/Socket.h"
#include "Net/messages/wishes.h"
#include "core/data/GameData.h"
#include "core/script/binding.h"
#include "core/text/Language.h"
#include "core/ui/PopUpManager.h"
#include "core/ui/UiHelpers.h"
#include "engine/ui/Layout.h"

namespace zav::script {

using namespace engine;

namespace {

using Functions = std::vector<ScriptFunction>;

// --- pages: local page = buildLayout("UIStudio/activityPage.json"); page:find("close"):onTap(function() PopUI(page) end)

Functions nodes()
{
    return {
        scriptFunction(".eq", [](Node* a, Node* b) { return a == b; }),  // of two handles
        scriptFunction("setVisible", [](Node& node, bool visible) { node.setVisible(visible); }),
        scriptFunction("add",
                       [](Node& node, Node& child, float x, float y) {
                           auto* widget = dynamic_cast<Widget*>(&node);
                           Node& holder = widget ? widget->inside() : node;
                           if (holder.isInside(child)) throw std::runtime_error("a node cannot lie in itself");
                           holder.add(Ref<Node>(&child), Point{x, y});
                       }),
    };
}

Functions widgets()
{
    return {
        scriptFunction("find", [](Widget& page, std::string name) { return page.find(name); }),
        scriptFunction("setText", [](Widget& widget, std::string text) { widget.setText(text); }),
        scriptFunction("setPicture", [](Widget& widget, std::string frameOrFile) { widget.setPicture(frameOrFile); }),
        scriptFunction("setEnabled", [](Widget& widget, bool enabled) { widget.setEnabled(enabled); }),
        scriptFunction("onTap", [](Widget& widget, Function f) { widget.onTap(f); }),
    };
}

// --- messages

PacketPtr newPacket() { return std::make_unique<NetPacket>(); }

Functions packets()
{
    return {
        scriptFunction("new", [] { return newPacket(); }),
        scriptFunction("new_local", [] { return newPacket(); }),
        scriptFunction(".call", [] { return newPacket(); }),
        scriptFunction("delete", [](PacketPtr) {}),

        scriptFunction("luaCreateWritePacket",
                       [](NetPacket& p, uint16_t code, uint32_t headerWord) { return p.CreateWritePacket(code, headerWord); }),
        scriptFunction("luaWriteByte", [](NetPacket& p, uint8_t value) { p.WriteByte(value); }),
        scriptFunction("luaWriteShort", [](NetPacket& p, uint16_t value) { p.WriteShort(value); }),
        scriptFunction("luaWriteLong", [](NetPacket& p, uint32_t value) { p.WriteLong(value); }),
        scriptFunction("luaWriteString",
                       [](NetPacket& p, std::string text, uint16_t count) { p.WriteString(text.substr(0, count)); }),
        // 64 bits are more than a number of Lua can hold: they cross as decimal texts.
        scriptFunction("luaWriteInt64",
                       [](NetPacket& p, std::string digits) { p.WriteInt64(std::strtoull(digits.c_str(), nullptr, 10)); }),

        scriptFunction("luaReadByte", [](NetPacket& p) { return p.ReadByte(); }),
        scriptFunction("luaReadShort", [](NetPacket& p) { return int16_t(p.ReadShort()); }),
        scriptFunction("luaReadLong", [](NetPacket& p) { return int32_t(p.ReadLong()); }),
        scriptFunction("luaReadInt64", [](NetPacket& p) { return std::to_string(p.ReadInt64()); }),
        scriptFunction("luaReadString", [](NetPacket& p, int count) { return p.ReadString(count); }),
    };
}

Functions globals()
{
    return {
        scriptFunction("buildLayout", [](std::string file) { return buildLayout(file); }),
        scriptFunction("PopUI", [](Node* page) { PopUpManager::removePopUp(page); }),

        scriptFunction("genPacket",
                       [](uint16_t code) {
                           PacketPtr packet = newPacket();
                           packet->CreateWritePacket(code, GameData::sharedGameData().areaId);
                           return packet;
                       }),
        scriptFunction("SendPacket",
                       [](PacketPtr packet) {
                           expectWindow(packet->opcode());
                           SendPacket(std::move(packet));
                       }),

        scriptFunction("getLuaLanguageById", [](int id) { return std::string(Language::getLanguageById(id)); }),
        scriptFunction("getLuaLanguageByKey", [](std::string key) { return Language::layoutText(key); }),
    };
}

// --- making them known. The table on top of the stack gets them.

void add(lua_State* lua, const Functions& functions)
{
    for (const ScriptFunction& function : functions) {
        lua_pushstring(lua, function.name);
        lua_pushvalue(lua, -1);
        lua_pushcclosure(lua, function.call, 1);
        lua_rawset(lua, -3);
    }
}

template <class Handle>
int collect(lua_State* lua)
{
    delete static_cast<Handle*>(tolua_tousertype(lua, 1, nullptr));
    return 0;
}

template <class Handle>
void addClass(lua_State* lua, const char* name, const char* base, const Functions& methods)
{
    tolua_cclass(lua, name, name, base, collect<Handle>);
    tolua_beginmodule(lua, name);
    add(lua, methods);
    tolua_endmodule(lua);
}

}  // namespace

void open(const std::shared_ptr<lua_State>& state)
{
    keepFunctionsOf(state);
    lua_State* lua = state.get();
    tolua_open(lua);
    for (const char* type : {"Node", "Widget", "NetPacket"}) tolua_usertype(lua, type);
    tolua_module(lua, nullptr, 0);
    tolua_beginmodule(lua, nullptr);
    addClass<NodeHandle>(lua, "Node", "", nodes());
    addClass<NodeHandle>(lua, "Widget", "Node", widgets());
    addClass<PacketHandle>(lua, "NetPacket", "", packets());
    add(lua, globals());
    for (const Feature* feature : features()) add(lua, feature->scripts);
    tolua_endmodule(lua);
}

}  // namespace zav::script
