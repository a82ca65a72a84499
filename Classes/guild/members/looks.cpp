#include "guild/members/looks.h"

#include "Components/pictures/roleHead.h"
#include "core/config/PartnerTables.h"
#include "guild/BadgeComponent.h"

namespace zav {

using namespace engine;

namespace {

constexpr Size kFrame{44, 44};
constexpr int kFirstClass = 12042;

}  // namespace

void putBadge(Form& form, Point middle, const std::string& badge)
{
    form.box({middle - kFrame.center(), kFrame}, "HeadImgBk");
    shrinkToFit(*form.put(middle, make<BadgeComponent>(badge)), {kFrame.width - 4, kFrame.height - 4});
}

void putAvatar(Form& form, Point middle, uint32_t templateId) { shrinkToFit(*form.put(middle, roleHead(templateId)), kFrame); }

void putFigure(Form& form, Point at, const std::string& caption, const std::string& value)
{
    const float width = form.label(at, caption)->size().width;
    form.label(at + Point{width + 3, 0}, value, {.color = kGreenText});
}

void putOffice(Form& form, Point middle, GuildPost post, float scale)
{
    if (post != GuildPost::elder && post != GuildPost::leader) return;
    form.bitmapLabel(middle, getLanguageById(post == GuildPost::leader ? "族长" : "长老"), "contentFnt")->setScale(scale);
}

void putMemberRow(Form& row, const MEMBER_INFO& member)
{
    putAvatar(row, {25, 24}, member.templateId);
    row.label({54, 33}, member.name);
    putOffice(row, {row.size().width - 24, 24}, member.post);
}

std::string className(uint32_t templateId)
{
    const ConfigPartnerVO* partner = PartnerTables::GetPartnerTpl(templateId);
    const uint32_t job = partner ? partner->class_ : 0;
    return job >= 1 && job <= 3 ? text(kFirstClass + int(job) - 1) : "";
}

}  // namespace zav
