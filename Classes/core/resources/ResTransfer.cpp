#include "core/resources/ResTransfer.h"

#include "core/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"
#include "engine/draw/Packed.h"
#include "engine/io/Files.h"
#include "engine/io/UserDefaults.h"

namespace zav {

namespace {
constexpr const char* kStep = "convert";

void markDone()
{
    engine::userDefaults().remove(ResTransfer::kPending);
    engine::userDefaults().flush();
}

std::string replaced(std::string name, std::string_view from, std::string_view to)
{
    ResourceManager::string_replace(name, from, to);
    return name;
}
}  // namespace

void ResTransfer::checkFileFormat(int& count)
{
    currentIndex = 0;
    count = 0;
    if (!engine::userDefaults().flag(kPending)) return;

    packed_ = engine::files().packageEntries();
    std::erase_if(packed_, [](const std::string& name) { return name.find(".zav") == name.npos; });
    count = int(packed_.size());
    engine::log("第一次安装，%d个文件需要格式转换", count);
    if (count > 0)
        engine::everyFrame(this, kStep, [this](float) { convertNext(); });
    else
        markDone();
}

void ResTransfer::dispose() { engine::unschedule(this, kStep); }

void ResTransfer::convertNext()
{
    const std::string& name = packed_[size_t(currentIndex)];
    const std::string package = getAppResPath() + "/";
    bool isPvr = name.find(".pvr.zav") != name.npos;
    std::string target = isPvr ? replaced(name, ".pvr.zav", ".pvr.ccz") : replaced(name, ".zav", ".png");

    // The description of a sheet lies beside its texture.
    std::string sheet = replaced(target, isPvr ? ".pvr.ccz" : ".png", ".plist");
    if (engine::files().exists(package + sheet))
        ResourceManager::copyFile(package + sheet, ResourceManager::writeablePath + sheet);
    engine::zavToFile(package + name, ResourceManager::writeablePath + target, isPvr);

    if (++currentIndex < int(packed_.size())) return;
    dispose();
    markDone();
}

}  // namespace zav
