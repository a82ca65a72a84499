#include "login/servers/askInTurn.h"

#include "engine/base/Log.h"

namespace zav {

namespace {

struct Question {
    std::vector<HostTry> tries;
    std::function<void(const std::string&)> answered;
    std::function<void()> failed;
};

void ask(engine::Owner* owner, std::shared_ptr<const Question> question, size_t which)
{
    if (which == question->tries.size()) return question->failed();
    engine::http().send(owner, question->tries[which].request, [=](const engine::HttpResponse& response) {
        engine::log("%s completed", question->tries[which].tag.c_str());
        engine::log("response code: %d", response.status);
        if (response.ok) return question->answered(response.body);
        engine::log("response failed");
        engine::log("error buffer: %s", response.error.c_str());
        ask(owner, question, which + 1);
    });
}

}  // namespace

void askInTurn(engine::Owner* owner, std::vector<HostTry> tries, std::function<void(const std::string& body)> answered,
               std::function<void()> failed)
{
    ask(owner, std::make_shared<Question>(Question{std::move(tries), std::move(answered), std::move(failed)}), 0);
}

}  // namespace zav
