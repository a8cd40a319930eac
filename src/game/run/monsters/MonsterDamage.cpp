// What a hit does to a monster, how monsters leave the fight, and what the run does to them.
#include <algorithm>

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/LimitPowers.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/IntentEffects.h"

namespace quillmarn {

using engine::toInt;

static constexpr size_t BLOCKED = size_t(Intent::UNKNOWN) + 1; // the text behind those of the intents

// ---- hits

void AbstractMonster::takeHit(DamageInfo& info) {
    if (info.output > 0 && holds<IntangiblePlayerPower>()) info.output = 1;
    if (dying || escaping) return;
    AbstractPlayer& climber = *AbstractDungeon::player;
    AbstractCreature* const attacker = info.owner;
    const bool hadBlock = block > 0;

    int damage = absorbWithBlock(info, std::max(0, info.output));
    if (attacker == &climber)
        walk(climber.relics, [&](AbstractRelic& it) { damage = it.adjustOutgoingAttack(info, damage); });
    if (attacker) walk(attacker->powers, [&](AbstractPower& it) { damage = it.adjustHpLoss(info, damage); });
    walk(powers, [&](AbstractPower& it) { damage = it.limitHpLoss(info, damage); });
    if (attacker == &climber)
        walk(climber.relics, [&](AbstractRelic& it) { it.observeAttackDamage(info, damage, *this); });
    walk(powers, [&](AbstractPower& it) { it.whenHpLost(info, damage); });
    if (attacker)
        walk(attacker->powers, [&](AbstractPower& it) { it.whenOwnerAttackLands(info, damage, *this); });
    walk(powers, [&](AbstractPower& it) { damage = it.whenHitBy(info, damage); });

    lastDamageTaken = std::min(damage, currentHp);
    if (damage > 0) {
        if (attacker != this) animateStagger();
        if (damage >= 99) CurrentRun::overkill = true;
        if (currentHp > 0) show<StrikeEffect>(this, hitbox.cX, hitbox.cY, damage);
        currentHp = std::max(0, currentHp - damage);
        refreshHealthBarTarget();
    } else if (currentHp > 0) {
        showNothingLost(info.output > 0 || block > 0, hadBlock);
    }
    if (currentHp == 0) fall();
}

void AbstractMonster::showNothingLost(bool isStopped, bool hadBlock) {
    if (isStopped ? Settings::showBlockedDamage : hadBlock)
        show<BlockedWordEffect>(this, hitbox.cX, hitbox.cY,
                                LocalizedStrings::getUIStrings("AbstractMonster").TEXT[BLOCKED]);
    else if (!isStopped)
        show<StrikeEffect>(this, hitbox.cX, hitbox.cY, 0);
}

void AbstractMonster::fall() {
    perish();
    if (AbstractDungeon::monstersInRoom()->allNearlyDead()) {
        AbstractDungeon::actionManager->pruneCardQueue();
        const float margin = 64 * Settings::scale;
        show<DeckPoofEffect>(margin, margin, true);
        show<DeckPoofEffect>(float(Settings::screenWidth) - margin, margin, false);
        AbstractDungeon::overlayMenu->hideCombatPanels();
    }
    if (block > 0) {
        loseAllBlock();
        showBlockBroken();
    }
}

// ---- death

void AbstractMonster::perishRunningHooks(bool runHooks) {
    if (dying) return;
    dying = true;
    AbstractPlayer& climber = *AbstractDungeon::player;
    if (runHooks) {
        if (currentHp <= 0) walk(powers, [](AbstractPower& it) { it.whenOwnerDies(); });
        walk(climber.relics, [&](AbstractRelic& it) { it.reactToMonsterKilled(*this); });
    }
    if (AbstractDungeon::monstersInRoom()->allNearlyDead()) {
        AbstractDungeon::overlayMenu->endTurnButton->disableButton();
        for (const auto& card : climber.limbo.cards) show<ExhaustCardEffect>(card);
        climber.limbo.emptyGroup();
    }
    currentHp = std::max(0, currentHp);
    deathFadeTimer += Settings::fastMode ? 1 : 1.8f;
    StatsCounters::countEnemyKill();
}

void AbstractMonster::updateDeath() {
    if (!dying || dead) return;
    deathFadeTimer -= engine::Engine::graphics->frameDelta();
    if (deathFadeTimer < 1.8f && !std::exchange(isFading, true)) tint.fadeOut();
    if (deathFadeTimer > 0) return;
    dead = true;
    disposeImages();
    powers.clear();
}

void AbstractMonster::disposeImages() {
    if (staticImage) logRun("Disposed monster img asset");
    if (skeleton) logRun("Disposed Texture: {}", name);
    static_cast<platform::Figure&>(*this) = {};
    staticImage = nullptr;
}

// ---- flight

void AbstractMonster::escape() {
    hideHealthBar();
    escaping = true;
    escapeTimer = 3;
}

void AbstractMonster::updateFlight() {
    if (!escaping || fled) return;
    const float delta = engine::Engine::graphics->frameDelta();
    flipX = true;
    escapeTimer -= delta;
    drawX += delta * 400 * Settings::scale;
    if (animOffsetY == 0) animateHop(); // a monster flees in hops
    fled = escapeTimer <= 0;
}

// ---- what it deals

bool AbstractMonster::attackedFromBehind() const {
    const AbstractPlayer& climber = *AbstractDungeon::player;
    if (!climber.holds<SurroundedPower>()) return false;
    return climber.flipX ? climber.drawX < drawX : climber.drawX > drawX;
}

void AbstractMonster::modifyDamage(DamageInfo& info) {
    info.applyModifiers(*this, *AbstractDungeon::player);
    if (attackedFromBehind()) info.output = toInt(float(info.output) * 1.5f);
}

void AbstractMonster::refreshDamage() {
    if (attackedFromBehind() && !holds<BackAttackPower>())
        queueFirst<ApplyPowerAction>(this, nullptr, make<BackAttackPower>(this));
    computeDamage();
}

void AbstractMonster::removeBackAttack() {
    if (holds<BackAttackPower>())
        queueFirst<RemoveSpecificPowerAction>(this, nullptr, BackAttackPower::row.id);
}

// ---- the run

void AbstractMonster::applyRunModsAtSpawn() {
    if (ModHelper::isModActive("Lethality"))
        queueLast<ApplyPowerAction>(this, this, make<StrengthPower>(this, 3));
    walk(AbstractDungeon::player->blights, [&](AbstractBlight& it) { it.reactToEnemyCreated(*this); });
    if (ModHelper::isModActive("Time Dilation") && id != "GiantHead")
        queueLast<ApplyPowerAction>(this, this, make<SlowPower>(this, 0));
}

} // namespace quillmarn
