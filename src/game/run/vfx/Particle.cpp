#include "game/run/vfx/Particle.h"

#include "engine/math/Vector2.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

Particle::Particle(const ParticleRow& row) : now(row) {
    duration = startDuration = row.life;
    drawBehind = row.behind;
    rotation = row.rotation;
    scale = scaled(row.size * row.swell(1));
    color = withAlpha(row.color, row.color.a * row.alpha(1));
    if (row.pointsAhead) rotation = engine::Vector2{row.speedX, row.speedY}.angle();
}

float Particle::left() const { return startDuration > 0 ? std::max(duration / startDuration, 0.f) : 0; }

void Particle::update() {
    const float delta = frameTime();
    if (now.delay > 0) {
        now.delay -= delta;
        return;
    }
    move(delta);
    duration -= delta;
    done = duration <= 0;
    now.size += now.growth * delta;
    scale = scaled(now.size * now.swell(left()));
    color.a = now.color.a * now.alpha(left());
}

void Particle::move(float delta) {
    now.x += now.speedX * delta;
    now.y += now.speedY * delta;
    now.speedY -= now.gravity * delta;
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

void Particle::draw(SpriteBatch& batch) { stamp(batch, now.image, 1, 1); }

void Particle::stamp(SpriteBatch& batch, const ParticleImage& image, float scaleX, float scaleY) const {
    const auto trembling = [this] { return now.flicker > 0 ? 1 + around(now.flicker) : 1; };
    scaleX *= scale * trembling();
    scaleY *= scale * trembling();
    if (image.texture)
        drawStretched(batch, image.texture, now.x, now.y, scaleX, scaleY, rotation);
    else
        drawStretched(batch, image.region, now.x, now.y, scaleX, scaleY, rotation);
}

void queueParticle(const ParticleRow& row) { queueEffect(make<Particle>(row)); }

} // namespace quillmarn
