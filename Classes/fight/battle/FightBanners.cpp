#include "fight/battle/FightBanners.h"

#include "Components/pictures/UIImage2.h"
#include "Net/messages/BattleReport.h"
#include "core/config/ConfigData.h"
#include "core/ui/TipsManager.h"
#include "engine/draw/Shapes.h"
#include "map/Portrait.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr int kInitiative = 9006;

const Friends* leaderOf(const FightMsgVO& report, const FightSide& side)
{
    const auto found = std::ranges::find_if(report.fighters, [&](const Friends& fighter) { return fighter.leads(side); });
    return found == report.fighters.end() ? nullptr : &*found;
}

Ref<Node> iconOf(const PVPBuff& buff, float scale)
{
    const auto icon = make<UIImage2>(getIconSource(buff.icon));
    icon->setScale(scale);
    return icon;
}

void showBuffTips(const PVPBuff& buff, Point at)
{
    const auto tip = make<Form>(Size{70, 55});
    tip->setPosition(3, -3);
    tip->label({0, 0}, buff.buffname, {.color = 9, .anchor = {0, 1}});
    tip->put({0, -20}, make<Shapes>())->line({0, 0}, {70, 0}, kYellow);
    tip->label({0, -25}, buff.buffdes, {.fontSize = 8, .anchor = {0, 1}, .wrapsAt = 70});
    TipsManager::addTip(tip, at, {75, 60});
}

}  // namespace

FightBanners::FightBanners(const FightMsgVO& report, std::function<bool()> isPlaying) : isPlaying_(std::move(isPlaying))
{
    layOut("UIStudio/FightView_1.json");
    Widget &left = widget("attacker"), &right = widget("defender");
    left.setPosition(0, size().height - left.size().height);
    right.setPosition(size().width - right.size().width, size().height - right.size().height);

    const FightMsg& header = report.header;
    const bool hasLeaders = leaderOf(report, header.attacker) && leaderOf(report, header.defender);
    for (const FightSide* side : {&header.attacker, &header.defender}) {
        const std::string prefix = side == &header.attacker ? "atk_" : "def_";
        widget(prefix + "name").setText(side->name);
        widget(prefix + "xian").setText(text(kInitiative, side->initiative));
        if (!hasLeaders) continue;
        showLeader(prefix, *leaderOf(report, *side));
        showBuff(prefix, side->pvpBuffId);
    }
}

void FightBanners::showLeader(const std::string& prefix, const Friends& leader)
{
    widget(prefix + "level").setText(formatText("Lv %d", leader.level));
    const ConfigPartnerVO* partner = ConfigData::GetPartnerTpl(leader.templateId);
    if (!partner) return;
    widget(prefix + "zhiye_bg").setPicture(formatText("fightResultAvatar_%d.png", partner->class_));
    const std::string head = prefix + "avatar";
    put(head.c_str(), make<Portrait>(partner->modelid, widget(head).size()));
}

void FightBanners::showBuff(const std::string& prefix, uint32_t buffId)
{
    const PVPBuff* buff = FightTables::getPVPBuff(buffId);
    if (!buff) return;
    const auto item = make<MenuItem>(iconOf(*buff, 1), iconOf(*buff, 1.1f), nullptr, [this, buff](MenuItem& icon) {
        if (isPlaying_()) showBuffTips(*buff, icon.toWorld({0, -4}));
    });
    item->setName(prefix + "buff");
    widget(prefix + "icon").add(make<Menu>(Menu::Items{item}), Point{});
}

}  // namespace zav
