#pragma once
// Pictures placed by their lower left corner. The texture of one that comes from a file of its own leaves memory with the last
// picture that shows it, so what one window shows does not stay after it.
#include "engine/draw/Sprite.h"

#include <memory>
#include <string>

namespace zav {

// Kept by whoever shows the file.
using HeldPicture = std::shared_ptr<const void>;
HeldPicture holdPicture(const std::string& file);

class UIImage2 : public engine::Sprite {
public:
    explicit UIImage2(engine::Ref<engine::SpriteFrame> frame = {});
    explicit UIImage2(const std::string& file) : UIImage2() { setFile(file); }
    void setFile(const std::string& file);  // "": shows nothing

private:
    HeldPicture held_;
};

class UIScale9Image : public engine::NineSlice {
public:
    UIScale9Image(engine::Ref<engine::SpriteFrame> frame, engine::Size size);
    UIScale9Image(const std::string& file, engine::Size size);

private:
    HeldPicture held_;
};

// Whole points; 0 when there is no such picture.
template <class FrameOrFile>
int GetTextureWidth(const FrameOrFile& picture)
{
    return int(engine::make<UIImage2>(picture)->size().width);
}
template <class FrameOrFile>
int GetTextureHeight(const FrameOrFile& picture)
{
    return int(engine::make<UIImage2>(picture)->size().height);
}

}  // namespace zav
