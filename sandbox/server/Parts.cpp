#include "sandbox/server/Parts.h"

namespace zav::sandbox {

engine::Json Parts::json() const
{
    engine::Json all = saved_;
    for (const auto& [_, part] : parts_)
        if (part.save) part.save(part.value.get(), all);
    return all;
}

}  // namespace zav::sandbox
