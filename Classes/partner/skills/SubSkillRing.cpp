#include "partner/skills/SubSkillRing.h"

#include "Components/pictures/playFrames.h"
#include "Components/texts/UnderlineLabel.h"
#include "core/data/PlayerDataProxy.h"
#include "partner/skills/PlayerUniSkill.h"
#include "partner/skills/UniSkillTemplateMgr.h"

namespace zav {

using namespace engine;

namespace {

constexpr int kNeedsLevel = 2330, kNeedsSoul = 2331;
constexpr Size kPicture{568, 320};  // the background, as the slots are measured on it
constexpr Point kSlots[UniSkillData::kSubSkills] = {{356.5f, 213.5f}, {406, 184},    {411.5f, 144},
                                                    {367.5f, 107.5f}, {282, 91.5f},  {194, 105.5f},
                                                    {148.5f, 144},    {157, 185.5f}, {209.5f, 213.5f}};
constexpr uint8_t kLowestSlot = 5;  // those before it lie on the right
constexpr Color kUnlit{110, 110, 120};

}  // namespace

SubSkillRing::SubSkillRing(const UniSkillTemplate& config, const UniSkillData& skill, Rect background)
{
    useSheet(config.subSkillModel);
    useSheet(config.nextModel);
    const FrameList burning = SpriteFrameManager::getFightFrames(config.subSkillModel);
    const auto placeOf = [&](uint8_t number) {
        return background.center() + (kSlots[number - 1] - kPicture.center()) * (background.size.width / kPicture.width);
    };
    const uint8_t next = skill.GetToActivateSubUniSkillId();
    for (uint8_t number = 1; number <= UniSkillData::kSubSkills; ++number) {
        const bool isActivated = skill.activated.contains(number);
        if (number == UniSkillData::kSubSkills && !isActivated && number != next) continue;
        Sprite* slot = slots_[number] = put(placeOf(number), make<Sprite>());
        slot->setName("sub-skill " + std::to_string(number));
        if (isActivated) {
            playForever(slot, burning, 0.1925f);
        } else if (!burning.empty()) {
            slot->setFrame(burning.front());
            slot->setColor(kUnlit);
        }
    }
    if (!skill.isComplete()) addOffer(config, next, placeOf(next));

    setPassesOpacity(true);
    setOpacity(0);
    run(fadeIn(0.8f));
}

// Its words stand outside the ring.
void SubSkillRing::addOffer(const UniSkillTemplate& config, uint8_t number, Point slot)
{
    playForever(put(slot, make<Sprite>()), SpriteFrameManager::getFightFrames(config.nextModel), 0.0625f);
    const SubUniSkillTemplate* row = config.GetSubUniSkillTpl(number);
    if (!row) return;
    const float side = number < kLowestSlot ? 1 : number > kLowestSlot ? -1 : 0;
    const Point anchor{(1 - side) / 2, 0.5f}, place = slot + Point{28 * side, side == 0 ? -21.f : 12.f};
    label(place, row->tips, {.anchor = anchor});
    auto* cost = put(place - Point{0, 13}, make<UnderlineLabel>());
    cost->setAnchor(anchor);
    keepFresh([cost, sub = *row] {
        const bool hasLevel = hero().level >= sub.minlevel;
        cost->setString(hasLevel ? text(kNeedsSoul, sub.ninjasoulconsume) : text(kNeedsLevel, sub.minlevel));
        cost->setColor(hasLevel && int64_t(hero().ninjaSoul) >= sub.ninjasoulconsume ? kGreen : kRed);
    });
    refreshOn(kNinjaSoulChanged);
    refreshOn(kLevelChanged);
}

// Most of a slot's picture is its shine: the half in the middle counts, a little above the centre.
uint8_t SubSkillRing::subSkillAt(Point world) const
{
    for (const auto& [number, slot] : slots_) {
        const Size half = slot->size() * 0.5f;
        if (Rect(slot->position() - Point{half.width / 2, half.height / 4}, half).contains(fromWorld(world))) return number;
    }
    return 0;
}

}  // namespace zav
