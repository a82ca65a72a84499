#pragma once
// A test client, and a resource server whose files the test writes.
#include "Net/BlowFish.h"
#include "core/resources/ResourceManager.h"
#include "sandbox/World.h"
#include "tests/TestClient.h"

struct ResourceWorld : testing::Test {
    ResourceWorld()
    {
        zav::ResourceManager::init();
        world.invite();
    }
    void publish(const std::string& name, const std::string& bytes) const
    {
        engine::writeFile(world.web.files() / "resources" / name, bytes);
    }
    void publishTable(const std::string& name, const std::string& xml) const
    {
        publish(name, zav::g_pXmlBlowFish().encipher(xml));
    }
    void wait()
    {
        client.waitUntil("the downloads and the workers",
                         [] { return engine::http().running() == 0 && !engine::Errand::isAnyUnderWay(); });
        client.turn();
    }
    std::string here(const std::string& name) const { return engine::files().read(client.folder() + name).value_or("none"); }

    TestClient client;
    zav::sandbox::World world{client.folder() + "world"};
};
