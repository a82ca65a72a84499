#include "Components/pictures/ShaderSprite.h"

#include "engine/draw/Shapes.h"

using namespace engine;

namespace zav {

namespace {
// Colours are multiplied by alpha, so what is added to them is too: nothing shows where the picture is empty.
constexpr std::string_view kReddishGray = R"(
void main()
{
    vec4 c = texture2D(u_texture, v_texCoord);
    float gray = dot(c.rgb, vec3(0.299, 0.587, 0.114));
    gl_FragColor = vec4(min(gray + 0.1 * c.a, c.a), gray, gray, c.a);
}
)";

constexpr std::string_view kHighlight = R"(
void main()
{
    vec4 c = texture2D(u_texture, v_texCoord);
    gl_FragColor = c.a > 0.2 ? vec4(min(c.rgb + 0.1 * c.a, vec3(c.a)), c.a) : c;
}
)";

constexpr std::string_view kSilhouette = R"(
uniform float u_r;
void main()
{
    gl_FragColor = vec4(0.0, 0.0, 0.0, texture2D(u_texture, v_texCoord).a * u_r);
}
)";
}  // namespace

void GraySprite::setGray(bool gray)
{
    gray_ = gray;
    setShader(gray ? grayShader() : nullptr);
}

void HightlightSprite::setHightlight(bool on)
{
    if (gray_ || on == highlight_) return;
    highlight_ = on;
    setShader(on ? shader("Zav_Highlight", kHighlight) : nullptr);
}

void HightlightSprite::setHuitu(bool on)
{
    if (on == gray_) return;
    gray_ = on;
    highlight_ = false;
    setShader(on ? shader("Zav_gray", kReddishGray) : nullptr);
}

bool HightlightSprite::isSeenAt(Point world) const
{
    Point at = fromWorld(world);
    if (flipX()) at.x = size().width - at.x;
    return frame() && frame()->place().contains(at);
}

void BlackSprite::setBlack(float opacity)
{
    auto own = make<Shader>(kSilhouette);
    own->setUniform("u_r", {opacity});
    setShader(own);
}

void MaskSprite::setMaskTexture(Ref<Texture> mask)
{
    if (!mask || !picture_) return setFrame(picture_);
    const Size size = picture_->size(), own = mask->size();
    auto picture = make<Sprite>(picture_), over = make<Sprite>(mask);
    picture->setAnchor({0, 0});
    over->setScale(size.width / own.width, size.height / own.height);
    setFrame(maskedSprite(picture, over)->frame());
}

}  // namespace zav
