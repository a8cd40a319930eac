#include "game/run/cards/DamageInfo.h"

#include <algorithm>

#include "engine/math/MathUtils.h"
#include "game/base/core/RunFlags.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/stances/AbstractStance.h"

namespace quillmarn {

namespace {

// Damage on its way through the hooks. Fractions are kept to the end. `isModified` stays set even if a later
// hook undoes the change.
class Passage {
public:
    explicit Passage(const DamageInfo& info) : base(info.base), type(info.type), damage(float(info.base)) {}

    void set(float changed) {
        damage = changed;
        isModified |= engine::toInt(changed) != base;
    }
    template <class Hook> void ask(const AbstractCreature& creature, Hook hook) {
        walk(creature.powers, [&](AbstractPower& power) { set((power.*hook)(damage, type)); });
    }
    void finish(DamageInfo& info) const {
        info.output = std::max(0, engine::MathUtils::floorFast(damage));
        info.isModified = isModified;
    }

    const int base;
    const DamageType type;
    float damage;

private:
    bool isModified = false;
};

} // namespace

void DamageInfo::applyModifiers(AbstractCreature& attacker, AbstractCreature& target) {
    AbstractPlayer& player = *AbstractDungeon::player;
    Passage passage(*this);
    if (!attacker.isPlayer && Settings::isEndless)
        if (const AbstractBlight* blight = player.findBlight("DeadlyEnemies"))
            passage.set(blight->effectMultiplier() * passage.damage);
    passage.ask(attacker, &AbstractPower::adjustDamageDealt);
    if (attacker.isPlayer) passage.set(player.stance->adjustOutgoingDamage(passage.damage, type));
    passage.ask(target, &AbstractPower::adjustDamageTaken);
    if (!attacker.isPlayer) passage.set(player.stance->adjustIncomingDamage(passage.damage, type));
    passage.ask(attacker, &AbstractPower::adjustDamageDealtLate);
    passage.ask(target, &AbstractPower::adjustDamageTakenFinal);
    passage.finish(*this);
}

void DamageInfo::applyTargetModifiersOnly(AbstractCreature& target) {
    Passage passage(*this);
    passage.ask(target, &AbstractPower::adjustDamageTaken);
    passage.ask(target, &AbstractPower::adjustDamageTakenFinal);
    passage.finish(*this);
}

std::vector<int> DamageInfo::damageMatrix(int base) { return buildDamageMatrix(base, false); }

std::vector<int> DamageInfo::buildDamageMatrix(int base, bool pure) {
    std::vector<int> matrix;
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters) {
        const auto info = make<DamageInfo>(AbstractDungeon::player, base);
        if (!pure) info->applyModifiers(*AbstractDungeon::player, *monster);
        matrix.push_back(info->output);
    }
    return matrix;
}

std::vector<int> DamageInfo::orbDamageMatrix(int base, bool lockOn) {
    std::vector<int> matrix;
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
        matrix.push_back(lockOn ? AbstractOrb::scaleDamageForLockOn(*monster, base) : base);
    return matrix;
}

} // namespace quillmarn
