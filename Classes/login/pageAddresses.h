#pragma once
// Addresses of the operator's web pages for this server and player.
#include <string>

namespace zav {

std::string getAnnouncementURL();
std::string getFaqUrl();  // "" when there is no such page
std::string getActivityURL();

}  // namespace zav
