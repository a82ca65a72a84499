#include "engine/Host.h"

#include "engine/base/Log.h"
#include "engine/base/Scheduler.h"

namespace engine {

static Host* current = nullptr;

void setHost(Host* host) { current = host; }
Host* host() { return current; }

void showMessage(std::string text, std::string title)
{
    onMainThread([text = std::move(text), title = std::move(title)] {
        log("[%s] %s", title.c_str(), text.c_str());
        if (current) current->showMessage(text, title);
    });
}

}  // namespace engine
