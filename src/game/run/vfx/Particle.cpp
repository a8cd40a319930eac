#include "game/run/vfx/Particle.h"

#include <cmath>
#include <utility>

#include "engine/math/Vector2.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

Particle::Particle(const ParticleRow& row) : now(row), firstX(row.x), firstY(row.y) {
    duration = startDuration = row.life;
    drawBehind = row.behind;
    rotation = row.rotation;
    color = row.color;
    showItsAge();
    if (row.pointsAhead) rotation = engine::Vector2{row.speedX, row.speedY}.angle();
}

float Particle::left() const { return startDuration > 0 ? std::max(duration / startDuration, 0.f) : 0; }

void Particle::update() {
    const float delta = frameTime();
    if (now.delay > 0) {
        now.delay -= delta;
        return;
    }
    if (!std::exchange(hasBegun, true)) begin();
    move(delta);
    duration -= delta;
    done = duration <= 0;
    now.size += now.growth * delta;
    showItsAge();
    if (done) finish();
}

void Particle::showItsAge() {
    const auto ramps = [this](const Ramp& in, const Ramp& out) {
        return std::min(in.at(lived()), out.at(std::max(duration, 0.f)));
    };
    scale = scaled(now.size * now.swell(left()) * ramps(now.swellIn, now.swellOut));
    color.a = now.color.a * now.alpha(left()) * ramps(now.fadeIn, now.fadeOut);
    if (!now.way) return;
    const float toGo = now.way(left());
    now.x = std::lerp(now.toX, firstX, toGo);
    now.y = std::lerp(now.toY, firstY, toGo);
}

void Particle::move(float delta) {
    now.x += now.speedX * delta;
    now.y += now.speedY * delta;
    now.speedY -= now.gravity * delta;
    now.speedX += (now.wind - now.speedX * now.dragX) * delta;
    if (now.tremble > 0) {
        now.x += scaled(around(now.tremble));
        now.y += scaled(around(now.tremble));
    }
    if (now.drag > 0 || now.brake > 0) {
        const float speed = engine::Vector2{now.speedX, now.speedY}.len();
        const float kept = speed > 0 ? std::max(1 - now.drag * delta - now.brake * delta / speed, 0.f) : 0;
        now.speedX *= kept;
        now.speedY *= kept;
    }
    if (now.pointsAhead && (now.speedX != 0 || now.speedY != 0))
        rotation = engine::Vector2{now.speedX, now.speedY}.angle();
    rotation += now.spin * delta;
}

void Particle::render(SpriteBatch& batch) {
    if (now.delay > 0 || done) return;
    batch.setTint(color);
    if (now.glows)
        drawGlowing(batch, [&] { draw(batch); });
    else
        draw(batch);
}

void Particle::draw(SpriteBatch& batch) {
    for (int i = 0; i < now.stamps; ++i) stamp(batch, now.image, 1, 1);
}

void Particle::stamp(SpriteBatch& batch, const ParticleImage& image, float scaleX, float scaleY) const {
    const auto trembling = [](float share) { return share > 0 ? 1 + around(share) : 1; };
    scaleX *= scale * now.stretchX * trembling(now.flicker);
    scaleY *= scale * now.stretchY * trembling(now.flickerY);
    const float turn = now.wobble > 0 ? rotation + around(now.wobble) : rotation;
    if (image.texture)
        drawStretched(batch, image.texture, now.x, now.y, scaleX, scaleY, turn);
    else
        drawStretched(batch, image.region, now.x, now.y, scaleX, scaleY, turn);
}

void queueParticle(const ParticleRow& row) { queueEffect(make<Particle>(row)); }

} // namespace quillmarn
