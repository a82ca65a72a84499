#include "map/guide/GuideLayer.h"

#include "map/guide/MaskGuideLayer.h"

namespace zav {

using namespace engine;

GuideLayer::GuideLayer()
    : mask_(*add(make<Node>())), words_(*add(make<Node>())), newModule_(*add(make<Node>())), animations_(*add(make<Node>()))
{
}

MaskGuideLayer& GuideLayer::showMask(const std::vector<Hole>& holes)
{
    removeMask();
    return *mask_.add(make<MaskGuideLayer>(holes));
}

void GuideLayer::say(Ref<Node> words)
{
    words_.removeAll();
    words_.add(std::move(words));
}

}  // namespace zav
