#pragma once
// When the guide speaks of her own accord: on the first arrival in town, at a level, after some tasks and after a purchase of
// gold ("Config/guide.dat" says which), and when a module opens. This is the one place that decides when news come: one after
// the other, in a town, and when neither a battle nor a story, a sweep, an unsaved training, a text that he writes, the guide
// or the window that the last news have opened holds the player's attention. Until then they wait. All of it ends with the map
// scene.
#include "core/ui/LiveWindow.h"

#include <cstdint>
#include <functional>
#include <string>

namespace zav {

// The records of "Config/guide.dat".
enum class GuideKind : uint8_t { greeting = 1, newPartner = 3, recharge = 6, bag = 7, shop = 11, sweep = 13 };
bool isTriggerOf(GuideKind kind, uint32_t levelOrTask);

class Tutorial : public LiveWindow<Tutorial, engine::Node> {
public:
    Tutorial();

    // Calls `tell` when it is its turn and it is still news; the next ones wait until the node that it gives back has gone. Of
    // two with one name only the later is told. Outside the world nothing happens.
    using Tell = std::function<engine::Node*()>;
    static void tellInTown(
        const std::string& name, Tell tell, std::function<bool()> isStillNews = [] { return true; });

    void onModuleVisited();  // through the icon of its announcement

private:
    struct News {
        std::string name;
        Tell tell;
        std::function<bool()> isStillNews;
    };
    bool isFree() const;
    void tellNext();
    void playGuideHandler();
    void onTaskRewarded(int taskId);

    std::vector<News> news_;
    engine::Weak<engine::Node> told_;
    int announced_ = 0;        // the last module
    bool isVisiting_ = false;  // what the last news have opened, and no guide leads him on there
};

}  // namespace zav
