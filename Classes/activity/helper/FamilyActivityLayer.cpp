#include "activity/helper/FamilyActivityLayer.h"

#include "Components/questions/Alert.h"
#include "Components/questions/toastResult.h"
#include "Net/messages/MapMessages.h"
#include "activity/helper/HelperMenu.h"
#include "core/Door.h"
#include "core/config/ConfigData.h"
#include "core/config/MapTables.h"
#include "core/data/PlayerDataProxy.h"
#include "core/text/commonTexts.h"
#include "fight/guildboss/RFData.h"
#include "guild/FamilyData.h"
#include "map/MapMode.h"
#include "map/guide/BackPlane.h"
#include "map/scene/MapScene.h"

#include <algorithm>
#include <optional>

namespace zav {

using namespace engine;

namespace {
constexpr uint8_t kGuildsToLookAt = 5;  // the reply only opens the guild window, which asks for more
constexpr int kJoinAGuild = 11066, kNoPrayersLeft = 12383, kGuildTooSmall = 12384;
constexpr ColorStyle kAvailable = kWhiteText, kSpent = kBrownText, kWaiting = kRedText;

struct Kind {
    GuildActivity type;
    const char *icon, *caption;
    int description;
    int status, usedUp = 0, waits = 0;  // texts; the first takes the times left, the last the guild level needed
    bool isAlwaysAvailable = false;
};
constexpr Kind kKinds[] = {
    {GuildActivity::prayer, "prayIcon", "祈福", 11056, 11055, 11065, 0, true},
    {GuildActivity::ninjaRoad, "ninjaRoad", "忍者之路", 11058, 11057, 11068, 12378},
    {GuildActivity::boss, "bossFightIcon", "BOSS战", 11060, 11059},
    {GuildActivity::sealDemon, "outmonsterIcon", "封印妖魔", 11062, 11061, 11069, 12379},
    {GuildActivity::escortHelp, "familyHelp_normalIcon", "家族援护", 12382, 12380, 12381},
    {GuildActivity::rebirthBoss, "reborn_individual1", "家族轮回", 1183, 12498, 0, 0, true},
    {GuildActivity::arena, "arenaIcon", "竞技场", 11064, 11063},
};

const Kind* kindOf(const ACTIVITY_INFO& entry)
{
    const auto kind = std::ranges::find(kKinds, GuildActivity(entry.type), &Kind::type);
    return kind == std::end(kKinds) ? nullptr : kind;
}

// One that is not known has the last icon and no texts.
stHelperInfo faceOf(const Kind* kind)
{
    const Kind& look = kind ? *kind : kKinds[std::size(kKinds) - 1];
    return {.name = look.caption, .icon = look.icon, .iconname = look.caption, .desc = kind ? text(kind->description) : ""};
}

int timesLeft(const ACTIVITY_INFO& entry) { return std::max(entry.limit - entry.count, 0); }

struct Status {
    std::string words;
    std::optional<bool> isAvailable = {};  // none: as the tile before it
};

Status statusOf(const ACTIVITY_INFO& entry, const Kind& kind)
{
    const auto always = kind.isAlwaysAvailable ? std::optional(true) : std::nullopt;
    if (kind.usedUp && timesLeft(entry) == 0) return {text(kind.usedUp), always};
    if (kind.waits && entry.time != 0) return {text(kind.waits, ConfigData::configGolemVO.familylevel), false};
    return {text(kind.status, timesLeft(entry)), kind.waits ? true : always};
}

// From elsewhere the hero goes to the guild's map first.
void pray(const ACTIVITY_INFO& entry)
{
    if (timesLeft(entry) == 0) return Alert::show(text(kNoPrayersLeft), 3, kNewsIcon);
    const int here = MapScene::mapType();
    if (here == kGuildMap) {
        HelperLayer::closeLayer();
        return openDoor(Door::guildPrayer, uint32_t(timesLeft(entry)));
    }
    const auto guildMaps = MapTables::getMapByType(kGuildMap);
    if (guildMaps.empty() || !(here == kTownMap || here == kCopyMap || isBossMap(here))) return;
    if (PSwitchMap::send(guildMaps.front()->id)) openDoor(Door::guildPrayer);
}

void familyActivityCallBack(const ACTIVITY_INFO& entry)
{
    using enum GuildActivity;
    switch (GuildActivity(entry.type)) {
        case prayer:
            return pray(entry);
        case ninjaRoad:
            return openDoor(Door::ninjaRoad, entry.id);
        case sealDemon:
            if (entry.time != 0)
                return Alert::show(text(kGuildTooSmall, ConfigData::configGolemVO.familylevel), 3, kWarningIcon);
            HelperLayer::closeLayer();
            return openDoor(Door::sealDemon);
        case escortHelp:
            HelperLayer::closeLayer();
            return openDoor(Door::escortHelp);
        case rebirthBoss:
            HelperLayer::closeLayer();
            return RFData::enter();
        case boss:
        case arena:  // their tiles only tell of them
            return;
    }
}

Ref<Node> makePage(int page)
{
    auto tiles = make<Node>();
    bool isAvailable = true;
    uint8_t place = 0;
    for (const ACTIVITY_INFO& entry : g_HelperData.guildActivities()) {
        const Kind* kind = kindOf(entry);
        const Status status = kind ? statusOf(entry, *kind) : Status{};
        isAvailable = status.isAvailable.value_or(isAvailable);
        if (HelperMenu::pageOf(++place) != page) continue;

        auto* tile =
            tiles->add(make<HelperMenu>(faceOf(kind), [entry] { familyActivityCallBack(entry); }), HelperMenu::placeOf(place));
        tile->setTitle(status.words);
        if (GuildActivity(entry.type) == GuildActivity::prayer && timesLeft(entry) == 0)
            tile->setColors(kSpent, kSpent);
        else if (!isAvailable)
            tile->setColors(kWaiting, kAvailable);
    }
    return tiles;
}
}  // namespace

FamilyActivityLayer::FamilyActivityLayer()
{
    addPages(PagedStrip::pagesFor(g_HelperData.guildActivities().size(), HelperMenu::kOnAPage), makePage);
    if (hero().familyId == 0) addCover();
}

void FamilyActivityLayer::addCover()
{
    auto* cover = put({0, 0}, make<ColorLayer>(kBlack, 100));
    cover->setSize(HelperLayer::kFrame);
    cover->setCovers(Covers::ownRect);

    auto* plane = put(HelperLayer::kFrame.center() - BackPlane::kSize.center(), make<BackPlane>());
    plane->label({236, 120}, text(kJoinAGuild), {.color = BackPlane::kInk, .anchor = kCentred, .wrapsAt = 170})
        ->setShadow(false);
    plane->button({236, 50}, text(kGoCaption), [] {
        HelperLayer::closeLayer();
        FamilyData::LookAtFamilyList(kGuildsToLookAt);
    });
}

}  // namespace zav
