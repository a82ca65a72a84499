#include "holyweapon/forge/ArticaftForgeGetHW.h"

#include "Components/pictures/playFrames.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/forge/ArticaftForge.h"
#include "holyweapon/weaponTexts.h"
#include "holyweapon/weapons/weaponPictures.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTypeAndLevel = 5065, kTapToGoOn = 5066;
constexpr float kFirstLine = -76, kLine = 14;  // the words begin below the rays
}  // namespace

ArticaftForgeGetHW::ArticaftForgeGetHW(uint64_t uid) : uid_(uid)
{
    useSheet("getholyweapon");
    add(make<ColorLayer>(kBlack, 255));
    setOrigin(director().center() + Point{0, 50});
    auto* light = put({0, 0}, make<Sprite>());
    after(this, 0.2f, "light",
          [=, this] { playOnce(light, SpriteFrameManager::getFightFrames("getholyweapon"), 0.1f, [this] { describe(); }); });
    after(this, 0.7f, "icon", [this] { showIcon(); });
}

void ArticaftForgeGetHW::showIcon()
{
    if (!g_ArticaftData.templateOf(uid_)) return;
    box({Point() - kWeaponCell.center(), kWeaponCell}, "HeadImgBk");
    put({0, 0}, weaponIcon(uid_));
}

void ArticaftForgeGetHW::describe()
{
    finished_ = true;
    float y = kFirstLine;
    const auto line = [&](const std::string& words, ColorStyle color = kWhiteText) {
        label({0, y}, words, {.color = color, .anchor = kCentred});
        y -= kLine;
    };
    if (const HolyWeaponTemplate* row = g_ArticaftData.templateOf(uid_)) {
        const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid_);
        line(row->name, getHolyWeaponColor(row->quality));
        line(text(kTypeAndLevel, getHolyWeaponName(row->hwtype), row->level));
        line(formatText("%s %d", getAttributeName(row->baseattr), row->baseattrnum));
        for (size_t i = 0; i < weapon->shownAttributes(); ++i) line(attributeText(weapon->randAttrs[i]), kCreamText);
    }
    label({0, y - 5}, text(kTapToGoOn), {.fontSize = 12, .anchor = kCentred});
}

bool ArticaftForgeGetHW::touchBegan(const Touch&)
{
    if (!finished_) return true;
    removeSelf();
    if (auto* forge = ArticaftForge::live()) forge->ArticaftAssemble();
    return true;
}

}  // namespace zav
