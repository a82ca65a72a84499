#include "sandbox/server/Roles.h"

#include "engine/io/Files.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <fstream>

namespace zav::sandbox {

using engine::Json;

Roles::Roles(std::filesystem::path file) : file_(std::move(file))
{
    std::ifstream in(file_);
    const std::string text(std::istreambuf_iterator<char>(in), {});
    const Json saved = Json::parse(text).value_or(Json());
    next_ = uint64_t(saved["next"].integer(int64_t(next_)));
    for (const auto& [_, role] : saved["roles"].members())
        all_.push_back({.id = uint64_t(role["id"].integer()),
                        .user = role["user"].text(),
                        .area = uint16_t(role["area"].integer()),
                        .name = role["name"].text(),
                        .templateId = uint32_t(role["template"].integer()),
                        .level = uint8_t(role["level"].integer()),
                        .mustRename = role["mustRename"].flag(),
                        .played = int(role["played"].integer())});
}

std::list<Role*> Roles::of(const std::string& user, uint16_t area)
{
    std::list<Role*> found;
    for (Role& role : all_)
        if (role.user == user && role.area == area) found.push_back(&role);
    return found;
}

Role* Roles::find(uint64_t id)
{
    const auto at = std::ranges::find(all_, id, &Role::id);
    return at == all_.end() ? nullptr : &*at;
}

bool Roles::isTaken(const std::string& name, uint16_t area) const
{
    return std::ranges::any_of(all_, [&](const Role& role) { return role.name == name && role.area == area; });
}

Role& Roles::add(Role role)
{
    role.id = next_++;
    all_.push_back(std::move(role));
    save();
    return all_.back();
}

void Roles::remove(uint64_t id)
{
    all_.remove_if([id](const Role& role) { return role.id == id; });
    save();
}

void Roles::enterGame(Role& role)
{
    for (const Role& other : all_)
        if (other.user == role.user) role.played = std::max(role.played, other.played + 1);
    save();
}

void Roles::save() const
{
    if (file_.empty()) return;
    Json roles = Json::array();
    for (const Role& role : all_) {
        Json one = Json::object();
        one.set("id", int64_t(role.id));
        one.set("user", role.user);
        one.set("area", role.area);
        one.set("name", role.name);
        one.set("template", int64_t(role.templateId));
        one.set("level", role.level);
        one.set("mustRename", role.mustRename);
        one.set("played", role.played);
        roles.add(std::move(one));
    }
    Json all = Json::object();
    all.set("next", int64_t(next_));
    all.set("roles", std::move(roles));
    engine::writeFile(file_.string(), all.write(true));
}

}  // namespace zav::sandbox
