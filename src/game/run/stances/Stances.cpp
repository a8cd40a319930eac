#include "game/run/stances/Stances.h"

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/vfx/combat/StanceEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

constexpr StanceRow CALM{.id = "Calm",
                         .enterSound = "STANCE_ENTER_CALM",
                         .loopSound = "STANCE_LOOP_CALM",
                         .flash = Color::SKY,
                         .particle = showCalmParticle,
                         .particleInterval = 0.04f,
                         .aura = showCalmAura,
                         .auraMin = 0.45f,
                         .auraMax = 0.55f};
constexpr StanceRow WRATH{.id = "Wrath",
                          .enterSound = "STANCE_ENTER_WRATH",
                          .loopSound = "STANCE_LOOP_WRATH",
                          .flash = Color::SCARLET,
                          .particle = showWrathParticle,
                          .particleInterval = 0.05f,
                          .aura = showWrathAura,
                          .auraMin = 0.3f,
                          .auraMax = 0.4f};
constexpr StanceRow DIVINITY{.id = "Divinity",
                             .enterSound = "STANCE_ENTER_DIVINITY",
                             .loopSound = "STANCE_LOOP_DIVINITY",
                             .flash = Color::GOLD,
                             .particle = showDivinityParticle,
                             .particleInterval = 0.2f,
                             .aura = showDivinityAura,
                             .auraMin = 0.45f,
                             .auraMax = 0.55f};

float multiplied(float damage, DamageType type, float factor) {
    return type == DamageType::NORMAL ? damage * factor : damage;
}

} // namespace

// ---- what they share

void ActiveStance::reactToEntered() {
    stopLoopSound();
    Services::sound->play(row.enterSound);
    loopId = Services::sound->loopSound(row.loopSound);
    queueEffect(make<BorderFlashEffect>(row.flash, true));
    queueEffect(make<StanceChangeParticleGenerator>(row.id));
}

void ActiveStance::stopLoopSound() {
    const int64_t id = std::exchange(loopId, 0);
    if (id != 0 && Services::sound) Services::sound->stopInstance(row.loopSound, id);
}

void ActiveStance::updateStance() {
    const float time = engine::Engine::graphics->frameDelta();
    if (!Settings::disableParticles && (particleTimer -= time) < 0) {
        particleTimer = row.particleInterval;
        row.particle();
    }
    if ((auraTimer -= time) < 0) {
        auraTimer = engine::MathUtils::randomFloatBetween(row.auraMin, row.auraMax);
        row.aura();
    }
}

// ---- Calm

CalmStance::CalmStance() : ActiveStance(CALM) {}

void CalmStance::reactToLeft() {
    queueLast<GainEnergyAction>(2);
    stopLoopSound();
}

// ---- Wrath

WrathStance::WrathStance() : ActiveStance(WRATH) {}

float WrathStance::adjustOutgoingDamage(float damage, DamageType type) { return multiplied(damage, type, 2); }
float WrathStance::adjustIncomingDamage(float damage, DamageType type) { return multiplied(damage, type, 2); }

// ---- Divinity

DivinityStance::DivinityStance() : ActiveStance(DIVINITY) {}

void DivinityStance::reactToTurnStart() { queueLast<ChangeStanceAction>("Neutral"); }

void DivinityStance::reactToEntered() {
    ActiveStance::reactToEntered();
    queueLast<GainEnergyAction>(3);
}

float DivinityStance::adjustOutgoingDamage(float damage, DamageType type) {
    return multiplied(damage, type, 3);
}

} // namespace quillmarn
