#pragma once
// Runs several functions of which one that throws takes no other along: all run, then the first fault is thrown.
//
//     Attempts attempts;
//     for (auto& f : all) attempts.run(f);
//     attempts.end();
#include <exception>

namespace engine {

class Attempts {
public:
    template <class F>
    void run(const F& f)
    {
        try {
            f();
        } catch (...) {
            if (!fault_) fault_ = std::current_exception();
        }
    }
    void end() const
    {
        if (fault_) std::rethrow_exception(fault_);
    }

private:
    std::exception_ptr fault_;
};

}  // namespace engine
