#pragma once
// Notifications by name, with one value by reference or none. Posting is synchronous: every observer has run when post()
// returns. Names are compared whole: a leading blank counts, and the empty name is a name like any other.
#include "engine/base/Object.h"

#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace engine {

// What an observer gets. It may read the value while it is called and never keep it.
class Note {
public:
    explicit Note(std::string_view name) : name(name) {}
    template <class T>
    Note(std::string_view name, T& value) : name(name), type_(&typeid(T)), value_(const_cast<std::remove_const_t<T>*>(&value))
    {
        if constexpr (std::derived_from<T, Object>) object_ = const_cast<std::remove_const_t<T>*>(&value);
    }

    // The value, or null when there is none or it is of another type. An Object answers to its base classes too.
    template <class T>
    T* get() const
    {
        if constexpr (std::derived_from<T, Object>) {
            if (object_) return dynamic_cast<T*>(object_);
        }
        return type_ && *type_ == typeid(T) ? static_cast<T*>(value_) : nullptr;
    }

    bool hasPlainValue() const { return type_ && !object_; }  // none that is an Object

    const std::string_view name;

private:
    const std::type_info* type_ = nullptr;
    void* value_ = nullptr;
    Object* object_ = nullptr;
};

using Observer = std::function<void(const Note&)>;

namespace detail {
void observe(Owner* owner, std::string_view name, Observer f);
void passOver(const Note& note);
}  // namespace detail

// The same owner observes a name once: asked for again, it stays as it was.
// F takes nothing or a const Note&.
template <class F>
void observe(Owner* owner, std::string_view name, F f)
{
    if constexpr (std::is_invocable_v<F>)
        detail::observe(owner, name, [f = std::move(f)](const Note&) mutable { f(); });
    else
        detail::observe(owner, name, std::move(f));
}
// For a value of this type: f takes it, or is a member function of the owner that does. A note without a value and an Object of
// another class are passed over; any other type is a fault.
template <class T, class Self, class F>
void observe(Self* owner, std::string_view name, F f)
{
    if constexpr (std::is_member_function_pointer_v<F>)
        observe<T>(owner, name, [=](const T& value) { (owner->*f)(value); });
    else
        detail::observe(owner, name, [f = std::move(f)](const Note& note) mutable {
            const T* value = note.get<T>();
            value ? void(f(*value)) : detail::passOver(note);
        });
}
void stopObserving(Owner* owner, std::string_view name);
void stopObserving(Owner* owner);

void post(const Note& note);
inline void post(std::string_view name) { post(Note(name)); }
template <class T>
void post(std::string_view name, T&& value)
{
    post(Note(name, value));
}

size_t observerCount();  // living registrations, for tests
size_t postCount();      // so far, heard or not

}  // namespace engine
