#pragma once
// The guild window. Its tabs follow the hero: without a guild the list and the founding page, in one the members, the other
// guilds and the management. A tab that asks the server is lit at once and opens with the reply, unless the player has chosen
// another meanwhile. When the reply brings nothing, the page before it stays, and its tab is lit again.
#include "Components/windows/UIWindow2.h"
#include "core/ui/LiveWindow.h"

#include <optional>

namespace zav {

enum class FAMILY_LAYER_TYPE { list = 1, founding, members, management };

class FamilyLayer : public LiveWindow<FamilyLayer, UIWindow2> {
public:
    static constexpr engine::Size kContent{460, 273.5f}, kPanel{211, 255.5f};
    static constexpr engine::Point kLeftPanel{10, 9}, kRightPanel{239, 9};
    inline static bool isNeedGuide = false;

    explicit FamilyLayer(FAMILY_LAYER_TYPE tab = FAMILY_LAYER_TYPE::members);  // one that the hero has not: his first
    static void enter(FAMILY_LAYER_TYPE tab);                                  // as a pop-up

    static void whisperTo(const std::string& name);  // the chat takes the window's place

private:
    using Tab = FAMILY_LAYER_TYPE;
    void addTab(Tab tab, int caption, bool isForMembers, int place);
    void choose(Tab tab);
    void show(Tab tab, engine::Ref<engine::Node> page);
    void jumpFamilyList();
    void jumpMembersList();

    Tab chosen_ = Tab::list;
    std::optional<Tab> shown_;
    engine::Node* content_;
};

}  // namespace zav
