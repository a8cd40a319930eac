#include "game/run/orbs/AbstractOrb.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/vfx/combat/OrbEffects.h"

namespace quillmarn {

using engine::Interpolation;
using engine::MathUtils;

AbstractOrb::AbstractOrb(const OrbRow& row)
    : row(row), id(row.id), name(LocalizedStrings::getOrbStrings(row.id).NAME), evokeAmount(row.evoke),
      passiveAmount(row.passive), hitbox(96 * Settings::scale, 96 * Settings::scale, Hitbox::Guard::NONE),
      strings(LocalizedStrings::getOrbStrings(row.id)), color(Settings::CREAM_COLOR),
      bob(3 * Settings::scale, 3), angle(row.spin > 0 ? MathUtils::randomFloatBelow(360) : 0) {}

// ---- amounts and text

int AbstractOrb::focused(int base) {
    const AbstractPlayer* player = AbstractDungeon::player;
    return player && player->holds<FocusPower>() ? std::max(base + player->amountOf<FocusPower>(), 0) : base;
}

void AbstractOrb::recomputeWithFocus() {
    passiveAmount = focused(row.passive);
    evokeAmount = focused(row.evoke);
}

void AbstractOrb::refreshDescription() {
    recomputeWithFocus();
    const AbstractPlayer* const player = AbstractDungeon::player;
    const bool hitsAll = strings.DESCRIPTION.size() > 1 && player && player->holds<ElectroPower>();
    description = fillIn(strings.DESCRIPTION[hitsAll], {{"passive", passiveAmount}, {"evoke", evokeAmount}});
}

int AbstractOrb::scaleDamageForLockOn(const AbstractCreature& target, int damage) {
    return target.holds<LockOnPower>() ? damage * 3 / 2 : damage;
}

Ref<AbstractOrb> AbstractOrb::createRandomOrb(bool useRunStream) {
    switch (useRunStream ? AbstractDungeon::cardRandomRng->random(3) : MathUtils::randomIntUpTo(3)) {
    case 0: return make<Dark>();
    case 1: return make<Frost>();
    case 2: return make<Lightning>();
    default: return make<Plasma>();
    }
}

// ---- what one hears and sees

void AbstractOrb::playChannelSound() const {
    if (row.channelSound) Services::sound->playWithPitchVariation(row.channelSound, 0.1f);
}

void AbstractOrb::playEvokeEffect() const {
    if (row.evokeSound) Services::sound->playWithPitchVariation(row.evokeSound, 0.1f);
    if (row.burst) row.burst(currentX, currentY);
}

Ref<AbstractGameEffect> AbstractOrb::flareEffect() {
    return make<OrbFlareEffect>(this, row.flare, row.innerFlare);
}

void AbstractOrb::flare(float seconds) { queueLast<VFXAction>(flareEffect(), seconds); }

float AbstractOrb::shareOf(float seconds) {
    return Settings::fastMode ? 0
                              : seconds / float(std::max<size_t>(AbstractDungeon::player->orbs.size(), 1));
}

// ---- the ring

// The places form an arc above the player's head. The first one is on the right.
void AbstractOrb::moveToSlot(int slot, int slots) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    const float spread = 100 + 12 * float(slots), radius = (160 + 10 * float(slots)) * Settings::renderScale;
    const float place = slots > 1 ? float(slot) / float(slots - 1) : 0;
    const float degrees = spread * place + 90 - spread / 2;
    // A small ring is stretched upwards, clear of the climber's hair.
    const float aboveHead = 245 * Settings::renderScale;
    targetX = player.drawX;
    targetY = player.drawY + player.hitbox.height / 2;
    if (slots > 1) {
        targetX += radius * MathUtils::cosDegLookup(degrees);
        targetY += std::max(radius, aboveHead) * MathUtils::sinDegLookup(degrees);
    } else {
        targetY += aboveHead;
    }
    hitbox.moveCenter(targetX, targetY);
}

void AbstractOrb::update() {
    hitbox.update();
    if (hitbox.hovered)
        TipHelper::renderGenericTip(targetX + 96 * Settings::scale, targetY + 64 * Settings::scale, name,
                                    description);
    fontScale = MathHelper::easeHoverScale(fontScale, 0.7f);
}

void AbstractOrb::updateAnimation() {
    const AbstractPlayer& player = *AbstractDungeon::player;
    const float time = engine::Engine::graphics->frameDelta();
    bob.update();
    angle += row.spin * time;
    currentX = MathHelper::easeOrb(currentX, targetX + player.animOffsetX);
    currentY = MathHelper::easeOrb(currentY, targetY + player.animOffsetY);
    sparkleTimer -= time;
    if (row.sparkle && sparkleTimer < 0) {
        row.sparkle(currentX, currentY);
        sparkleTimer = MathUtils::randomFloatBetween(row.sparkleMin, row.sparkleMax);
    }
    channelTimer = std::max(channelTimer - time, 0.f);
    color.a = Interpolation::pow2In.easeBetween(1, 0.01f, channelTimer * 2);
    scale = Interpolation::swingIn.easeBetween(Settings::scale, 0.01f, channelTimer * 2);
}

} // namespace quillmarn
