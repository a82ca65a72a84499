#include "engine/draw/Renderer.h"

#include <GLES2/gl2.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

namespace engine {

static constexpr size_t kMostCorners = 65536;  // what 16-bit indices reach

Shade::Shade(Color color, float opacity)
{
    auto part = [&](int value) { return uint8_t(value * opacity + 0.5f); };
    r = part(color.r), g = part(color.g), b = part(color.b), a = part(255);
}

static void setBlend(Blend blend)
{
    switch (blend) {
        case Blend::normal:
            return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        case Blend::add:
            return glBlendFunc(GL_ONE, GL_ONE);
        case Blend::multiply:
            return glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA);
        case Blend::screen:
            return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
        case Blend::none:
            return glBlendFunc(GL_ONE, GL_ZERO);
        case Blend::mask:
            return glBlendFunc(GL_ZERO, GL_SRC_ALPHA);
    }
}

// --- frames and targets

bool Renderer::canDraw() { return glGetString(GL_VERSION) != nullptr; }

void Renderer::prepare()
{
    if (frameBuffer_) return;
    glGenFramebuffers(1, &frameBuffer_);
    glGenBuffers(1, &vertexBuffer_);
    glGenBuffers(1, &indexBuffer_);
    std::vector<uint16_t> indices;
    for (size_t corner = 0; corner < kMostCorners; corner += 4)
        for (int i : {0, 1, 2, 2, 1, 3}) indices.push_back(uint16_t(corner + i));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint16_t)), indices.data(), GL_STATIC_DRAW);
    if (!white_) white_ = make<Texture>(Image{1, 1, PixelFormat::rgba8888, "\xff\xff\xff\xff"});
    if (!plain_) plain_ = make<Shader>("void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * v_color; }");
}

void Renderer::begin(Size design, Size frame)
{
    int width = std::max(1, int(frame.width)), height = std::max(1, int(frame.height));
    if (!canvas_ || canvas_->width() != width || canvas_->height() != height) canvas_ = make<Texture>(width, height);
    drawCalls_ = 0;
    begin(*canvas_, design);
}

void Renderer::begin(Texture& texture, Size design)
{
    prepare();
    flush();
    batch_ = {};  // what it draws next is looked at anew
    texture.prepare();
    // The whole design area in the middle. Rows of a texture run from the top down, so y turns round here.
    float width = texture.width(), height = texture.height();
    float scale = std::min(width / design.width, height / design.height);
    float left = std::round((width - design.width * scale) / 2), top = std::round((height - design.height * scale) / 2);
    targets_.push_back({&texture, {scale, 0, 0, -scale, left, top + design.height * scale}, {}});
    transforms_.push_back({});
    aim();
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    targets_.back().clips.push_back({0, 0, texture.width(), texture.height()});
    pushClip({{}, design});
}

void Renderer::end()
{
    flush();
    targets_.pop_back();
    transforms_.pop_back();
    if (!targets_.empty()) aim();
}

void Renderer::aim()
{
    const Target& target = targets_.back();
    float width = target.texture->width(), height = target.texture->height();
    const Transform& t = target.toPixels;
    view_ = {2 * t.a / width, 2 * t.d / height, 2 * t.tx / width - 1, 2 * t.ty / height - 1};
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.texture->id(), 0);
    glViewport(0, 0, int(width), int(height));
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
}

void Renderer::show(Size window)
{
    if (!canvas_) return;
    const int width = int(window.width), height = int(window.height);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, width, height);
    view_ = {1, 1, 0, 0};
    targets_.push_back({nullptr, {}, {{0, 0, width, height}}});
    const Vertex corners[] = {{{-1, -1}, {0, 1}, {}}, {{1, -1}, {1, 1}, {}}, {{-1, 1}, {0, 0}, {}}, {{1, 1}, {1, 0}, {}}};
    quads(canvas_.get(), corners, Blend::none);
    flush();
    --drawCalls_;
    targets_.pop_back();
}

Image Renderer::read(const Texture& texture) const
{
    Image image{texture.width(), texture.height(), PixelFormat::rgba8888, {}};
    image.pixels.resize(size_t(image.width) * image.height * 4);
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.id(), 0);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    return image;
}

Image Renderer::picture() const
{
    if (!canvas_) return {};
    Image image = read(*canvas_);
    for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = '\xff';  // blending leaves odd ones
    return image;
}

void Renderer::restore()
{
    frameBuffer_ = 0;
    restoreShaders();
    restoreTextures();
}

// --- clips

void Renderer::pushClip(const Rect& world)
{
    Target& target = targets_.back();
    const Box& outer = target.clips.back();
    const Rect r = target.toPixels.bounds(world);
    auto pixel = [](float value) { return int(std::lround(std::clamp(value, -1e6f, 1e6f))); };
    const Box box{std::max(outer.left, pixel(r.left())), std::max(outer.top, pixel(r.bottom())),
                  std::min(outer.right, pixel(r.right())), std::min(outer.bottom, pixel(r.top()))};
    target.clips.push_back(box);
}

void Renderer::popClip() { targets_.back().clips.pop_back(); }

// --- quads

static Rect boundsOf(std::span<const Vertex> corners)
{
    Point low = corners.front().at, high = low;
    for (const Vertex& corner : corners) {
        low = {std::min(low.x, corner.at.x), std::min(low.y, corner.at.y)};
        high = {std::max(high.x, corner.at.x), std::max(high.y, corner.at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Renderer::quads(Texture* texture, std::span<const Vertex> corners, Blend blend, Shader* shader)
{
    const Target& target = targets_.back();
    const Box& clip = target.clips.back();
    if (corners.empty() || clip.left >= clip.right || clip.top >= clip.bottom) return;
    if (!texture) texture = white_.get();
    const Batch batch{texture, shader ? shader : plain_.get(), blend, clip};
    if (!(batch == batch_)) {
        // What has scrolled out of sight is not worth a draw call. Within one, looking would cost more than it spares.
        const Rect r = target.toPixels.bounds(boundsOf(corners));
        if (r.right() < clip.left || r.left() > clip.right || r.top() < clip.top || r.bottom() > clip.bottom) return;
        texture->prepare();  // which may draw it, and so move targets_
        flush();
        batch_ = batch;
    }
    while (!corners.empty()) {
        if (vertices_.size() == kMostCorners) flush();
        const size_t count = std::min(corners.size(), kMostCorners - vertices_.size());
        vertices_.insert(vertices_.end(), corners.begin(), corners.begin() + ptrdiff_t(count));
        corners = corners.subspan(count);
    }
}

void Renderer::fill(const Rect& own, Shade shade)
{
    const Transform& t = transform();
    const Vertex corners[] = {{t(own.origin), {}, shade},
                              {t({own.right(), own.bottom()}), {}, shade},
                              {t({own.left(), own.top()}), {}, shade},
                              {t({own.right(), own.top()}), {}, shade}};
    quads(nullptr, corners);
}

void Renderer::flush()
{
    if (vertices_.empty()) return;
    const Box& clip = batch_.clip;
    glScissor(clip.left, clip.top, clip.right - clip.left, clip.bottom - clip.top);
    setBlend(batch_.blend);
    batch_.shader->use(view_);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, batch_.texture->id());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(Vertex)), vertices_.data(), GL_STREAM_DRAW);
    auto attribute = [](GLuint index, int size, GLenum type, size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex), reinterpret_cast<void*>(offset));
    };
    attribute(Shader::kPosition, 2, GL_FLOAT, offsetof(Vertex, at));
    attribute(Shader::kTexCoord, 2, GL_FLOAT, offsetof(Vertex, uv));
    attribute(Shader::kColor, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, shade));
    glDrawElements(GL_TRIANGLES, GLsizei(vertices_.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    vertices_.clear();
    ++drawCalls_;
}

Renderer& renderer()
{
    static auto* one = new Renderer;
    return *one;
}

}  // namespace engine
