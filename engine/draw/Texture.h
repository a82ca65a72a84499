#pragma once
// Pictures in graphics memory and the cache that finds them by file name. A sprite keeps its texture after the cache forgot
// it. File kinds: .png, .jpg, .pvr (versions 2 and 3, uncompressed), .pvr.ccz, and the packed forms .zav and .pvr.zav that
// stand in for a .png or .pvr.ccz that is missing or cannot be read.
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class PixelFormat { rgba8888, rgba4444, rgb565 };

// Pixels in memory, top row first; colours are multiplied by alpha.
struct Image {
    int width = 0, height = 0;
    PixelFormat format = PixelFormat::rgba8888;
    std::string pixels;

    static std::optional<Image> load(std::string_view file);  // any thread
    bool savePng(const std::string& path) const;
};

class Texture : public Object {
public:
    explicit Texture(const Image& image, std::string file = "");
    Texture(int width, int height);  // empty, to draw into
    ~Texture() override;

    Size size() const { return {width_ / 2.f, height_ / 2.f}; }  // points: two pixels each
    int width() const { return width_; }                         // pixels
    int height() const { return height_; }
    const std::string& file() const { return file_; }
    void setSmooth(bool smooth);  // or sharp
    unsigned id() const { return id_; }

private:
    friend class TextureCache;
    void upload(const Image& image);
    unsigned id_ = 0;
    int width_ = 0, height_ = 0;
    bool smooth_ = true;
    std::string file_;
};

class TextureCache {
public:
    Ref<Texture> load(std::string_view file);  // null, with a log line, when missing
    // Reads on a worker thread; f gets the texture, or null, on the main thread.
    void loadLater(Owner* owner, std::string_view file, std::function<void(Ref<Texture>)> f);
    Ref<Texture> find(std::string_view file) const;  // only if it is loaded
    void forget(std::string_view file);
    void forget(const Texture* texture);
    void forgetUnused();
    void reload();  // all of them, after the drawing context was lost
    // Of textures made from now on: 16 bits spare memory on small phones.
    void setFormat(PixelFormat format);
};

TextureCache& textures();

}  // namespace engine
