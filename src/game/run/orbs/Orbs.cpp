#include "game/run/orbs/Orbs.h"

#include "engine/math/MathUtils.h"
#include "game/base/core/Settings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/OrbActions.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/vfx/combat/OrbEffects.h"

namespace quillmarn {

namespace {

constexpr OrbRow EMPTY{.id = "Empty", .passive = 0, .evoke = 0, .spin = 10};
constexpr OrbRow DARK{.id = "Dark",
                      .passive = 6,
                      .evoke = 6,
                      .spin = 120,
                      .channelSound = "ORB_DARK_CHANNEL",
                      .evokeSound = "ORB_DARK_EVOKE",
                      .sparkle = sparkleDark,
                      .sparkleMin = 0.25f,
                      .sparkleMax = 0.25f,
                      .burst = burstDark,
                      .flare = Color::VIOLET,
                      .innerFlare = Color::BLACK,
                      .firstSparkle = 0.5f};
constexpr OrbRow FROST{.id = "Frost",
                       .passive = 2,
                       .evoke = 5,
                       .channelSound = "ORB_FROST_CHANNEL",
                       .evokeSound = "ORB_FROST_EVOKE",
                       .sparkle = sparkleFrost,
                       .sparkleMin = 0.15f,
                       .sparkleMax = 0.8f,
                       .burst = burstFrost,
                       .flare = Settings::BLUE_TEXT_COLOR,
                       .innerFlare = Color::LIGHT_GRAY};
constexpr OrbRow LIGHTNING{.id = "Lightning",
                           .passive = 3,
                           .evoke = 8,
                           .spin = 180,
                           .channelSound = "ORB_LIGHTNING_CHANNEL",
                           .evokeSound = "ORB_LIGHTNING_EVOKE",
                           .sparkle = sparkleLightning,
                           .sparkleMin = 0.15f,
                           .sparkleMax = 0.8f,
                           .burst = burstLightning,
                           .flare = Palette::POISON,
                           .innerFlare = Color::WHITE};
constexpr OrbRow PLASMA{.id = "Plasma",
                        .passive = 1,
                        .evoke = 2,
                        .spin = 45,
                        .channelSound = "ORB_PLASMA_CHANNEL",
                        .evokeSound = "ORB_PLASMA_EVOKE",
                        .sparkle = sparklePlasma,
                        .sparkleMin = 0.1f,
                        .sparkleMax = 0.4f,
                        .burst = burstPlasma,
                        .flare = Color::CORAL,
                        .innerFlare = Palette::WATER};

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

// Focus changes what it gathers each turn, not what it has gathered.
void Dark::recomputeWithFocus() { passiveAmount = focused(row.passive); }

void Dark::reactToTurnEnd() {
    flare(shareOf(0.6f));
    evokeAmount += passiveAmount;
    refreshDescription();
}

void Dark::reactToEvoke() { queueFirst<DarkOrbEvokeAction>(hitFor(evokeAmount), AttackEffect::FIRE); }

// ---- Frost

Frost::Frost()
    : AbstractOrb(FROST), flipsSides(engine::MathUtils::randomBool()),
      flipsMiddle(engine::MathUtils::randomBool()) {}

void Frost::reactToTurnEnd() {
    flare(shareOf(0.6f));
    queueLast<GainBlockAction>(AbstractDungeon::player, AbstractDungeon::player, passiveAmount, true);
}

void Frost::reactToEvoke() {
    queueFirst<GainBlockAction>(AbstractDungeon::player, AbstractDungeon::player, evokeAmount);
}

// ---- Lightning

Lightning::Lightning() : AbstractOrb(LIGHTNING) {}

void Lightning::reactToTurnEnd() {
    if (!AbstractDungeon::player->holds<ElectroPower>())
        return queueLast<LightningOrbPassiveAction>(hitFor(passiveAmount), this);
    flare(shareOf(0.2f));
    queueLast<LightningOrbEvokeAction>(hitFor(passiveAmount), true);
}

void Lightning::reactToEvoke() {
    queueFirst<LightningOrbEvokeAction>(hitFor(evokeAmount), AbstractDungeon::player->holds<ElectroPower>());
}

// ---- Plasma

Plasma::Plasma() : AbstractOrb(PLASMA) {}

void Plasma::reactToTurnStart() {
    flare(0.1f);
    queueLast<GainEnergyAction>(passiveAmount);
}

void Plasma::reactToEvoke() { queueFirst<GainEnergyAction>(evokeAmount); }

} // namespace quillmarn
