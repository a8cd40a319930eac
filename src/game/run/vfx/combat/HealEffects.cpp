#include <cmath>

#include <fmt/format.h>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/ImpactEffects.h"

namespace quillmarn {

namespace {

struct HealNumberEffect final : ThrownNumber {
    HealNumberEffect(float x, float y, int amount) : ThrownNumber(x, y, amount, Settings::GREEN_TEXT_COLOR) {}
    void update() override {
        ThrownNumber::update();
        scale = 1 + duration / startDuration;
    }
};

// A stroke of light that rises and flickers.
struct HealVerticalLineEffect final : Particle {
    HealVerticalLineEffect(float x, float y)
        : Particle({.image = Images::COMBAT_STRIKE_LINE_2,
                    .life = between(0.6f, 1.3f),
                    .delay = between(0, 0.5f),
                    .x = x,
                    .y = y,
                    .speedY = scaled(std::pow(between(5, 20), 2.f)),
                    .rotation = 90,
                    .wobble = 2,
                    .color = MathUtils::randomBool() ? Settings::GREEN_TEXT_COLOR : Color(1, 1, 0.5f, 1),
                    .alpha = [](float left) { return risesAndFades(left) + between(0, 0.2f); },
                    .swell = fades,
                    .glows = true,
                    .behind = MathUtils::randomChance(0.3f)}) {}

    void draw(SpriteBatch& batch) override {
        stamp(batch, Images::COMBAT_STRIKE_LINE_2, between(0.7f, 2), 0.8f);
        batch.setTint({0.3f, 0.7f, 0.3f, color.a});
        for (int i = 0; i < 2; ++i) stamp(batch, Images::COMBAT_STRIKE_LINE_3, 1.5f, between(1.2f, 2.4f));
    }
};

} // namespace

HealEffect::HealEffect(float x, float y, int amount) {
    Services::sound->play(fmt::format("HEAL_{}", MathUtils::randomIntBetween(1, 3)));
    queueEffect(make<HealNumberEffect>(x, y, amount));
    for (int i = 0; i < 18; ++i)
        queueEffect(
            make<HealVerticalLineEffect>(x + scaled(around(180)), y + scaled(around(120)) - scaled(50)));
}

} // namespace quillmarn
