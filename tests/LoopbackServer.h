#pragma once
// A web server for one test (sandbox/services/WebServer.h), and a main loop that turns until it was heard.
#include "engine/base/Scheduler.h"
#include "sandbox/services/WebServer.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <chrono>

// Others could reach it too: some tests ask it under an outer address of this machine.
class LoopbackServer : public zav::sandbox::WebServer {
public:
    explicit LoopbackServer(Answer answer) : WebServer(std::move(answer), 0, Reach::everybody) {}
};

// An address of this machine that others could reach, as an untrusted server has; "" when there is none.
inline std::string outerAddress()
{
    ifaddrs* all = nullptr;
    getifaddrs(&all);
    std::string found;
    for (ifaddrs* a = all; a; a = a->ifa_next) {
        if (!a->ifa_addr || a->ifa_addr->sa_family != AF_INET) continue;
        char text[INET_ADDRSTRLEN] = "";
        inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(a->ifa_addr)->sin_addr, text, sizeof text);
        if (!std::string(text).starts_with("127.")) found = text;
    }
    freeifaddrs(all);
    return found;
}

// Turns the main loop until something on another thread has happened. False after 20 seconds.
template <class F>
bool turnUntil(F happened)
{
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!happened()) {
        if (std::chrono::steady_clock::now() > end) return false;
        engine::runScheduled(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
