#include "desktop/tour/guild/guildSteps.h"

#include "desktop/tour/mainui/mainScreen.h"
#include "engine/ui/TextField.h"
#include "guild/members/FamilyLayer.h"
#include "sandbox/server/Role.h"
#include "sandbox/server/guild/guilds.h"

namespace desktop {

using namespace zav;

void enterWithoutGuild(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.guildId = 0;
        role.guildName.clear();
    });
}

void enterAsPlainMember(Tour& tour)
{
    tour.enterAsVeteran([](sandbox::Role& role) {
        role.guildId = sandbox::kOpenGuild;
        role.guildName = "听雨阁";
    });
}

void openGuildPage(Tour& tour, int menuText)
{
    if (!FamilyLayer::live()) pressButton(tour, MainButton::guild);
    tour.tap(text(12052));
    tour.tap(text(menuText));
}

void typeInto(Tour& tour, std::string_view field, std::string_view words)
{
    constexpr int kLongestText = 50;
    tour.tap(field);
    for (int i = 0; i < kLongestText; ++i) engine::typeBackspace();
    tour.type(std::string(words) + "\n");
}

}  // namespace desktop
