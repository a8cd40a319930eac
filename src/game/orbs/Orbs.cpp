/*
 * Gives each kind of orb its base numbers and its effects. The hooks change nothing in the fight
 * directly but queue actions: passive effects go to the end of the queue and evoke effects to the
 * front, so an evoke comes before what is already waiting. Dark is the exception, as its passive
 * effect only adds to its own evokeAmount.
 */
#include "game/orbs/Orbs.h"

#include <array>

#include "engine/math/MathUtils.h"
#include "game/actions/GameActionManager.h"
#include "game/actions/OrbActions.h"
#include "game/actions/common/DamageActions.h"
#include "game/actions/common/GainActions.h"
#include "game/characters/AbstractPlayer.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/localization/joinTexts.h"
#include "game/powers/AbstractPower.h"

namespace quillmarn {

namespace {

constexpr OrbRow EMPTY{.id = "Empty", .passive = 0, .evoke = 0, .spin = 10};
constexpr OrbRow DARK{.id = "Dark",
                      .passive = 6,
                      .evoke = 6,
                      .spin = 120,
                      .channelSound = "ORB_DARK_CHANNEL",
                      .evokeSound = "ORB_DARK_EVOKE"};
// Sets no spin, unlike the others, and so keeps the default of OrbRow.
constexpr OrbRow FROST{.id = "Frost",
                       .passive = 2,
                       .evoke = 5,
                       .channelSound = "ORB_FROST_CHANNEL",
                       .evokeSound = "ORB_FROST_EVOKE"};
constexpr OrbRow LIGHTNING{.id = "Lightning",
                           .passive = 3,
                           .evoke = 8,
                           .spin = 180,
                           .channelSound = "ORB_LIGHTNING_CHANNEL",
                           .evokeSound = "ORB_LIGHTNING_EVOKE"};
constexpr OrbRow PLASMA{.id = "Plasma",
                        .passive = 1,
                        .evoke = 2,
                        .spin = 45,
                        .channelSound = "ORB_PLASMA_CHANNEL",
                        .evokeSound = "ORB_PLASMA_EVOKE"};

// Makes a new DamageInfo for every hit, with the amount as it is at the time of queuing. The
// player counts as the source.
Ref<DamageInfo> hitFor(int amount) {
    return make<DamageInfo>(AbstractDungeon::player, amount, DamageType::THORNS);
}

} // namespace

// ---- free places

EmptyOrbSlot::EmptyOrbSlot()
    : EmptyOrbSlot(AbstractDungeon::player->hitbox.cX, AbstractDungeon::player->hitbox.cY) {}

EmptyOrbSlot::EmptyOrbSlot(float x, float y) : AbstractOrb(EMPTY) {
    currentX = x;
    currentY = y;
}

// ---- Dark

Dark::Dark() : AbstractOrb(DARK) {}

// What it has gathered is its own.
void Dark::recomputeWithFocus() { passiveAmount = focused(row.passive); }

void Dark::reactToTurnEnd() {
    // Gathers for as long as the orb stays: from 6, with a passive amount of 6, three turns make
    // 24. recomputeWithFocus leaves evokeAmount alone, so that a change of Focus does not wipe out
    // the sum.
    evokeAmount += passiveAmount;
    // The text has to follow the new amount.
    refreshDescription();
}

void Dark::reactToEvoke() { queueFirst<DarkOrbEvokeAction>(hitFor(evokeAmount), AttackEffect::FIRE); }

// ---- Frost

Frost::Frost()
    : AbstractOrb(FROST), flipsSides(engine::MathUtils::randomBool()),
      flipsMiddle(engine::MathUtils::randomBool()) {}

void Frost::reactToTurnEnd() {
    queueLast<GainBlockAction>(AbstractDungeon::player, AbstractDungeon::player, passiveAmount, true);
}

void Frost::reactToEvoke() {
    queueFirst<GainBlockAction>(AbstractDungeon::player, AbstractDungeon::player, evokeAmount);
}

// ---- Lightning

Lightning::Lightning() : AbstractOrb(LIGHTNING) {}

void Lightning::reactToTurnEnd() {
    // Electro is looked up when the strike is queued, not when it lands.
    queueLast<LightningOrbEvokeAction>(hitFor(passiveAmount), AbstractDungeon::player->holdsPower("Electro"));
}

void Lightning::reactToEvoke() {
    queueFirst<LightningOrbEvokeAction>(hitFor(evokeAmount), AbstractDungeon::player->holdsPower("Electro"));
}

// ---- Plasma

Plasma::Plasma() : AbstractOrb(PLASMA) {}

std::string Plasma::composeDescription() const {
    // Only the evoke amount goes into the text; the passive one is not passed on.
    return joinTexts(strings.DESCRIPTION, std::array{evokeAmount});
}

// Pays at the start of the turn, where the other orbs here act at its end.
void Plasma::reactToTurnStart() { queueLast<GainEnergyAction>(passiveAmount); }

void Plasma::reactToEvoke() { queueFirst<GainEnergyAction>(evokeAmount); }

} // namespace quillmarn
