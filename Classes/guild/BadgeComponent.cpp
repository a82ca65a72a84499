#include "guild/BadgeComponent.h"

#include "core/text/Util.h"
#include "core/ui/UiHelpers.h"

#include <set>

namespace zav {

using namespace engine;

// All badges share their pictures, which leave the cache with the last of them: a list that scrolls reads none twice.
class BadgeComponent::Pictures {
public:
    static std::shared_ptr<Pictures> shared()
    {
        static std::weak_ptr<Pictures> living;
        auto pictures = living.lock();
        if (!pictures) living = pictures = std::make_shared<Pictures>();
        return pictures;
    }
    ~Pictures()
    {
        for (const std::string& file : files_) textures().forget(file);
    }

    Ref<Texture> load(const std::string& name, const char* suffix = "")
    {
        if (name.empty()) return nullptr;
        return textures().load(*files_.insert(getIconSource(name + suffix)).first);
    }

private:
    std::set<std::string> files_;
};

BadgeComponent::BadgeComponent(std::string_view badge) : pictures_(Pictures::shared())
{
    setAnchor(kCentred);
    background_.sprite = add(make<Sprite>());
    rim_ = add(make<Sprite>());
    pattern_.sprite = add(make<Sprite>());
    tint(BadgePart::background, getLabelColorByType(kYellowText));
    tint(BadgePart::pattern, getLabelColorByType(kBlueText));
    setInfo(badge);
}

void BadgeComponent::setInfo(std::string_view badge)
{
    const std::vector<std::string> parts = strSplit(badge, "_");
    if (parts.size() < 4) return;
    choose(BadgePart::background, toInterger(parts[0]));
    tint(BadgePart::background, Util::RGBToHX(parts[1]));
    choose(BadgePart::pattern, toInterger(parts[2]));
    tint(BadgePart::pattern, Util::RGBToHX(parts[3]));
}

std::string BadgeComponent::info() const
{
    return formatText("%d_%d_%d_%d", background_.id, Util::toRGB(tintOf(BadgePart::background)), pattern_.id,
                      Util::toRGB(tintOf(BadgePart::pattern)));
}

void BadgeComponent::choose(BadgePart part, int id)
{
    const std::string name = FamilyConfigData::getInstance().getFamilyIconByIdAndType(id, part).iconId;
    Layer& chosen = part == BadgePart::pattern ? pattern_ : background_;
    chosen.id = id;
    chosen.sprite->setTexture(pictures_->load(name));
    if (part == BadgePart::pattern) return;
    rim_->setTexture(pictures_->load(name, "b"));
    setSize(chosen.sprite->size());
    for (const Ref<Node>& sprite : children()) sprite->setPosition(size().center());
}

}  // namespace zav
