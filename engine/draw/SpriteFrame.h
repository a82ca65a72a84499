#pragma once
// Frames: named rectangles of sheets. A sheet is a property list (.plist) beside its texture.
#include "engine/draw/Texture.h"

#include <array>
#include <set>
#include <vector>

namespace engine {

class PropertyList;

class SpriteFrame : public Object {
public:
    explicit SpriteFrame(Ref<Texture> texture);  // all of it
    // rect in pixels of the texture, from its upper left, sized as one sees it. A turned frame lies there rotated by 90
    // degrees clockwise. `offset` is what trimming moved the centre by, `full` the size before trimming; both in points.
    SpriteFrame(Ref<Texture> texture, const Rect& rect, bool turned, Point offset, Size full);

    const Ref<Texture>& texture() const { return texture_; }
    const Rect& rect() const { return rect_; }
    Point offset() const { return offset_; }
    Size size() const { return full_; }

    const Rect& place() const { return place_; }  // what trimming left: points, within size()
    // Where a part of that lies in the texture, 0 to 1; x and y from its lower left, 0 to 1.
    Point uv(float x, float y) const;
    void become(const SpriteFrame& other);  // for all who show it

private:
    Ref<Texture> texture_;
    Rect rect_;
    bool turned_ = false;
    Point offset_;
    Size full_;
    Rect place_;
};

class SpriteFrameCache {
public:
    // Again: no effect. False, with a log line, when it cannot be read. A name that another sheet brought already keeps its
    // frame as long as that sheet stays. `soon`: a large texture comes by loadSoon().
    bool addSheet(std::string_view plist, bool soon = false);
    // The same when a worker has read the texture; then f runs, at once if nothing has to be read.
    void addSheetLater(Owner* owner, std::string_view plist, std::function<void()> f);
    void removeSheet(std::string_view plist);  // its frames; who holds one keeps it
    // They, or their textures, have changed on the disk. Whoever shows a frame of theirs shows what now has its name.
    void reloadSheets(std::vector<std::string> plists);
    bool hasSheet(std::string_view plist) const { return sheets_.contains(plist); }
    void add(std::string name, Ref<SpriteFrame> frame);
    Ref<SpriteFrame> find(std::string_view name) const;  // null when unknown
    std::vector<std::string> names() const;

private:
    struct Entry {
        Ref<SpriteFrame> frame;
        std::string sheet;
    };
    void addFrames(const std::string& plist, const PropertyList& sheet, const Ref<Texture>& texture);
    std::multimap<std::string, Entry, std::less<>> frames_;  // of one name the first counts
    std::set<std::string, std::less<>> sheets_;
};

SpriteFrameCache& frames();

}  // namespace engine
