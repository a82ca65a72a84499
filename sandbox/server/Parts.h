#pragma once
// One struct for each feature, made when it is first asked for. Those that have a name and SAVED members are written to the
// server's file:
//
//     struct Mailbox {
//         static constexpr const char* key = "mail";
//         std::vector<Letter> letters;
//         SAVED(letters)
//     };
#include "sandbox/server/saved.h"

#include <map>
#include <memory>

namespace zav::sandbox {

class Parts {
public:
    explicit Parts(engine::Json saved = {}) : saved_(std::move(saved)) {}

    template <class T>
    T& get()
    {
        static const char id = 0;  // its address: two unnamed namespaces may have types of one name, which typeid may mix up
        Part& part = parts_[&id];
        if (!part.value) {
            part.value = std::make_shared<T>();
            if constexpr (requires { T::key; }) {
                fromJson(saved_[T::key], *static_cast<T*>(part.value.get()));
                part.save = [](const void* value, engine::Json& to) { to.set(T::key, toJson(*static_cast<const T*>(value))); };
            }
        }
        return *static_cast<T*>(part.value.get());
    }
    engine::Json json() const;

private:
    struct Part {
        std::shared_ptr<void> value;
        void (*save)(const void*, engine::Json&) = nullptr;
    };
    engine::Json saved_;  // as read: also the parts that nobody has asked for since
    std::map<const void*, Part> parts_;
};

}  // namespace zav::sandbox
