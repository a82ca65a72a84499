#pragma once
// Runs several functions of which one that throws takes no other along: all run, then the first fault is thrown.
//
//     Attempts attempts;
//     for (auto& f : all) attempts.run(f);
//     attempts.end();
#include "engine/base/Log.h"

#include <exception>

namespace engine {

class Attempts {
public:
    template <class F>
    void run(const F& f)
    {
        try {
            f();
        } catch (const std::exception& fault) {
            if (first_) return logFault("One more function threw an exception: %s", fault.what());
            first_ = std::current_exception();
        }
    }
    void end() const
    {
        if (first_) std::rethrow_exception(first_);
    }

private:
    std::exception_ptr first_;
};

}  // namespace engine
