#include "guild/members/looks.h"

#include "Components/pictures/UIHeadImage.h"
#include "core/config/FigureTables.h"
#include "core/config/PartnerTables.h"
#include "engine/base/Log.h"
#include "guild/BadgeComponent.h"
#include "guild/FamilyData.h"

#include <algorithm>

namespace zav {

using namespace engine;

namespace {

constexpr Size kFrame{44, 44};
constexpr int kFirstClass = 12042;

void fitInto(Node& picture, float side)
{
    picture.setScale(side / std::max({picture.size().width, picture.size().height, side}));
}

uint32_t classOf(uint32_t templateId)
{
    const ConfigPartnerVO* partner = PartnerTables::GetPartnerTpl(templateId);
    return partner ? partner->class_ : 0;
}

std::string portraitOf(uint32_t templateId)
{
    const ConfigPartnerVO* partner = PartnerTables::GetPartnerTpl(templateId);
    const ConfigNpcModelVO* model = partner ? FigureTables::getNpcModeConfigByID(partner->modelid) : nullptr;
    if (model) return getIconSource(model->modelhead);
    log("警告：找不到NpcModel -- modelID=%d", int(templateId));
    return "";
}

}  // namespace

void putBadge(Form& form, Point middle, const std::string& badge)
{
    form.box({middle - kFrame.center(), kFrame}, "HeadImgBk");
    fitInto(*form.put(middle, make<BadgeComponent>(badge)), kFrame.width - 4);
}

void putAvatar(Form& form, Point middle, uint32_t templateId)
{
    const uint32_t job = classOf(templateId);
    auto* head = form.put(middle, make<UIHeadImage>(portraitOf(templateId), job >= 2 && job <= 5 ? int(job) : 1));
    head->setAnchor({0.5f, 0.5f});
    fitInto(*head, kFrame.width);
}

void putFigure(Form& form, Point at, const std::string& caption, const std::string& value)
{
    const float width = form.label(at, caption)->size().width;
    form.label(at + Point{width + 3, 0}, value, {.color = 9});
}

void putMemberRow(Form& row, const MEMBER_INFO& member)
{
    putAvatar(row, {25, 24}, member.templateId);
    row.label({54, 33}, member.name);
    if (member.post == GuildPost::member) return;
    row.put({row.size().width - 24, 24},
            createBMFontWith(member.post == GuildPost::leader ? "族长" : "长老", "Fonts/contentFnt.fnt"));
}

std::string className(uint32_t templateId)
{
    const uint32_t job = classOf(templateId);
    return job >= 1 && job <= 3 ? text(kFirstClass + int(job) - 1) : "";
}

}  // namespace zav
