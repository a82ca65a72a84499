#pragma once
// How the guild's lists and panels show a guild or a member.
#include "Components/windows/Form.h"
#include "guild/FamilyData.h"

namespace zav {

void putBadge(Form& form, engine::Point middle, const std::string& badge);  // in a frame of 44 x 44
void putAvatar(Form& form, engine::Point middle, uint32_t templateId);      // as large; without a template the frame alone
void putFigure(Form& form, engine::Point at, const std::string& caption, const std::string& value);  // the value in green
void putOffice(Form& form, engine::Point middle, GuildPost post, float scale = 1);  // nothing for a plain member
void putMemberRow(Form& row, const MEMBER_INFO& member);                            // avatar, name and office

std::string className(uint32_t templateId);  // "" beyond the heroes' three

}  // namespace zav
