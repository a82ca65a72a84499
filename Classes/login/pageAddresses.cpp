#include "login/pageAddresses.h"

#include "core/data/GameData.h"
#include "core/resources/DeploymentSettings.h"
#include "core/resources/GameConfiguration.h"
#include "core/text/Md5.h"
#include "core/text/Util.h"
#include "core/text/WebQuery.h"
#include "login/account/AccountInfoProxy.h"
#include "login/account/PlatformManager.h"

namespace zav {

static std::string address(const std::string& page)
{
    return webAddress(GameConfiguration::getInstance()->getServerIP()) + page + "?realmid=" + AccountInfoProxy::getAreaId();
}

std::string getAnnouncementURL()
{
    return address(GameConfiguration::getInstance()->getAnnouncementURL()) +
           "#p=" + std::to_string(PlatformManager::gamePlatform);
}

std::string getFaqUrl()
{
    const std::string page = GameConfiguration::getInstance()->getFaqURL();
    return trim(page).empty() ? "" : address(page);
}

std::string getActivityURL()
{
    const std::string& player = GameData::sharedGameData().player.id;
    return address(GameConfiguration::getInstance()->getActivityURL()) + "&playerid=" + player +
           "&p=" + std::to_string(PlatformManager::gamePlatform) +
           "&s=" + utils::md5(deploymentSetting("page_sign_word") + player);
}

}  // namespace zav
