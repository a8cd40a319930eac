#include "game/content/vfx/FireEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/vfx/anyPicture.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

namespace {

ParticleRow flameParticle(float x, float y) {
    const float life = between(0.6f, 1.5f), root = between(3, 30), green = between(0.5f, 1);
    return {.image = anyTallFlame(),
            .life = life,
            .delay = between(0, 0.15f),
            .x = x + scaled(around(13) * around(13)),
            .y = y - scaled(between(0, 180)),
            .speedX = scaled(around(25)),
            .speedY = scaled(root * root / life),
            .gravity = scaled(around(100)),
            .dragX = -1, // cancels `drag` sideways: only the rise slows down
            .drag = 1,
            .rotation = around(10),
            .size = between(0.2f, 1.5f),
            .growth = around(0.5f),
            .stretchX = eitherWay(),
            .color = {1, green * 0.6f, (1 - green) * 0.4f, 0.35f},
            .alpha = comesAndGoes,
            .glows = true,
            .behind = MathUtils::randomBool()};
}

} // namespace

InflameEffect::InflameEffect(const AbstractCreature& creature)
    : Emitter({}, [x = creature.hitbox.cX, y = creature.hitbox.cY](int) {
          Services::sound->play("ATTACK_FIRE");
          for (int i = 0; i < 75; ++i) queueParticle(flameParticle(x, y));
          for (int i = 0; i < 20; ++i) queueEffect(make<ExhaustEmberEffect>(x, y));
      }) {}

ParticleRow torchParticleXL(float x, float y, float size) {
    const float root = between(1, 10);
    return {.image = anyOf({Images::ENV_FIRE_1, Images::ENV_FIRE_2, Images::ENV_FIRE_3}),
            .life = between(0.5f, 1),
            .x = x + scaled(around(3)),
            .y = y,
            .speedY = scaled(2 * root * root),
            .rotation = around(20),
            .size = between(1, 3) * size,
            .color = {between(0.6f, 1), between(0.2f, 0.45f), between(0, 0.1f), 0.45f},
            .alpha = [](float left) { return Interpolation::fade.ease(left); },
            .glows = true};
}

FlameBarrierEffect::FlameBarrierEffect(float x, float y)
    : Fountain({.lasts = 0.5f,
                .every = 0.016f,
                .begin =
                    [] {
                        Services::sound->playWithPitchVariation("ATTACK_FLAME_BARRIER", 0.05f);
                        queueEffect(make<BorderFlashEffect>(Color(0.4f, 0.3f, 0.05f, 1)));
                        queueEffect(make<BorderLongFlashEffect>(Color(1, 0.4f, 0.1f, 0.5f)));
                    },
                .emit =
                    [=](float left) {
                        const float angle = Interpolation::fade.easeBetween(209, -30, left);
                        const float fireX = x + scaled(200) * MathUtils::cosDegLookup(angle);
                        const float fireY = y + scaled(250) * MathUtils::sinDegLookup(angle);
                        for (int i = 0; i < 3; ++i)
                            queueParticle(
                                torchParticleXL(fireX + scaled(around(30)), fireY + scaled(around(10))));
                        queueEffect(make<ExhaustEmberEffect>(fireX, fireY));
                    }}) {}

} // namespace quillmarn
