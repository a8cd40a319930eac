#include "game/content/vfx/Outburst.h"

#include "game/base/drawing/screenTools.h"

namespace quillmarn {

Outburst::Outburst(const ParticleRow& row, float startSpeed, float endSpeed)
    : Particle(row), heading(between(0, 360)), startSpeed(scaled(startSpeed)), endSpeed(scaled(endSpeed)) {
    rotation += heading;
}

ParticleRow Outburst::stroke(const ParticleImage& image, float x, float y, const Color& color) {
    return {.image = image,
            .life = 2,
            .x = x,
            .y = y,
            .rotation = anyOf({90.f, 270.f}),
            .wobble = 5,
            .growth = 1,
            .flicker = 0.08f,
            .color = withAlpha(color, 0.7f),
            .fadeIn = {0.5f},
            .fadeOut = {0.5f},
            .glows = true,
            .behind = MathUtils::randomBool()};
}

Color Outburst::warmer(Color color) {
    color.g = std::max(color.g - between(0, 0.1f), 0.f);
    color.b = std::max(color.b - between(0, 0.2f), 0.f);
    return color;
}

void Outburst::move(float delta) {
    const float step = Interpolation::fade.easeBetween(startSpeed, endSpeed, 1 - left()) * delta;
    now.x += MathUtils::cosDegLookup(heading) * step;
    now.y += MathUtils::sinDegLookup(heading) * step;
}

} // namespace quillmarn
