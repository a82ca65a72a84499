#include "Net/messages/wishes.h"

#include "engine/scene/Touch.h"

#include <optional>
#include <set>

namespace zav {

namespace {

struct Wish {
    uint16_t reply;
    int tap;
};
std::optional<Wish> wish;
std::set<uint16_t> expected;

}  // namespace

void wishFor(uint16_t reply) { wish = {reply, engine::touchUnderWay()}; }

bool isWished(uint16_t reply) { return (wish && wish->reply == reply) || expected.contains(reply); }

bool isAnyWished() { return wish.has_value(); }

void endWish() { wish.reset(); }

void forgetWishes()
{
    endWish();
    expected.clear();
}

void endWishByTap()
{
    const int tap = engine::touchUnderWay();
    if (wish && tap != 0 && tap != wish->tap) endWish();
}

void endWishFor(uint16_t reply)
{
    if (wish && wish->reply == reply) endWish();
    expected.erase(reply);
}

void expectWindow(uint16_t reply) { expected.insert(reply); }

}  // namespace zav
