#pragma once
// The world map: the towns that the hero's level allows. He walks to the one that is tapped, or to which a task's route leads,
// and on arriving asks the server to take him there.
#include "Components/pictures/UIImage2.h"
#include "Components/windows/TouchPanel.h"
#include "core/ui/LiveWindow.h"

#include <map>

namespace zav {

class WorldRoleView;
struct TeleporterVO;

class WorldLayer : public LiveWindow<WorldLayer, TouchPanel> {
public:
    WorldLayer();

    void onExit() override;

private:
    void addTeleporter(const TeleporterVO& town, const engine::Node& world);
    void menuCallBack(const TeleporterVO& town);
    void followRoute();
    void walkTo(const TeleporterVO& town);
    void walkOver();

    std::vector<HeldPicture> icons_;
    std::map<uint32_t, engine::Point> places_;  // of the teleporters that are shown, by id
    WorldRoleView* walker_;
    const TeleporterVO* target_ = nullptr;
};

}  // namespace zav
