#include "engine/io/UserDefaults.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"

#include <map>
#include <mutex>

namespace engine {

namespace {
struct Store {
    std::string file;  // "" without a writable folder: then the settings end with the process
    std::map<std::string, Json, std::less<>> values;
    std::mutex lock;

    Store() { read(); }
    void read()
    {
        values.clear();
        if (files().writablePath().empty()) return;
        file = files().writablePath() + ".defaults.json";
        auto bytes = files().read(file);
        if (!bytes) return;
        if (auto saved = Json::parse(*bytes))
            for (const auto& [key, value] : saved->members()) values.emplace(key, value);
        else
            log("the saved settings cannot be read: %s", file.c_str());
    }
};
Store& store()
{
    static auto* all = new Store;
    return *all;
}

Json find(std::string_view key)
{
    std::lock_guard guard(store().lock);
    auto at = store().values.find(key);
    return at == store().values.end() ? Json() : at->second;
}

void keep(std::string_view key, Json value)
{
    std::lock_guard guard(store().lock);
    store().values.insert_or_assign(std::string(key), std::move(value));
}
}  // namespace

UserDefaults& userDefaults()
{
    static UserDefaults all;
    return all;
}

std::string UserDefaults::text(std::string_view key, std::string_view absent) const { return find(key).text(absent); }
int UserDefaults::integer(std::string_view key, int absent) const { return int(find(key).integer(absent)); }
bool UserDefaults::flag(std::string_view key, bool absent) const { return find(key).flag(absent); }

void UserDefaults::set(std::string_view key, std::string_view value) { keep(key, std::string(value)); }
void UserDefaults::set(std::string_view key, int value) { keep(key, value); }
void UserDefaults::set(std::string_view key, bool value) { keep(key, value); }

void UserDefaults::remove(std::string_view key)
{
    std::lock_guard guard(store().lock);
    if (auto at = store().values.find(key); at != store().values.end()) store().values.erase(at);
}

void UserDefaults::reload()
{
    std::lock_guard guard(store().lock);
    store().read();
}

bool UserDefaults::flush()
{
    std::lock_guard guard(store().lock);
    if (store().file.empty()) return true;
    Json all = Json::object();
    for (const auto& [key, value] : store().values) all.set(key, value);
    return writeLastingFile(store().file, all.write(true));
}

}  // namespace engine
