#include "sandbox/World.h"

#include "core/resources/DeploymentSettings.h"
#include "core/resources/GameConfiguration.h"
#include "core/resources/ResourceManager.h"
#include "engine/io/Files.h"
#include "engine/io/Http.h"
#include "engine/io/PropertyList.h"

#include <charconv>

namespace zav::sandbox {

static constexpr const char* kChannel = "desktop";

static uint16_t portOf(std::string_view host)
{
    uint16_t port = 0;
    const size_t colon = host.find(':');
    if (colon != host.npos) std::from_chars(host.data() + colon + 1, host.data() + host.size(), port);
    return port;
}

Ports Ports::usual()
{
    const auto settings = engine::PropertyList::read("assets/GameConfig.plist").value_or(engine::PropertyList());
    const auto& hosts = settings["server"][kChannel].items();
    const uint16_t web = hosts.empty() ? 0 : portOf(hosts[0].text());
    return {web, uint16_t(web ? web + 1 : 0)};  // the game server's port is in the list that the web services hand out
}

bool Ports::leadToWorld() const
{
    const std::string list = "http://127.0.0.1:" + std::to_string(web) + "/login/serverinfo.php";
    const engine::HttpResponse got = engine::Http::fetch({.url = list, .connectSeconds = 1, .silentSeconds = 1});
    return engine::Json::parse(got.body).value_or(engine::Json()).at(0)["port"].integer() == game;
}

World::World(std::filesystem::path folder, Ports ports) : game(ports.game, folder), web(std::move(folder), game, ports.web) {}

// The package's file with the usual port replaced.
static void writeWithPort(const char* name, const std::string& target, uint16_t port)
{
    std::string text = engine::files().read(std::string("assets/") + name).value_or("");
    ResourceManager::string_replace(text, ":" + std::to_string(Ports::usual().web), ":" + std::to_string(port));
    engine::writeFile(target, text);
}

void World::invite() const
{
    const std::string& home = engine::files().writablePath();
    writeWithPort("GameConfig.plist", home + "GameConfig.plist", web.port());
    engine::files().setSearchPaths({home});
    GameConfiguration::dispose();

    writeWithPort("deployment.plist", home + ".deployment.plist", web.port());
    useDeploymentSettings(home + ".deployment.plist");
}

void World::lag(unsigned seed)
{
    game.lag(seed);
    web.lag(seed);
}

}  // namespace zav::sandbox
