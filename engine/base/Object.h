#pragma once
// Lives and owners: who holds an object, who merely knows it, and whose callbacks end with whom.
//
// - Scene-graph objects are counted. `make<T>(...)` gives a Ref and cannot fail; a parent holds its children.
// - An object may remove itself inside any callback: when its last Ref goes it is null for every Weak at once, but it is
//   destroyed only at the end of the main-loop turn. One that is held again before that lives on.
// - Whoever keeps a callback for later takes its Owner first and forgets it when the owner dies. So a callback may capture
//   `this`, and nobody keeps a token.
//
// Counted objects live on the main thread only.
#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

class Owner {
public:
    enum class State : char { alive, released, gone };  // released: no Ref left, destroyed at the end of the turn
    struct Life {
        State state = State::alive;
        bool alive() const { return state == State::alive; }
        bool gone() const { return state == State::gone; }
    };

    Owner() = default;
    Owner(const Owner&) {}  // a copy is an owner of its own
    Owner& operator=(const Owner&) { return *this; }
    virtual ~Owner()
    {
        if (life_) life_->state = State::gone;
    }

    // A paused owner gets no scheduled calls: a node outside the running tree, for one.
    virtual bool isPaused() const { return false; }

    const std::shared_ptr<Life>& life() const
    {
        if (!life_) life_ = std::make_shared<Life>();
        return life_;
    }

protected:
    void setLife(State state) const
    {
        if (life_) life_->state = state;
    }

private:
    mutable std::shared_ptr<Life> life_;
};

class Object : public Owner {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    void retain() const
    {
        if (count_++ == 0) setLife(State::alive);
    }
    void release() const;

private:
    friend void destroyReleased();
    mutable int count_ = 0;
    mutable bool waiting_ = false;  // in the list of released objects
};

// Destroys what lost its last Ref and found no new one. The main loop calls it at the end of each turn.
void destroyReleased();

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object)
    {
        if (object_) object_->retain();
    }
    Ref(const Ref& other) : Ref(other.object_) {}
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
    ~Ref()
    {
        if (object_) object_->release();
    }
    Ref& operator=(Ref other) noexcept
    {
        std::swap(object_, other.object_);
        return *this;
    }

    T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    explicit operator bool() const { return object_ != nullptr; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.object_ == b.object_; }
    friend bool operator==(const Ref& a, const T* b) { return a.object_ == b; }

private:
    T* object_ = nullptr;
};

template <class T, class... Args>
Ref<T> make(Args&&... args)
{
    return Ref<T>(new T(std::forward<Args>(args)...));
}

// Knows an object without holding it: null as soon as the object goes. T may be an interface of the object.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    template <class U>
    requires std::convertible_to<U*, T*> Weak(U* object) : object_(object)
    {
        if (!object) return;
        if constexpr (std::derived_from<U, Owner>)
            life_ = object->life();
        else
            life_ = dynamic_cast<const Owner&>(*object).life();
    }
    template <class U>
    requires std::convertible_to<U*, T*> Weak(const Ref<U>& object) : Weak(object.get()) {}

    T* get() const { return life_ && life_->alive() ? object_ : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }
    friend bool operator==(const Weak& a, const T* b) { return a.get() == b; }

private:
    T* object_ = nullptr;
    std::shared_ptr<Owner::Life> life_;
};

}  // namespace engine
