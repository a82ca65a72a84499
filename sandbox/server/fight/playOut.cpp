// The rules of a battle. The fighters take turns, cell by cell and side by side; plain blows fill the mana, and a full one is
// spent on the fighter's skill. Nobody loses more than he has, or is healed beyond what he came with, so a report adds up.
#include "sandbox/server/Service.h"
#include "sandbox/server/fight/battles.h"

#include <algorithm>
#include <random>

namespace zav::sandbox {

namespace {

constexpr int kFullMana = 100, kLeadersMana = 60, kManaOfABlow = 40, kManaOfAWound = 15;
constexpr int kMostTurns = 250;       // their count is one byte
constexpr int kPatience = 40;         // turns, after which every blow of a side that has to win fells
constexpr uint32_t kUsualBlow = 102;  // of a monster whose row names none

enum Buff : uint32_t { noBuff = 0, shield = 31, bleeding, darkness, healing };
enum class Aim { one, line, all, friends };

struct Skill {
    Aim aim = Aim::one;
    int power = 100;  // percent of the attack
    Buff buff = noBuff;
};

// By their ids in "skill"; any other is a plain blow.
const std::map<uint32_t, Skill> kSkills = {
    {201, {Aim::one, 180, shield}},
    {202, {Aim::line, 150}},
    {203, {Aim::one, 160, bleeding}},
    {204, {Aim::friends, 70, healing}},
    {205, {Aim::one, 220}},
    {206, {Aim::all, 60, darkness}},
    {207, {Aim::all, 95}},
    {208, {Aim::all, 85}},
    {209, {Aim::one, 170}},
};

struct Combatant {
    uint8_t slot;
    bool attacks;  // he is on the attacking side
    int hitPoints, firstHitPoints, attack;
    uint32_t modelId, blow, skill;
    int mana = 0;
    std::map<Buff, int> buffs = {};  // and how often each will act yet

    int cell() const { return (slot - 1) % kSlotsASide; }
    // A skill's animation shows the one who uses it, so each figure has rows of its own: 3102 is skill 102 of model 3.
    uint32_t ownRowOf(uint32_t skillId) const
    {
        const uint32_t own = modelId * 1000 + skillId;
        return rowWith(worldTable("skill").child(1), "id", own) ? own : skillId;
    }
};

class Fighting {
public:
    explicit Fighting(const Battle& battle) : battle_(battle), dice_(battle.seed)
    {
        report_.header = {.type = battle.type, .rebirthCopyId = battle.rebirthCopyId};
        report_.header.attacker = lineUp(battle.attacker, true);
        report_.header.defender = lineUp(battle.defender, false);
        const bool attackerBegins = battle.attacker.initiative >= battle.defender.initiative;
        std::ranges::sort(all_, {}, [&](const Combatant& one) { return 2 * one.cell() + (one.attacks != attackerBegins); });
    }

    FightMsgVO play()
    {
        const int limit = battle_.turns > 0 && !mustWin(true) ? std::min(battle_.turns, kMostTurns) : kMostTurns;
        for (size_t next = 0; turns() < limit && !standing(true).empty() && !standing(false).empty(); ++next)
            if (Combatant& one = all_[next % all_.size()]; one.hitPoints > 0) playTurn(one);

        const bool hasWon = standing(false).empty();
        report_.result = !hasWon ? kAttackerLost : battle_.outcome == Outcome::notPassed ? kRebirthNotPassed : kAttackerWon;
        report_.rewards = report_.result == kAttackerWon ? battle_.rewardsIfWon : battle_.rewardsIfLost;
        return std::move(report_);
    }

private:
    FightSide lineUp(const Side& side, bool attacks)
    {
        const bool areMonsters = !attacks && !isBetweenPlayers(battle_.type);
        FightSide told{.id = side.id, .initiative = side.initiative, .pvpBuffId = side.pvpBuffId, .name = side.name};
        for (const Fighter& fighter : side.fighters) {
            const XmlRow row = rowWith(worldTable(areMonsters ? "npcpartner" : "partner").child(1), "id", fighter.templateId);
            Combatant& one = all_.emplace_back(Combatant{.slot = uint8_t(fighter.cell + (attacks ? 1 : 1 + kSlotsASide)),
                                                         .attacks = attacks,
                                                         .hitPoints = fighter.hitPoints,
                                                         .firstHitPoints = fighter.hitPoints,
                                                         .attack = fighter.attack,
                                                         .modelId = row["modelid"],
                                                         .blow = row.has("commonattack") ? row["commonattack"] : kUsualBlow,
                                                         .skill = row["activeskill"]});
            one.mana = 10 * int(dice_() % 5);
            if (&fighter == &side.fighters.front()) {
                one.mana = kLeadersMana;
                if (side.uniqueSkillId != 0) one.skill = side.uniqueSkillId;
                told.uniqueSkillId = one.skill;
                if (!areMonsters) told.templateId = fighter.templateId;
            }
            tell(fighter, one, side.id);
        }
        return told;
    }

    void tell(const Fighter& fighter, const Combatant& one, uint64_t ownerId)
    {
        const uint64_t lender = fighter.lenderId;
        report_.fighters.push_back({.side = one.attacks,
                                    .templateId = fighter.templateId,
                                    .level = uint16_t(fighter.level),
                                    .ownerId = lender ? lender : ownerId,
                                    .kind = lender ? kLentFighter : kPlainFighter,
                                    .slot = one.slot,
                                    .hitPoints = uint32_t(fighter.hitPoints),
                                    .maxHitPoints = uint32_t(fighter.maxHitPoints),
                                    .mana = uint32_t(one.mana)});
        auto& aids = one.attacks ? report_.attackerAids : report_.defenderAids;
        if (lender) aids[lender] = {.id = lender, .templateId = fighter.templateId, .name = fighter.lenderName};
    }

    // --- a turn

    void playTurn(Combatant& actor)
    {
        FightRound& round = report_.rounds.emplace_back();
        if (actor.buffs.contains(bleeding)) {
            change(round.buffsBefore, actor, bleeding, wound(actor, actor.firstHitPoints / 12));
            useUp(round.buffsBefore, actor, bleeding);
        }
        if (actor.hitPoints <= 0) return;

        const bool usesSkill = actor.mana >= kFullMana;
        const uint32_t skillId = usesSkill ? actor.skill : actor.blow;
        const Skill skill = kSkills.contains(skillId) ? kSkills.at(skillId) : Skill();
        round.attackerSlot = actor.slot;
        round.skillId = actor.ownRowOf(skillId);
        round.manaChange = usesSkill ? -actor.mana : std::min(kManaOfABlow, kFullMana - actor.mana);
        actor.mana += round.manaChange;

        for (Combatant* target : targetsOf(actor, skill.aim)) {
            const int amount = blowOf(actor, skill.power);
            if (skill.aim == Aim::friends)
                change(round.buffsAfter, *target, skill.buff, heal(*target, amount));
            else
                strike(round, actor, *target, amount, skill);
        }
        useUp(round.buffsAfter, actor, darkness);
        if (skill.buff == shield) lay(round.buffsAfter, actor, shield);
    }

    // The foremost on the actor's own line, else the foremost of all.
    std::vector<Combatant*> targetsOf(const Combatant& actor, Aim aim)
    {
        std::vector<Combatant*> all = standing(aim == Aim::friends ? actor.attacks : !actor.attacks);
        if (aim == Aim::all || aim == Aim::friends) return all;
        const auto lineOf = [](const Combatant* one) { return one->cell() % 3; };
        const auto facing = std::ranges::find(all, lineOf(&actor), lineOf);
        Combatant* first = facing != all.end() ? *facing : all.front();
        std::erase_if(all, [&](const Combatant* one) { return aim == Aim::one ? one != first : lineOf(one) != lineOf(first); });
        return all;
    }

    void strike(FightRound& round, Combatant& actor, Combatant& target, int damage, const Skill& skill)
    {
        HitCode code = luckOf(actor, target);
        damage = code == kCriticalHit ? damage * 17 / 10
                 : code == kBlocked   ? damage / 2
                 : code == kAbsorbed  ? damage / 4
                                      : damage;
        if (mustFell(actor)) damage = target.hitPoints;
        const int loss = code == kDodged ? 0 : wound(target, damage);
        if (loss == 0) code = kDodged;
        const int mana = loss == 0 ? 0 : std::min(kManaOfAWound, kFullMana - target.mana);
        target.mana += mana;
        round.results.push_back({.slot = target.slot, .code = code, .hitPointChange = loss, .manaChange = mana});

        if (code == kAbsorbed) useUp(round.buffsAfter, target, shield);
        if (code == kDodged || target.hitPoints <= 0) return;
        if (skill.buff == bleeding || skill.buff == darkness) lay(round.buffsAfter, target, skill.buff);
        if (code == kPlainHit && skill.aim == Aim::one && skill.buff == noBuff) answer(round, actor, target);
    }

    HitCode luckOf(const Combatant& actor, const Combatant& target)
    {
        if (mustFell(actor)) return kCriticalHit;
        if (happens(actor.buffs.contains(darkness) ? 50 : 8)) return kDodged;
        if (target.buffs.contains(shield)) return kAbsorbed;
        return happens(18) ? kCriticalHit : happens(12) ? kBlocked : kPlainHit;
    }

    // Now and then the one who was hit strikes back, or the blow hurts him who dealt it.
    void answer(FightRound& round, Combatant& actor, const Combatant& target)
    {
        if (happens(14)) {
            round.results.back().code = kCounters;
            round.results.back().counterSkillId = target.ownRowOf(target.blow);
            round.results.push_back({.slot = actor.slot, .code = kHitBack, .hitPointChange = wound(actor, blowOf(target, 60))});
        } else if (happens(8)) {
            round.results.push_back({.slot = actor.slot, .code = kThorns, .hitPointChange = wound(actor, blowOf(target, 25))});
        }
    }

    // Blows grow heavier as the battle goes on, so it ends.
    int blowOf(const Combatant& one, int power)
    {
        const int luck = 90 + int(dice_() % 21), haste = 100 + 4 * std::max(0, turns() - 12);
        return std::max(1, int(int64_t(one.attack) * power * luck * haste / 1'000'000));
    }

    // --- hit points: both give back the change

    int wound(Combatant& one, int damage)
    {
        const bool isSpared = mustWin(one.attacks) && standing(one.attacks).size() == 1;
        const int loss = isSpared && damage >= one.hitPoints ? 0 : std::min(damage, one.hitPoints);
        one.hitPoints -= loss;
        return -loss;
    }

    static int heal(Combatant& one, int amount)
    {
        const int gain = std::min(amount, one.firstHitPoints - one.hitPoints);
        one.hitPoints += gain;
        return gain;
    }

    // --- buffs

    static void lay(std::vector<BufInfo>& events, Combatant& one, Buff buff)
    {
        if (one.buffs.try_emplace(buff, buff == bleeding ? 2 : 1).second)
            events.push_back({.buffId = buff, .action = kAddBuff, .slot = one.slot});
    }

    static void useUp(std::vector<BufInfo>& events, Combatant& one, Buff buff)
    {
        if (!one.buffs.contains(buff) || --one.buffs[buff] > 0) return;
        one.buffs.erase(buff);
        events.push_back({.buffId = buff, .action = kRemoveBuff, .slot = one.slot});
    }

    static void change(std::vector<BufInfo>& events, const Combatant& one, Buff buff, int hitPoints)
    {
        events.push_back(
            {.buffId = buff, .action = kApplyBuff, .property1 = kBuffsHitPoints, .value1 = hitPoints, .slot = one.slot});
    }

    // --- how it stands

    std::vector<Combatant*> standing(bool attackers)  // from the front to the rear
    {
        std::vector<Combatant*> found;
        for (Combatant& one : all_)
            if (one.attacks == attackers && one.hitPoints > 0) found.push_back(&one);
        return found;
    }
    bool mustWin(bool attackers) const
    {
        return battle_.outcome != Outcome::open && attackers == (battle_.outcome != Outcome::lost);
    }
    bool mustFell(const Combatant& actor) const { return mustWin(actor.attacks) && turns() > kPatience; }
    int turns() const { return int(report_.rounds.size()); }
    bool happens(int percent) { return int(dice_() % 100) < percent; }

    const Battle& battle_;
    std::mt19937 dice_;
    std::vector<Combatant> all_;  // in the order of their turns
    FightMsgVO report_;
};

}  // namespace

FightMsgVO playOut(const Battle& battle) { return Fighting(battle).play(); }

}  // namespace zav::sandbox
