#include "Components/pictures/SpritePlayAnimate.h"

using namespace engine;

namespace zav {

void SpritePlayAnimate(Node* node, Callback<Node> done)
{
    if (!node) return;
    node->setAnchor({0.5f, 0.5f});
    node->run(sequence(together(scaleBy(1, 2), fadeOut(1)), call([=] { done(*node); })));
}

void keepPopping(Node* node)
{
    node->setScale(1);
    node->setOpacity(255);
    SpritePlayAnimate(node, [](Node& popped) { keepPopping(&popped); });
}

}  // namespace zav
