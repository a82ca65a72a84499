#pragma once
// Observes a notification with a member function that takes its value. One without such a value is passed over.
#include "engine/base/Notifications.h"

namespace zav {

template <class Self, class Value>
void observeValue(Self* self, std::string_view name, void (Self::*handler)(const Value&))
{
    engine::observe(self, name, [self, handler](const engine::Note& note) {
        if (const Value* value = note.get<Value>()) (self->*handler)(*value);
    });
}

}  // namespace zav
