#include "game/content/vfx/AuraEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

static ParticleRow auraStreak(const Color& color, float x, float y) {
    const auto near = [](float share) { return std::clamp(share + around(0.1f), 0.f, 1.f); };
    return {.image = Images::COMBAT_VERTICAL_AURA,
            .life = 1,
            .delay = between(0, 0.2f),
            .x = x + scaled(around(200)),
            .y = y + scaled(around(200)),
            .speedY = scaled(around(300)),
            .size = between(0.6f, 1.7f),
            .color = {near(color.r), near(color.g), near(color.b), 0.5f},
            .fadeIn = {0.2f},
            .fadeOut = {0.8f},
            .behind = true};
}

VerticalAuraEffect::VerticalAuraEffect(const Color& color, float x, float y)
    : Emitter({}, [=](int) {
          for (int i = 0; i < 20; ++i) queueParticle(auraStreak(color, x, y));
      }) {}

MiracleEffect::MiracleEffect() : MiracleEffect(Settings::GOLD_COLOR, {1, 0.6f, 0.2f, 1}, "HEAL_3") {}

MiracleEffect::MiracleEffect(const Color& inner, const Color& outer, const char* sound)
    : Particle({.image = Images::BLUR_RING,
                .life = 0.7f,
                .x = AbstractDungeon::player->hitbox.cX,
                .y = AbstractDungeon::player->hitbox.cY,
                .color = withAlpha(inner, 1),
                .alpha = [](float left) { return smoothly(left > 0.5f ? 1.35f - 0.7f * left : 2 * left); },
                .swell = [](float left) { return Interpolation::pow5In.easeBetween(2.4f, 0.3f, left); },
                .glows = true}),
      outer(outer), sound(sound) {}

void MiracleEffect::begin() { Services::sound->playWithPitchOffset(sound, 0.5f); }

void MiracleEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, 0.9f, 0.9f);
    batch.setTint(withAlpha(outer, color.a));
    stamp(batch, now.image, 1.1f, 1.1f);
}

} // namespace quillmarn
