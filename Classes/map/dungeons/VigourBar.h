#pragma once
// The vigour that the hero can spend, and the button that buys more. For a title bar; its place is the middle of its left side.
#include "Components/windows/Form.h"

namespace zav {

class VigourBar : public Form {
public:
    explicit VigourBar(std::function<bool()> mayBuy = [] { return true; });
};

}  // namespace zav
