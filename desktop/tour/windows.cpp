#include "desktop/tour/windows.h"

#include "engine/base/Log.h"

namespace desktop {

WindowLists kitWindows();
WindowLists loginWindows();
WindowLists activityWindows();
WindowLists fightWindows();
WindowLists guildWindows();
WindowLists holyweaponWindows();
WindowLists itemsWindows();
WindowLists mainuiWindows();
WindowLists mapWindows();
WindowLists partnerWindows();
WindowLists sidegameWindows();

const WindowLists& windowLists()
{
    static const WindowLists all = [] {
        WindowLists lists;
        for (const auto folder : {kitWindows, loginWindows, activityWindows, fightWindows, guildWindows, holyweaponWindows,
                                  itemsWindows, mainuiWindows, mapWindows, partnerWindows, sidegameWindows})
            for (WindowList& list : folder()) lists.push_back(std::move(list));
        return lists;
    }();
    return all;
}

engine::Ref<engine::Node> openWindow(std::string_view name)
{
    for (const WindowList& list : windowLists())
        for (const WindowEntry& entry : list.windows)
            if (entry.name == name) return entry.open();
    engine::logFault("there is no window \"%s\"", std::string(name).c_str());
    return nullptr;
}

}  // namespace desktop
