// A hit on the player: through block, relics and powers to the hit points, and what may prevent death.
#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

void AbstractPlayer::takeHit(DamageInfo& info) {
    if (dead) return; // by an earlier hit of this frame
    const Ref<DamageInfo> held = &info;
    if (info.owner && info.type != DamageType::THORNS && info.output > block)
        playAnimation("Hit", "Idle", character.hitSpeed, character.hitFrom);

    AbstractCreature* const attacker = info.owner;
    const bool hadBlock = block > 0;
    int damage = std::max(info.output, 0);
    if (damage > 1 && holds<IntangiblePlayerPower>()) damage = 1;
    // For a hit that uses up the block exactly, absorbWithBlock already shows the word "Blocked".
    const bool isBlockedExactly = hadBlock && block == damage && info.type != DamageType::HP_LOSS;
    damage = absorbWithBlock(info, damage);

    const auto passRelics = [&](auto change) {
        walk(relics, [&](AbstractRelic& relic) { damage = change(relic); });
    };
    if (attacker == this)
        passRelics([&](AbstractRelic& relic) { return relic.adjustOutgoingAttack(info, damage); });
    if (attacker)
        walk(attacker->powers, [&](AbstractPower& power) { damage = power.adjustHpLoss(info, damage); });
    passRelics([&](AbstractRelic& relic) { return relic.adjustIncomingAttackLate(info, damage); });
    walk(powers, [&](AbstractPower& power) { damage = power.limitHpLoss(info, damage); });
    if (attacker == this)
        walk(relics, [&](AbstractRelic& relic) { relic.observeAttackDamage(info, damage, *this); });
    if (attacker) {
        walk(attacker->powers,
             [&](AbstractPower& power) { power.whenOwnerAttackLands(info, damage, *this); });
        walk(powers, [&](AbstractPower& power) { damage = power.whenHitBy(info, damage); });
        passRelics([&](AbstractRelic& relic) { return relic.adjustIncomingAttack(info, damage); });
    } else {
        compat::LogManager::obtainLogger().logInfo("NO OWNER, DON'T TRIGGER POWERS");
    }
    passRelics([&](AbstractRelic& relic) { return relic.adjustHpLoss(damage); });

    lastDamageTaken = std::min(damage, currentHp);
    if (damage > 0)
        loseHp(info, damage);
    else if (block > 0 || (hadBlock && !isBlockedExactly))
        show<BlockedWordEffect>(this, hitbox.cX, hitbox.cY,
                                LocalizedStrings::getUIStrings("AbstractPlayer").TEXT[0]);
    else if (!hadBlock)
        show<StrikeEffect>(this, hitbox.cX, hitbox.cY, 0);
}

void AbstractPlayer::loseHp(DamageInfo& info, int damage) {
    walk(powers, [&](AbstractPower& power) { damage = power.adjustHpLossFinal(damage); });
    walk(relics, [&](AbstractRelic& relic) { relic.observeHpLossStep(damage); });
    walk(powers, [&](AbstractPower& power) { power.whenHpLost(info, damage); });
    walk(relics, [&](AbstractRelic& relic) { relic.reactToHpLost(damage); });
    if (info.owner)
        walk(info.owner->powers,
             [&](AbstractPower& power) { power.whenOwnerInflictsDamage(info, damage, *this); });
    if (info.owner != this) animateStagger();

    if (info.type == DamageType::HP_LOSS) GameActionManager::hpLossThisCombat += damage;
    GameActionManager::damageReceivedThisTurn += damage;
    GameActionManager::damageReceivedThisCombat += damage;
    currentHp = std::max(currentHp - damage, 0);
    if (AbstractDungeon::inCombat()) {
        ++damagedThisCombat;
        for (const CardGroup* pile : {&hand, &discardPile, &drawPile})
            walk(pile->cards, [](AbstractCard& card) { card.onOwnerDamaged(); });
    }

    show<StrikeEffect>(this, hitbox.cX, hitbox.cY, damage);
    if (currentHp > 0 && currentHp < maxHp / 4)
        showTopEffect(make<BorderFlashEffect>(Color(1, 0.1f, 0.05f, 0)));
    refreshHealthBarTarget();
    if (!bloodied && currentHp * 2 <= maxHp) {
        bloodied = true;
        walk(relics, [](AbstractRelic& relic) { relic.reactToHealthLow(); });
    }
    if (currentHp == 0 && !isSaved()) die();
}

bool AbstractPlayer::isSaved() {
    if (holdsRelic("Mark of the Bloom")) return false;
    if (const Ref<AbstractPotion> fairy = findPotion("FairyPotion")) {
        fairy->flash();
        fairy->applyPotionEffect(this);
        emptyPotionSlot(fairy.get());
        return true;
    }
    AbstractRelic* const lizardTail = findRelic("Lizard Tail");
    if (!lizardTail || lizardTail->counter != -1) return false;
    lizardTail->fireSpecialTrigger();
    return true;
}

void AbstractPlayer::die() {
    dead = true;
    switchToCorpse();
    if (block > 0) loseAllBlock();
    onDeath();
}

} // namespace quillmarn
