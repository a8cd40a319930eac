#include "game/stances/Stances.h"

#include "engine/Engine.h"
#include "engine/math/MathUtils.h"
#include "game/actions/GameActionManager.h"
#include "game/actions/StanceActions.h"
#include "game/actions/common/GainActions.h"
#include "game/audio/SoundMaster.h"
#include "game/core/QuillmarnGame.h"
#include "game/core/Settings.h"
#include "game/vfx/BorderFlashEffect.h"

namespace quillmarn {

namespace {

StanceRow calm{.id = "Calm",
               .enterSound = "STANCE_ENTER_CALM",
               .loopSound = "STANCE_LOOP_CALM",
               .flash = Color::SKY,
               .particleInterval = 0.04f,
               .auraMin = 0.45f,
               .auraMax = 0.55f};
StanceRow wrath{.id = "Wrath",
                .enterSound = "STANCE_ENTER_WRATH",
                .loopSound = "STANCE_LOOP_WRATH",
                .flash = Color::SCARLET,
                .particleInterval = 0.05f,
                .auraMin = 0.3f,
                .auraMax = 0.4f,
                .burst = true};
StanceRow divinity{.id = "Divinity",
                   .enterSound = "STANCE_ENTER_DIVINITY",
                   .loopSound = "STANCE_LOOP_DIVINITY",
                   .flash = Color::PINK,
                   .particleInterval = 0.2f,
                   .auraMin = 0.45f,
                   .auraMax = 0.55f,
                   .burst = true};

float multiplied(float damage, DamageType type, float factor) {
    return type == DamageType::NORMAL ? damage * factor : damage;
}

} // namespace

// ---- what they share

void ActiveStance::reactToEntered() {
    stopLoopSound();
    QuillmarnGame::sound->play(row.enterSound);
    row.loopId = QuillmarnGame::sound->loopSound(row.loopSound);
    queueEffect(make<BorderFlashEffect>(row.flash, true));
}

void ActiveStance::stopLoopSound() {
    if (const int64_t id = std::exchange(row.loopId, 0))
        QuillmarnGame::sound->stopInstance(row.loopSound, id);
}

void ActiveStance::updateStance() {}

// ---- Calm

CalmStance::CalmStance() : ActiveStance(calm) {}

void CalmStance::reactToLeft() {
    queueLast<GainEnergyAction>(2);
    stopLoopSound();
}

// ---- Wrath

WrathStance::WrathStance() : ActiveStance(wrath) {}

float WrathStance::adjustOutgoingDamage(float damage, DamageType type) { return multiplied(damage, type, 2); }
float WrathStance::adjustIncomingDamage(float damage, DamageType type) { return multiplied(damage, type, 2); }

// ---- Divinity

DivinityStance::DivinityStance() : ActiveStance(divinity) {}

void DivinityStance::reactToTurnStart() { queueLast<ChangeStanceAction>("Neutral"); }

void DivinityStance::reactToEntered() {
    ActiveStance::reactToEntered();
    queueLast<GainEnergyAction>(3);
}

float DivinityStance::adjustOutgoingDamage(float damage, DamageType type) {
    return multiplied(damage, type, 3);
}

} // namespace quillmarn
