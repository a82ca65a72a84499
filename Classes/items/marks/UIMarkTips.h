#pragma once
// The small box that describes a mark. A touch outside removes it and goes on to what lies there.
//
//     add(UIMarkTips::ofKind(markId))->hangFrom(touch.position);
#include "engine/scene/Scene.h"

#include <cstdint>
#include <string>
#include <vector>

namespace zav {

class UIMarkTips : public engine::Layer {
public:
    struct Words {
        std::string text;
        float fontSize;
        engine::Color color = engine::kWhite;
    };
    using Lines = std::vector<std::vector<Words>>;  // from the top

    // Of a mark that is not known the box is empty.
    static engine::Ref<UIMarkTips> ofKind(uint32_t markId, engine::Color nameColor = engine::kWhite);
    static engine::Ref<UIMarkTips> ofOwned(uint64_t uid);  // with its experience and what is still locked
    explicit UIMarkTips(const Lines& lines);

    void hangFrom(engine::Point world);  // by its upper left corner, as far as the screen lets it; once it has a parent
    void close() { removeSelf(); }

    bool touchBegan(const engine::Touch& touch) override;
};

}  // namespace zav
