// What a hit does to a monster, and how monsters leave the fight.
#include <algorithm>

#include "game/actions/GameActionManager.h"
#include "game/cards/DamageInfo.h"
#include "game/characters/AbstractPlayer.h"
#include "game/core/QuillmarnGame.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/monsters/AbstractMonster.h"
#include "game/monsters/MonsterGroup.h"
#include "game/powers/AbstractPower.h"
#include "game/relics/AbstractRelic.h"
#include "game/vfx/CreatureEffects.h"

namespace quillmarn {

// Leads the damage through block, relics and powers, then takes what remains from the hit points.
// A hook that returns damage receives the result of the one before, so the order of these walks
// affects the outcome; the others only observe the value reached so far.
void AbstractMonster::takeHit(DamageInfo& info) {
    if (dying || escaping) return;
    // Stands in for the powers of an attacker when the hit has no owner.
    static const std::vector<Ref<AbstractPower>> NOBODYS;
    AbstractPlayer& climber = *AbstractDungeon::player;
    const auto& attackers = info.owner ? info.owner->powers : NOBODYS;
    const bool byPlayer = info.owner == &climber;

    int damage = absorbWithBlock(info, std::max(0, info.output));
    if (byPlayer)
        walk(climber.relics, [&](AbstractRelic& it) { damage = it.adjustOutgoingAttack(info, damage); });
    walk(attackers, [&](AbstractPower& it) { damage = it.adjustHpLoss(info, damage); });
    walk(powers, [&](AbstractPower& it) { damage = it.limitHpLoss(info, damage); });
    if (byPlayer)
        walk(climber.relics, [&](AbstractRelic& it) { it.observeAttackDamage(info, damage, *this); });
    walk(attackers, [&](AbstractPower& it) { it.whenOwnerAttackLands(info, damage, *this); });
    walk(powers, [&](AbstractPower& it) { damage = it.whenHitBy(info, damage); });
    // Hooks may have pushed the value below 0; from here on it is at least 0.
    damage = std::max(0, damage);
    walk(attackers, [&](AbstractPower& it) { it.whenOwnerInflictsDamage(info, damage, *this); });
    walk(powers, [&](AbstractPower& it) { it.whenHpLost(info, damage); });

    // A hit of 20 on 12 hit points takes 12, so currentHp ends at exactly 0, which the test for
    // death needs. The effect still shows 20. The value is also set when nothing got through.
    lastDamageTaken = std::min(damage, currentHp);
    if (damage == 0 || dying) return; // a hook may have ended it
    if (info.owner != this) animateStagger();
    show<StrikeEffect>(this, hitbox.cX, hitbox.cY, damage);
    currentHp -= lastDamageTaken;
    refreshHealthBarTarget();
    if (currentHp == 0) perish();
}

void AbstractMonster::perishRunningHooks(bool runHooks) {
    // `dying` is set before the hooks run, so a hook that kills this monster again returns here,
    // and the monster is counted once.
    if (dying) return;
    dying = true;
    currentHp = 0;
    if (runHooks) {
        walk(powers, [](AbstractPower& it) { it.whenOwnerDies(); });
        walk(AbstractDungeon::player->relics, [&](AbstractRelic& it) { it.reactToMonsterKilled(*this); });
    }
    ++(kind == EnemyType::ELITE ? QuillmarnGame::elites1Slain : QuillmarnGame::monstersSlain);
    const MonsterGroup* group = AbstractDungeon::monstersInRoom();
    // This monster is already dying and so counts as nearly dead; the queue is pruned when no
    // other is left standing.
    if (group && group->allNearlyDead()) AbstractDungeon::actionManager->pruneAfterCombat();
}

void AbstractMonster::escape() {
    escaping = true;
    // updateMonster() counts these seconds down while the body runs off, and then sets `fled`.
    escapeTimer = 3;
    hideHealthBar();
}

} // namespace quillmarn
