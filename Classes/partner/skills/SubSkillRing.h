#pragma once
// The nine sub-skills of one unique skill, around the hero. Those that are activated burn; the next one glows and tells what it
// gives and costs. It shows the skill as it was when the ring was made.
#include "Components/windows/Form.h"

#include <map>

namespace zav {

struct UniSkillData;
struct UniSkillTemplate;

class SubSkillRing : public Form {
public:
    SubSkillRing(const UniSkillTemplate& config, const UniSkillData& skill, engine::Rect background);

    uint8_t subSkillAt(engine::Point world) const;  // 0: none

private:
    void addOffer(const UniSkillTemplate& config, uint8_t number, engine::Point slot);

    std::map<uint8_t, engine::Sprite*> slots_;  // the ninth only when it is its turn
};

}  // namespace zav
