#include "sandbox/server/Realm.h"

#include "core/text/Util.h"
#include "engine/base/Clock.h"
#include "engine/io/Files.h"
#include "sandbox/server/Service.h"

#include <algorithm>

namespace zav::sandbox {

using engine::Json;

Realm::Realm(std::filesystem::path file) : file_(std::move(file))
{
    const Json saved = readSaved(file_);
    fromJson(saved["next"], next_);
    fromJson(saved["skipped"], skipped_);
    parts_ = Parts(saved["parts"]);
    for (const auto& [_, role] : saved["roles"].members())
        fromJson(role, roles_.emplace_back(Role{.parts = Parts(role["parts"])}));

    // The table may open a module earlier than it did when a role passed its level.
    for (Role& role : roles_)
        for (const int module : modulesThatOpen(0, role.level)) role.modules.insert(module);
}

std::list<Role*> Realm::of(const std::string& user, uint16_t area)
{
    std::list<Role*> found;
    for (Role& role : roles_)
        if (role.user == user && role.area == area) found.push_back(&role);
    return found;
}

Role* Realm::find(uint64_t id)
{
    const auto at = std::ranges::find(roles_, id, &Role::id);
    return at == roles_.end() ? nullptr : &*at;
}

bool Realm::isTaken(const std::string& name, uint16_t area) const
{
    return std::ranges::any_of(roles_, [&](const Role& role) { return role.name == name && role.area == area; });
}

Role& Realm::add(Role role)
{
    role.id = next_++;
    roles_.push_back(std::move(role));
    return roles_.back();
}

void Realm::remove(uint64_t id)
{
    roles_.remove_if([id](const Role& role) { return role.id == id; });
}

void Realm::enterGame(Role& role)
{
    for (const Role& other : roles_)
        if (other.user == role.user) role.played = std::max(role.played, other.played + 1);
    save();
}

int64_t Realm::now() const { return engine::wallSeconds() + skipped_; }

int Realm::secondOfDay() const
{
    const std::tm time = Util::getLocalTime(now());
    return time.tm_hour * 3600 + time.tm_min * 60 + time.tm_sec;
}

int64_t Realm::today() const { return (now() + Util::getLocalTime(now()).tm_gmtoff) / kDay; }

void Realm::save() const
{
    if (file_.empty()) return;
    Json roles = Json::array();
    for (const Role& role : roles_) {
        Json one = toJson(role);
        one.set("parts", role.parts.json());
        roles.add(std::move(one));
    }
    Json all = Json::object();
    all.set("next", toJson(next_));
    all.set("skipped", skipped_);
    all.set("roles", std::move(roles));
    all.set("parts", parts_.json());
    engine::writeFile(file_.string(), all.write());
}

}  // namespace zav::sandbox
