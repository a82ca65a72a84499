#pragma once
// The head of a figure's model, scaled to fit the room it is given. Empty when the tables lack the model.
#include "Components/pictures/ShaderSprite.h"
#include "Components/pictures/UIImage2.h"

namespace zav {

class Portrait : public GraySprite {
public:
    Portrait(uint32_t modelId, engine::Size room);

private:
    HeldPicture held_;
};

}  // namespace zav
