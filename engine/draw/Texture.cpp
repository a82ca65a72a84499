#include "engine/draw/Texture.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <ranges>

#include "engine/base/Log.h"
#include "engine/base/Worker.h"
#include "engine/draw/Packed.h"
#include "engine/draw/Renderer.h"
#include "engine/io/Files.h"

namespace engine {

// --- textures

static std::set<Texture*>& living()
{
    static auto* all = new std::set<Texture*>;
    return *all;
}

struct GlFormat {
    GLenum format, type;
};

static GlFormat glFormat(PixelFormat format)
{
    switch (format) {
        case PixelFormat::rgba8888:
            return {GL_RGBA, GL_UNSIGNED_BYTE};
        case PixelFormat::rgb888:
            return {GL_RGB, GL_UNSIGNED_BYTE};
        case PixelFormat::rgba4444:
            return {GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4};
        case PixelFormat::rgba5551:
            return {GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1};
        case PixelFormat::rgb565:
            return {GL_RGB, GL_UNSIGNED_SHORT_5_6_5};
        case PixelFormat::grayAlpha88:
            return {GL_LUMINANCE_ALPHA, GL_UNSIGNED_BYTE};
        case PixelFormat::gray8:
            return {GL_LUMINANCE, GL_UNSIGNED_BYTE};
    }
    return {};
}

// Of textures that have gone while there was no drawing context; main thread.
static std::vector<unsigned>& leftBehind()
{
    static auto* ids = new std::vector<unsigned>;
    return *ids;
}

static void freeLeftBehind()
{
    if (!Renderer::canDraw()) return;
    glDeleteTextures(GLsizei(leftBehind().size()), leftBehind().data());
    leftBehind().clear();
}

Texture::Texture(const Image& image, std::string file) : Texture(image.width, image.height)
{
    file_ = std::move(file);
    take(image);
}

Texture::Texture(Image image) : Texture(image, "") { kept_ = std::move(image); }

Texture::Texture(int width, int height) : width_(width), height_(height), kept_{width, height} { living().insert(this); }

Texture::~Texture()
{
    living().erase(this);
    if (id_) leftBehind().push_back(id_);
    freeLeftBehind();
}

void Texture::take(const Image& image)
{
    width_ = image.width, height_ = image.height;
    isOpaque_ = image.isOpaque();
    isPacked_ = bytesPerPixel(image.format) == 2;
    upload(image);
}

void Texture::upload(const Image& image)
{
    if (!Renderer::canDraw()) return;
    freeLeftBehind();
    if (!id_) glGenTextures(1, &id_);
    isReady_ = true;
    const GlFormat gl = glFormat(image.format);
    glBindTexture(GL_TEXTURE_2D, id_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GLint(gl.format), image.width, image.height, 0, gl.format, gl.type,
                 image.pixels.empty() ? nullptr : image.pixels.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    setSmooth(smooth_);
}

void Texture::prepare()
{
    if (!isReady_) load();
}

void Texture::setSmooth(bool smooth)
{
    smooth_ = smooth;
    isReady_ = isReady_ && Renderer::canDraw();
    if (!isReady_) return;  // it comes with all the rest, when this is next drawn
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
}

// The whole goes up when it is next drawn: the drivers of some phones lose small parts that are sent one by one.
void Texture::paint(int x, int y, const Image& part)
{
    isReady_ = false;
    const size_t pixel = size_t(bytesPerPixel(part.format)), row = size_t(part.width) * pixel;
    for (int i = 0; i < part.height; ++i)
        kept_.pixels.replace((size_t(y + i) * size_t(width_) + size_t(x)) * pixel, row, part.pixels, size_t(i) * row, row);
}

// --- reading with the twins of files that are missing

static size_t findEnding(std::string file, const char* ending)
{
    for (char& c : file)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return file.find(ending);
}

static bool contains(const std::string& file, const char* ending) { return findEnding(file, ending) != std::string::npos; }

static std::string twin(const std::string& file, const char* ending, const char* other)
{
    return file.substr(0, findEnding(file, ending)) + other;
}

static std::optional<Image> readAny(const std::string& file)
{
    if (contains(file, ".png") && !files().exists(file)) return readPackedImage(twin(file, ".png", ".zav"));
    std::optional<Image> image = Image::load(file);
    if (image || !contains(file, ".pvr.ccz")) return image;
    image = readPackedTexture(twin(file, ".pvr.ccz", ".pvr.zav"));
    if (!image) image = Image::load(twin(file, ".pvr.ccz", ".png"));
    return image;
}

static std::optional<Image> read(const std::string& file, bool packs)  // any thread
{
    std::optional<Image> image = readAny(file);
    if (image && packs) image->pack();
    return image;
}

void Texture::load()
{
    if (coming_.valid()) return take(coming_.get());
    std::optional<Image> image;
    if (!file_.empty()) image = read(file_, isPacked_);
    upload(image ? *image : kept_);
}

void restoreTextures()
{
    leftBehind().clear();
    for (Texture* texture : living()) texture->id_ = 0, texture->isReady_ = false;
}

// --- the cache

Ref<Texture> TextureCache::add(const std::string& file, const std::optional<Image>& image)
{
    if (!image) {
        logFault("Cannot read the picture %s", file.c_str());
        return nullptr;
    }
    return textures_[file] = make<Texture>(*image, file);
}

void TextureCache::packAll(bool packs, std::set<std::string, std::less<>> butThese)
{
    packsAll_ = packs;
    colourful_ = std::move(butThese);
}

bool TextureCache::packs(std::string_view file) const
{
    return packsAll_ && !colourful_.contains(file.substr(0, file.find('.')));
}

Ref<Texture> TextureCache::load(std::string_view file)
{
    if (Ref<Texture> known = find(file)) return known;
    const std::string name(file);
    return add(name, read(name, packs(file)));
}

// --- what workers read

static constexpr size_t kMostUnpacked = 3;  // at a time: a sheet takes up to 16 MB

static Worker& readers()
{
    static const size_t spareCores = std::max(2u, std::thread::hardware_concurrency()) - 1;
    static thread_local Worker workers(std::min(spareCores, kMostUnpacked));
    return workers;
}

Ref<Texture> TextureCache::loadSoon(std::string_view file, int width, int height)
{
    if (find(file) || !files().exists(file)) return load(file);
    const auto reading = std::make_shared<std::packaged_task<Image()>>([file = std::string(file), packs = packs(file)] {
        if (std::optional<Image> image = read(file, packs)) return *std::move(image);
        logFault("Cannot read the picture %s", file.c_str());
        return Image{1, 1, PixelFormat::rgba8888, std::string(4, '\0')};
    });
    const Ref<Texture> texture = textures_[std::string(file)] = make<Texture>(width, height);
    texture->file_ = file;
    texture->coming_ = reading->get_future();
    readers().add([=] { (*reading)(); });
    return texture;
}

bool TextureCache::takeIn()
{
    bool isAnyMissing = false;
    for (const auto& [file, texture] : textures_) {
        if (!texture->coming_.valid()) continue;
        isAnyMissing = true;
        if (texture->coming_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) continue;
        texture->load();
        break;
    }
    return !isAnyMissing;
}

struct TextureCache::Reading {
    const std::string file;
    const bool packs;
    std::vector<Waiting> waiting = {};
    bool isBegun = false, isRead = false;
    std::optional<Image> image = {};  // the worker's, until it is read
};

void TextureCache::loadLater(Owner* owner, std::string_view file, std::function<void(Ref<Texture>)> f, bool packs)
{
    if (find(file) || !files().exists(file)) return f(load(file));
    auto known = std::ranges::find(readings_, file, [](const auto& one) { return std::string_view(one->file); });
    if (known == readings_.end())
        known = readings_.insert(known, std::make_shared<Reading>(std::string(file), packs || this->packs(file)));
    (*known)->waiting.push_back({owner->life(), std::move(f)});
    readOn();
}

void TextureCache::readOn()
{
    for (const auto& one : readings_ | std::views::take(kMostUnpacked)) {
        if (std::exchange(one->isBegun, true)) continue;
        readers().add([this, one] {
            one->image = read(one->file, one->packs);
            onMainThread([this, one] {
                one->isRead = true;
                handOut();
            });
        });
    }
}

// In the order in which they were asked for, so that it does not depend on the machine which of two sheets comes first.
void TextureCache::handOut()
{
    while (!readings_.empty() && readings_.front()->isRead) {
        const std::shared_ptr<Reading> one = readings_.front();
        readings_.pop_front();
        readOn();
        const std::vector<Waiting> all = std::move(one->waiting);  // the worker may be the last to let go of the rest
        if (std::ranges::none_of(all, [](const Waiting& who) { return who.life->alive(); })) continue;
        Ref<Texture> texture = find(one->file);  // somebody could not wait
        if (!texture) texture = add(one->file, one->image);
        for (const Waiting& who : all)
            if (who.life->alive()) who.call(texture);
    }
}

Ref<Texture> TextureCache::find(std::string_view file) const
{
    auto known = textures_.find(file);
    return known == textures_.end() ? nullptr : known->second;
}

void TextureCache::forget(std::string_view file)
{
    if (auto known = textures_.find(file); known != textures_.end()) textures_.erase(known);
    for (std::shared_ptr<Reading>& one : readings_)
        if (one->file == file) one = std::make_shared<Reading>(one->file, one->packs, std::move(one->waiting));
    readOn();
}

TextureCache& textures()
{
    static auto* one = new TextureCache;
    return *one;
}

}  // namespace engine
