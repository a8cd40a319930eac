// The figure of a creature, and how the whole of it moves: lunges, shakes, leaps.
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/drawSkeletons.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/rooms/AbstractRoom.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/Skeleton.h"

#include <algorithm>
#include <cmath>

namespace quillmarn {

using engine::Engine;
using engine::Interpolation;
using engine::MathUtils;

// ---- figure

void AbstractCreature::loadSkeleton(const std::string& atlasPath, const std::string& skeletonPath,
                                    float shrink) {
    if (!Engine::gl || !Engine::files->internalFile(skeletonPath).exists()) return;
    if (!isPlayer && AbstractDungeon::hasActiveDungeon()) {
        const AbstractRoom* room = AbstractDungeon::roomOfCurrentNode();
        if (room && room->countsAsElite && AbstractDungeon::player->holdsRelic("PreservedInsect"))
            shrink += 0.3f;
        if (ModHelper::isModActive("MonsterHunter")) shrink -= 0.3f;
    }
    load(atlasPath, skeletonPath, Settings::renderScale / shrink);
}

void AbstractCreature::loopAnimation(std::string_view animation, float timeScale) {
    if (!animState) return;
    platform::TrackEntry& entry = animState->setAnimation(0, animation, true);
    entry.time = entry.endTime * MathUtils::randomUnit(); // so that no two move in step
    entry.timeScale = loopSpeed = timeScale;
}

void AbstractCreature::playAnimation(std::string_view animation, std::string_view thenLoop, float timeScale,
                                     float from) {
    if (!animState) return;
    platform::TrackEntry& entry = animState->setAnimation(0, animation, false);
    entry.timeScale = timeScale;
    entry.time = from;
    animState->addAnimation(0, thenLoop, true).timeScale = loopSpeed;
}

void AbstractCreature::drawSkeleton(SpriteBatch& batch) {
    if (!skeleton) return;
    poseSkeleton();
    drawSkeletons(batch, {skeleton.get()});
}

bool AbstractCreature::isSeenAt(float x, float y) const {
    return skeleton && skeleton->isSeenAt(x - drawX - animOffsetX, y - drawY - animOffsetY);
}

void AbstractCreature::poseSkeleton() {
    skeleton->setFlip(flipX, flipY);
    bendSkeleton();
    animate(Engine::graphics->frameDelta());
    skeleton->setPosition(drawX + animOffsetX, drawY + animOffsetY);
    skeleton->setColor(tint.color);
}

void AbstractCreature::Spring::pull(float target) {
    constexpr float STIFFNESS = 330, DRAG = 12; // swings nearly three times a second, and soon comes to rest
    const float delta = std::min(Engine::graphics->frameDelta(), 0.05f);
    speed += ((target - at) * STIFFNESS - speed * DRAG) * delta;
    at += speed * delta;
}

void AbstractCreature::bendSkeleton() {
    const float forward = isPlayer ? 1 : -1, offset = animOffsetX / Settings::scale;
    if (dying) { // slumps while it fades
        lean.pull(-0.16f * forward);
        stretch.pull(-0.2f);
    } else {
        lean.pull(movement == Movement::ATTACK    ? offset * 0.0016f
                  : movement == Movement::STAGGER ? offset * 0.008f
                                                  : 0);
        stretch.pull(movement == Movement::LEAP ? std::abs(leapSpeed / Settings::scale) * 0.0003f : 0);
    }
    skeleton->setBend(lean.at, stretch.at);
}

void AbstractCreature::repositionHitboxes() {
    hitbox.moveCenter(drawX + hitboxOffsetX + animOffsetX, drawY + hitboxOffsetY + hitboxHeight / 2);
}

// ---- movements

void AbstractCreature::startMovement(Movement kind, float duration) {
    movement = kind;
    movementTimer = duration;
    animOffsetX = 0;
    if (kind != Movement::ATTACK) return;
    animOffsetY = 0;
    if (isPlayer) playAnimation("Attack", "Idle", 1, 1 - duration); // a fast attack begins with the blow
}

void AbstractCreature::animateStagger() {
    if (animOffsetY == 0) startMovement(Movement::STAGGER, 0.3f);
}

void AbstractCreature::shake(float duration, float distance) {
    if (animOffsetY != 0) return; // in the air
    startMovement(Movement::SHAKE, duration);
    shakeDistance = distance * Settings::scale;
}

void AbstractCreature::leap(float speed) {
    startMovement(Movement::LEAP, 0);
    animOffsetY = 0;
    leapSpeed = speed * Settings::scale;
}

void AbstractCreature::stepAnimation() {
    const float delta = Engine::graphics->frameDelta(),
                forward = isPlayer ? Settings::scale : -Settings::scale;
    movementTimer -= delta;
    bool isOver = movementTimer < 0;
    switch (movement) {
    case Movement::NONE: break;
    case Movement::ATTACK: // a slow attack takes its time on the way out
        animOffsetX = movementTimer > 0.5f
                          ? Interpolation::exp10In.easeBetween(0, 90 * forward, (1 - movementTimer) * 2)
                          : Interpolation::fade.easeBetween(0, 90 * forward, movementTimer * 2);
        break;
    case Movement::STAGGER:
        animOffsetX = Interpolation::pow2.easeBetween(-20 * forward, 0, 1 - movementTimer / 0.3f);
        break;
    case Movement::SHAKE:
        animOffsetX += (shakeRight ? 150 : -150) * Settings::scale * delta;
        if (shakeRight ? animOffsetX > shakeDistance : animOffsetX < -shakeDistance) shakeRight = !shakeRight;
        break;
    case Movement::LEAP:
        leapSpeed -= 17 * 60 * Settings::scale * delta;
        animOffsetY += leapSpeed * delta;
        isOver = animOffsetY < 0;
        break;
    }
    if (isOver && movement != Movement::NONE) {
        movement = Movement::NONE;
        animOffsetX = animOffsetY = 0;
    }
    repositionHitboxes();
}

} // namespace quillmarn
