#include "core/AlertGoldType.h"

#include <charconv>

namespace zav {

const AlertParameter* AlertParameters::find(int index) const
{
    if (index < 0) index += count();
    return index >= 0 && index < count() ? &all_[size_t(index)] : nullptr;
}

const std::string& AlertParameters::operator[](int index) const
{
    static const std::string none;
    const AlertParameter* one = find(index);
    return one ? one->text : none;
}

uint64_t AlertParameters::number(int index) const
{
    const std::string& text = (*this)[index];
    uint64_t value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

}  // namespace zav
