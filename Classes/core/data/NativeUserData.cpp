#include "core/data/NativeUserData.h"

#include "core/resources/SoundController.h"
#include "engine/base/Log.h"
#include "engine/base/Notifications.h"
#include "engine/io/UserDefaults.h"

namespace zav {

namespace {
constexpr std::string_view kWritten = "isHaveSaveFileXml";
constexpr int kDefaults[] = {1, 1, 50, 0, 1, 1};
}  // namespace

std::string NativeUserData::returnStringType(UserDefaultType type) { return "userdefault_" + std::to_string(int(type)); }

int NativeUserData::init()
{
    auto& store = engine::userDefaults();
    if (store.flag(kWritten)) return engine::log("存储文件已存在"), 1;
    engine::log("存储文件不存在,第一次开始加载游戏,需设定初始值");
    store.set(kWritten, true);
    for (int type = 0; int value : kDefaults) store.set(returnStringType(UserDefaultType(type++)), value);
    store.flush();
    return 0;
}

int NativeUserData::getNativeUserDefaultData(UserDefaultType type)
{
    return engine::userDefaults().integer(returnStringType(type));
}

void NativeUserData::setNativeUserDefault(UserDefaultType type, int value)
{
    setForNow(type, value);
    engine::userDefaults().flush();
}

void NativeUserData::setForNow(UserDefaultType type, int value)
{
    engine::userDefaults().set(returnStringType(type), value);
    if (type == UserDefaultType::music) {
        if (value == 1)
            engine::post(kMusicSwitchedOn);
        else
            SoundController::getInstance()->exit();
    }
    if (type == UserDefaultType::otherPlayers) engine::post(kShownPlayersChanged);
}

}  // namespace zav
