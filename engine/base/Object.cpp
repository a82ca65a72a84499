// The list of objects that lost their last Ref in this turn.
#include "engine/base/Object.h"

#include <vector>

namespace engine {

static std::vector<const Object*>& released()
{
    static auto* list = new std::vector<const Object*>;  // outlives every global that still holds a Ref
    return *list;
}

void Object::release() const
{
    if (--count_ > 0) return;
    setLife(State::released);
    if (waiting_) return;
    waiting_ = true;
    released().push_back(this);
}

void destroyReleased()
{
    std::vector<const Object*>& list = released();
    for (size_t i = 0; i < list.size(); ++i) {  // grows while children are released
        const Object* object = list[i];
        object->waiting_ = false;
        if (object->count_ == 0) delete object;
    }
    list.clear();
}

}  // namespace engine
