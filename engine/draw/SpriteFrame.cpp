#include "engine/draw/SpriteFrame.h"

#include "engine/base/Log.h"
#include "engine/io/PropertyList.h"

#include <algorithm>
#include <ranges>

namespace engine {

SpriteFrame::SpriteFrame(Ref<Texture> texture)
    : SpriteFrame(texture, {0, 0, float(texture->width()), float(texture->height())}, false, {}, texture->size())
{
}

SpriteFrame::SpriteFrame(Ref<Texture> texture, const Rect& rect, bool turned, Point offset, Size full)
    : texture_(std::move(texture)), rect_(rect), turned_(turned), offset_(offset), full_(full)
{
    const Size seen = rect.size * 0.5f;
    place_ = {full.center() + offset - seen.center(), seen};
}

void SpriteFrame::become(const SpriteFrame& other)
{
    if (!texture_->isSmooth()) other.texture_->setSmooth(false);
    texture_ = other.texture_;
    rect_ = other.rect_, place_ = other.place_;
    turned_ = other.turned_;
    offset_ = other.offset_, full_ = other.full_;
}

Point SpriteFrame::uv(float x, float y) const
{
    const float right = rect_.size.width * x, down = rect_.size.height * (1 - y);
    const Point pixel = turned_ ? Point{rect_.size.height - down, right} : Point{right, down};
    return {(rect_.origin.x + pixel.x) / texture_->width(), (rect_.origin.y + pixel.y) / texture_->height()};
}

// --- sheets

// Three ways of writing the same, of which an entry may have several: {textureRect, textureRotated, spriteOffset,
// spriteSourceSize}, {frame, rotated, offset, sourceSize} and {x, y, width, height, offsetX, ...}.
static Ref<SpriteFrame> readFrame(const PropertyList& entry, const Ref<Texture>& texture)
{
    const auto numbers = [&](std::initializer_list<const char*> names) {
        std::vector<float> all;
        for (const char* name : names) std::ranges::copy(entry[name].numbers(), std::back_inserter(all));
        return all;
    };
    std::vector<float> rect = numbers({"textureRect", "frame", "x", "y", "width", "height"});
    std::vector<float> offset = numbers({"spriteOffset", "offset", "offsetX", "offsetY"});
    std::vector<float> full = numbers({"spriteSourceSize", "sourceSize", "originalWidth", "originalHeight"});
    if (rect.size() < 4) return nullptr;
    if (numbers({"spriteSize"}) == std::vector{rect[3], rect[2]}) std::swap(rect[2], rect[3]);  // sized as it lies there
    if (offset.size() < 2) offset = {0, 0};
    if (full.size() < 2) full = {rect[2], rect[3]};
    return make<SpriteFrame>(texture, Rect{rect[0], rect[1], rect[2], rect[3]},
                             entry["rotated"].flag() || entry["textureRotated"].flag(), Point{offset[0], offset[1]} * 0.5f,
                             Size{full[0], full[1]} * 0.5f);
}

static std::string textureOf(const PropertyList& sheet, std::string_view plist)
{
    const PropertyList& about = sheet["metadata"];
    std::string name = about[about.has("textureFileName") ? "textureFileName" : "realTextureFileName"].text();
    if (name.empty()) return std::string(plist.substr(0, plist.rfind('.'))) + ".png";
    const size_t folder = plist.rfind('/');
    return folder == std::string_view::npos ? name : std::string(plist.substr(0, folder + 1)) + name;
}

static std::optional<PropertyList> readSheet(std::string_view plist)
{
    std::optional<PropertyList> sheet = PropertyList::read(plist);
    if (!sheet) logFault("Cannot read the sheet %s", std::string(plist).c_str());
    return sheet;
}

void SpriteFrameCache::addFrames(const std::string& plist, const PropertyList& sheet, const Ref<Texture>& texture)
{
    if (!texture || !sheets_.insert(plist).second) return;
    const auto add = [&](const std::string& name, const PropertyList& entry) {
        if (Ref<SpriteFrame> frame = readFrame(entry, texture)) frames_.emplace(name, Entry{frame, plist});
    };
    for (const auto& [key, entry] : sheet["frames"].entries()) add(key, entry);
    for (const auto& [key, entry] : sheet["frames"].entries())
        for (const PropertyList& alias : entry["aliases"].items()) add(alias.text(), entry);  // pictures that look the same
}

static constexpr float kLarge = 1024 * 1024;  // pixels: more than a phone unpacks in a turn

bool SpriteFrameCache::addSheet(std::string_view plist, bool soon)
{
    if (hasSheet(plist)) return true;
    if (const std::optional<PropertyList> sheet = readSheet(plist)) {
        const std::string file = textureOf(*sheet, plist);
        const std::vector<float> size = (*sheet)["metadata"]["size"].numbers();
        soon = soon && size.size() == 2 && size[0] * size[1] >= kLarge;
        addFrames(std::string(plist), *sheet,
                  soon ? textures().loadSoon(file, int(size[0]), int(size[1])) : textures().load(file));
    }
    return hasSheet(plist);
}

static int reloads = 0;  // what a worker reads meanwhile may be out of date

void SpriteFrameCache::addSheetLater(Owner* owner, std::string_view plist, std::function<void()> f)
{
    std::optional<PropertyList> sheet = hasSheet(plist) ? std::nullopt : readSheet(plist);
    if (!sheet) return f();
    const std::string texture = textureOf(*sheet, plist);
    auto add = [=, this, plist = std::string(plist), sheet = std::move(*sheet), before = reloads](Ref<Texture> read) {
        if (reloads == before) {
            addFrames(plist, sheet, read);
        } else if (!hasSheet(plist)) {
            textures().forget(texture);
            addSheet(plist);
        }
        f();
    };
    textures().loadLater(owner, texture, std::move(add));
}

void SpriteFrameCache::removeSheet(std::string_view plist)
{
    std::erase_if(frames_, [&](const auto& entry) { return entry.second.sheet == plist; });
    if (auto known = sheets_.find(plist); known != sheets_.end()) sheets_.erase(known);
}

// An old frame would cut up the new picture as soon as the drawing context is lost and its texture is read again.
void SpriteFrameCache::reloadSheets(std::vector<std::string> plists)
{
    ++reloads;
    std::erase_if(plists, [this](const std::string& plist) { return !hasSheet(plist); });
    const auto before = frames_;
    for (const auto& [name, entry] : before)
        if (std::ranges::count(plists, entry.sheet)) textures().forget(entry.frame->texture()->file());
    for (const std::string& plist : plists) removeSheet(plist);
    for (const std::string& plist : plists) addSheet(plist);
    for (const auto& [name, entry] : before | std::views::reverse) {
        const auto [first, last] = frames_.equal_range(name);
        if (first == last) continue;
        auto now = std::find_if(first, last, [&](const auto& one) { return one.second.sheet == entry.sheet; });
        if (now == last) now = first;  // it has moved to another sheet
        if (now->second.frame != entry.frame) entry.frame->become(*now->second.frame);
        now->second.frame = entry.frame;
        auto node = frames_.extract(now);
        frames_.insert(frames_.lower_bound(name), std::move(node));  // in the end the order is as it was
    }
}

void SpriteFrameCache::add(std::string name, Ref<SpriteFrame> frame)
{
    frames_.erase(name);
    frames_.emplace(std::move(name), Entry{std::move(frame), ""});
}

Ref<SpriteFrame> SpriteFrameCache::find(std::string_view name) const
{
    const auto first = frames_.lower_bound(name);
    return first == frames_.end() || first->first != name ? nullptr : first->second.frame;
}

std::vector<std::string> SpriteFrameCache::names() const
{
    std::vector<std::string> all;
    for (const auto& [name, entry] : frames_) all.push_back(name);
    return all;
}

SpriteFrameCache& frames()
{
    static auto* one = new SpriteFrameCache;
    return *one;
}

}  // namespace engine
