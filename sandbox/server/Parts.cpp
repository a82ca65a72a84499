#include "sandbox/server/Parts.h"

namespace zav::sandbox {

std::string takeName(std::string_view& names)
{
    const std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), name.size() + 2));
    return std::string(name);
}

engine::Json Parts::json() const
{
    engine::Json all = saved_;
    for (const auto& [_, part] : parts_)
        if (part.save) part.save(part.value.get(), all);
    return all;
}

}  // namespace zav::sandbox
