#include "holyweapon/forge/ArticaftForgeGetHW.h"

#include "Components/pictures/UIImage2.h"
#include "Components/pictures/playFrames.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Director.h"
#include "holyweapon/ArticaftData.h"
#include "holyweapon/forge/ArticaftForge.h"
#include "holyweapon/weaponTexts.h"

namespace zav {

using namespace engine;

namespace {
constexpr int kTypeAndLevel = 5065, kTapToGoOn = 5066;
constexpr float kLine = 15;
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
    const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid_);
    if (!weapon || !weapon->config()) return;
    box({-24.5f, -24.5f, 49, 49}, "HeadImgBk");
    put({0, 0}, make<UIImage2>(getIconSource(weapon->config()->res)))->setAnchor({0.5f, 0.5f});
}

void ArticaftForgeGetHW::describe()
{
    finished_ = true;
    float y = -50;
    const auto line = [&](const std::string& words, ColorStyle color = 0) {
        label({0, y -= kLine}, words, {.color = color, .anchor = {0.5f, 0.5f}});
    };
    const PlayerHolyWeapon* weapon = g_ArticaftData.GetHW(uid_);
    if (const HolyWeaponTemplate* row = weapon ? weapon->config() : nullptr) {
        line(row->name, getHolyWeaponColor(row->quality));
        line(text(kTypeAndLevel, getHolyWeaponName(row->hwtype), row->level));
        line(baseAttributeText(*row));
        for (size_t i = 0; i < weapon->shownAttributes(); ++i) line(attributeText(weapon->randAttrs[i]), 5);
    }
    label({0, y - 22}, text(kTapToGoOn), {.fontSize = 12, .anchor = {0.5f, 0.5f}});
}

bool ArticaftForgeGetHW::touchBegan(const Touch&)
{
    if (!finished_) return true;
    removeSelf();
    if (auto* forge = ArticaftForge::live()) forge->ArticaftAssemble();
    return true;
}

}  // namespace zav
