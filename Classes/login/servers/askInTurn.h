#pragma once
// One question to several hosts: the next one is asked when the one before it fails.
#include "engine/io/Http.h"

namespace zav {

struct HostTry {
    std::string tag;  // names it in the log; the address may hold a session and is never logged
    engine::HttpRequest request;
};

// `answered` gets the first good answer; `failed` comes after the last host. Neither comes when the owner is gone.
void askInTurn(engine::Owner* owner, std::vector<HostTry> tries, std::function<void(const std::string& body)> answered,
               std::function<void()> failed);

}  // namespace zav
