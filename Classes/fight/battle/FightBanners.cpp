#include "fight/battle/FightBanners.h"

#include "Components/pictures/Portrait.h"
#include "Components/pictures/UIImage2.h"
#include "Net/messages/BattleReport.h"
#include "core/config/ConfigData.h"
#include "core/ui/TipsManager.h"
#include "engine/draw/Shapes.h"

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
    tip->setPosition(6, -4);
    tip->label({0, 0}, buff.buffname, {.color = kGreenText, .anchor = {0, 1}});
    tip->put({0, -20}, make<Shapes>())->line({0, 0}, {70, 0}, kYellow);
    tip->label({0, -25}, buff.buffdes, {.fontSize = 8, .anchor = {0, 1}, .wrapsAt = 70});
    TipsManager::addTip(tip, at, {82, 60});
}

}  // namespace

struct FightBanners::Widgets {  // of one banner
    const char *name, *initiative, *level, *plate, *head, *buff;
};

FightBanners::FightBanners(const FightMsgVO& report, std::function<bool()> isPlaying) : isPlaying_(std::move(isPlaying))
{
    layOut("UIStudio/FightView_1.json");
    Widget &left = widget("attacker"), &right = widget("defender");
    left.setPosition(0, size().height - left.size().height);
    right.setPosition(size().width - right.size().width, size().height - right.size().height);

    const Friends *attacker = leaderOf(report, report.header.attacker), *defender = leaderOf(report, report.header.defender);
    if (!attacker || !defender) attacker = defender = nullptr;  // both or neither
    showSide({"atk_name", "atk_xian", "atk_level", "atk_zhiye_bg", "atk_avatar", "atk_icon"}, report.header.attacker, attacker);
    showSide({"def_name", "def_xian", "def_level", "def_zhiye_bg", "def_avatar", "def_icon"}, report.header.defender, defender);
}

void FightBanners::showSide(const Widgets& names, const FightSide& side, const Friends* leader)
{
    widget(names.name).setText(side.name);
    Widget& initiative = widget(names.initiative);
    if (auto* letters = initiative.part<Label>()) letters->setFontSize(8);
    initiative.setText(text(kInitiative, side.initiative));
    if (!leader) return;
    showLeader(names, *leader);
    showBuff(names, side.pvpBuffId);
}

void FightBanners::showLeader(const Widgets& names, const Friends& leader)
{
    widget(names.level).setText(formatText("Lv %d", leader.level));
    const ConfigPartnerVO* partner = ConfigData::GetPartnerTpl(leader.templateId);
    if (!partner) return;
    widget(names.plate).setPicture(formatText("fightResultAvatar_%d.png", partner->class_));
    put(names.head, make<Portrait>(partner->modelid, widget(names.head).size()));
}

void FightBanners::showBuff(const Widgets& names, uint32_t buffId)
{
    const PVPBuff* buff = FightTables::getPVPBuff(buffId);
    if (!buff) return;
    const auto item = make<MenuItem>(iconOf(*buff, 1), iconOf(*buff, 1.1f), nullptr, [this, buff](MenuItem& icon) {
        if (isPlaying_()) showBuffTips(*buff, icon.toWorld({0, -4}));
    });
    item->setName(formatText("buff%u", buffId));
    widget(names.buff).add(make<Menu>(Menu::Items{item}), Point{});
}

}  // namespace zav
