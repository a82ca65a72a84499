#pragma once
// The ways into the guild's window that several journeys and tests take.
#include "desktop/tour/Tour.h"

namespace desktop {

void enterWithoutGuild(Tour& tour);            // as the veteran
void enterAsPlainMember(Tour& tour);           // as the veteran, in the guild whose leader is away
void openGuildPage(Tour& tour, int menuText);  // of the management; the window is opened unless it is
void typeInto(Tour& tour, std::string_view field, std::string_view words);  // in place of what is there

}  // namespace desktop
