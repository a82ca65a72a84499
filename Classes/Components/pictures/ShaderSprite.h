#pragma once
// Pictures drawn another way: grey, lightened, as a silhouette. Tint and opacity rest meanwhile.
#include "engine/draw/Sprite.h"

namespace zav {

// For what is disabled, locked or not there yet.
class GraySprite : public engine::Sprite {
public:
    GraySprite() = default;
    // From a sheet's frame or a file.
    template <class Picture>
    explicit GraySprite(Picture picture, bool gray = true) : Sprite(std::move(picture))
    {
        setGray(gray);
    }
    void setGray(bool gray);
    bool getGray() const { return gray_; }

private:
    bool gray_ = false;
};
namespace Util {
inline engine::Ref<GraySprite> getGraySprite(const std::string& file) { return engine::make<GraySprite>(file); }
}  // namespace Util

// The figures of map and battle: lightened under the finger, reddish grey ("huitu") when out of action.
class HightlightSprite : public engine::Sprite {
public:
    using engine::Sprite::Sprite;
    void setHightlight(bool on);  // ignored while it is grey
    bool getHightlight() const { return highlight_; }
    void setHuitu(bool on);  // ends the highlight
    bool getHuitu() const { return gray_; }
    bool isSeenAt(engine::Point world) const;  // without the empty margin of its picture, which lies over its neighbours

private:
    bool highlight_ = false, gray_ = false;
};

// A black silhouette.
class BlackSprite : public engine::Sprite {
public:
    template <class Picture>
    BlackSprite(Picture picture, float opacity) : Sprite(std::move(picture))
    {
        setBlack(opacity);
    }
    void setBlack(float opacity);  // 0 to 1
};

// A picture that a mask thins, which is stretched over it: nothing shows where the mask is empty.
class MaskSprite : public engine::Sprite {
public:
    explicit MaskSprite(std::string_view file) : Sprite(file), picture_(frame()) {}
    void setMaskTexture(engine::Ref<engine::Texture> mask);  // null: none

private:
    engine::Ref<engine::SpriteFrame> picture_;
};

}  // namespace zav
