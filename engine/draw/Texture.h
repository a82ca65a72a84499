#pragma once
// Pictures in graphics memory and the cache that finds them by file name. A sprite keeps its texture after the cache forgot it.
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/draw/Image.h"

#include <deque>
#include <functional>
#include <future>
#include <map>
#include <set>
#include <vector>

namespace engine {

class Texture : public Object {
public:
    Texture(const Image& image, std::string file);  // read again from there after the drawing context was lost
    explicit Texture(Image image);                  // keeps the pixels for that
    Texture(int width, int height);                 // empty, to draw into
    ~Texture() override;

    Size size() const { return {width_ / 2.f, height_ / 2.f}; }  // points: two pixels each
    int width() const { return width_; }                         // pixels
    int height() const { return height_; }
    const std::string& file() const { return file_; }
    bool isOpaque() const { return isOpaque_; }  // as it was loaded
    bool isSmooth() const { return smooth_; }
    void setSmooth(bool smooth);                  // or sharp
    void paint(int x, int y, const Image& part);  // of one that keeps its pixels; same format

    // --- for the renderer
    void prepare();  // before it is drawn: what was made or changed without a drawing context is brought up to date
    unsigned id() const { return id_; }

protected:
    virtual void load();
    void keep(Image pixels) { kept_ = std::move(pixels); }

private:
    friend class TextureCache;
    friend void restoreTextures();
    void take(const Image& image);
    void upload(const Image& image);
    unsigned id_ = 0;
    int width_ = 0, height_ = 0;
    bool smooth_ = true, isOpaque_ = false, isPacked_ = false, isReady_ = false;
    std::string file_;
    std::future<Image> coming_;  // a worker reads it
    Image kept_;
};

class TextureCache {
public:
    // Null, with a log line, when missing. Where a ".png" is missing its packed twin ".zav" is taken; where a ".pvr.ccz" is
    // missing or damaged, its twin ".pvr.zav" or ".png".
    Ref<Texture> load(std::string_view file);
    // A worker thread reads it; f gets the texture, or null, on the main thread in a later turn. At once what is loaded, or
    // lies here as a twin only. A picture that nobody wants any more when it comes is not kept. `packs`: to 16 bits a pixel.
    void loadLater(Owner* owner, std::string_view file, std::function<void(Ref<Texture>)> f, bool packs = false);
    // The texture at once. A worker reads its pixels: who draws it before they have come waits for them. Until then it has
    // the size given here.
    Ref<Texture> loadSoon(std::string_view file, int width, int height);
    bool takeIn();                                   // one of those a turn, when it has come; true when none was missing
    Ref<Texture> find(std::string_view file) const;  // only if it is loaded
    void forget(std::string_view file);              // what a worker is just reading is read again: the file may have changed
    // Of textures loaded from now on: 16 bits a pixel spare half the memory on small phones. Those named here, without their
    // endings, keep all their colours.
    void packAll(bool packs, std::set<std::string, std::less<>> butThese = {});

private:
    struct Waiting {
        std::shared_ptr<Owner::Life> life;
        std::function<void(Ref<Texture>)> call;
    };
    struct Reading;
    bool packs(std::string_view file) const;
    Ref<Texture> add(const std::string& file, const std::optional<Image>& image);
    void readOn();
    void handOut();
    std::map<std::string, Ref<Texture>, std::less<>> textures_;
    std::deque<std::shared_ptr<Reading>> readings_;
    bool packsAll_ = false;
    std::set<std::string, std::less<>> colourful_;  // the exceptions
};

TextureCache& textures();

void restoreTextures();  // after the drawing context was lost: each one when it is next drawn

}  // namespace engine
