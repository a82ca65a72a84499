#pragma once
// A partner, hero or monster as windows show him, by the id of his model. Without such a model the place stays empty.
//
//     put({102, 130}, figureWithShadow(partner.modelid));
//     put({40, 200}, make<HeadWithLevel>(partner.modelid, quality, level));
#include "Components/texts/ShaderLabelFX.h"

#include <cstdint>

namespace zav {

engine::Ref<engine::Node> figureWithShadow(uint32_t modelId);  // its place is where he stands
engine::Ref<engine::Node> standingPicture(uint32_t modelId);   // all of him, still; its place is its middle

// A guide, whose loaded sheet has the frames "NAME_body" and "NAME_eye_1" and so on. Her place is her middle.
engine::Ref<engine::Node> blinkingFigure(const std::string& name, float secondsPerFrame = 1 / 16.f);

// His portrait in a box, with "Lv.25" on its lower edge. Its place is its middle.
class HeadWithLevel : public engine::Node {
public:
    static constexpr engine::Size kBox{54.9f, 55.8f};
    HeadWithLevel(uint32_t modelId, int quality, int level, engine::Size box = kBox);

    void setLevel(int level, engine::Color color = engine::kWhite);

private:
    ShaderLabelFX* level_;
};

}  // namespace zav
