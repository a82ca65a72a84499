#include "Components/pictures/UIImage2.h"

#include <map>

using namespace engine;

namespace zav {

namespace {
struct Holder {
    explicit Holder(std::string file) : file(std::move(file)) {}
    ~Holder() { textures().forget(file); }
    const std::string file;
};
}  // namespace

HeldPicture holdPicture(const std::string& file)
{
    static std::map<std::string, std::weak_ptr<Holder>> holders;
    std::weak_ptr<Holder>& known = holders[file];
    std::shared_ptr<Holder> holder = known.lock();
    if (!holder) known = holder = std::make_shared<Holder>(file);
    return holder;
}

UIImage2::UIImage2(Ref<SpriteFrame> frame) : Sprite(std::move(frame)) { setAnchor({0, 0}); }

void UIImage2::setFile(const std::string& file)
{
    held_ = file.empty() ? nullptr : holdPicture(file);
    setTexture(file.empty() ? nullptr : textures().load(file));
}

UIScale9Image::UIScale9Image(Ref<SpriteFrame> frame, Size size) : NineSlice(std::move(frame), size) { setAnchor({0, 0}); }

UIScale9Image::UIScale9Image(const std::string& file, Size size) : NineSlice(file, size), held_(holdPicture(file))
{
    setAnchor({0, 0});
}

}  // namespace zav
