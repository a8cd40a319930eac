#include "game/content/vfx/SceneEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"

#include "game/base/core/Options.h"
#include "game/base/drawing/Haze.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/input/InputHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

namespace {

// The pictures of dust, smoke and fire are drawn for fights. In the scenery they are this much smaller.
constexpr float SMALL = 0.25f;
constexpr float ORB = 2; // smaller orbs would be lost against the walls

float anywhere() { return onScreenX(between(0, 1)); }
float aboveFloor(float most) { return AbstractDungeon::floorY() + scaled(between(-100, most)); }

// Makes a particle take a second to appear, and the second half of its life to vanish.
ParticleRow mote(ParticleRow row) {
    row.fadeIn = {1};
    row.fadeOut = {row.life / 2};
    row.alpha = stays;
    return row;
}

} // namespace

// ---- dust and fog

static ParticleRow dust(const Color& light) {
    const float grey = between(0.1f, 0.7f);
    return {.image = anySpeck(),
            .life = between(5, 14),
            .x = anywhere(),
            .y = aboveFloor(400),
            .speedX = scaled(around(12)),
            .speedY = scaled(between(-12, 30)),
            .rotation = between(0, 360),
            .spin = around(120),
            .size = 1.5f * SMALL * between(0.1f, 0.8f),
            .color = {light.r * grey, light.g * grey, light.b * grey, 1 - grey}};
}

DustEffect::DustEffect(const Color& light) : Speck(mote(dust(light))) {}

static ParticleRow fog() {
    const float green = between(0.1f, 0.15f), red = green + between(0, 0.1f);
    return {.image = anySmoke(),
            .life = between(10, 12),
            .x = onScreenX(between(-0.1f, 1.1f)),
            .y = onScreenY(0.5f) + scaled(between(60, 410)),
            .speedX = scaled(around(200)),
            .spin = around(10),
            .size = SMALL * between(4, 6),
            .growth = SMALL / 3,
            .stretchX = eitherWay(),
            .stretchY = eitherWay(),
            .color = {red, green, red + between(0, 0.05f), 0.3f},
            .fadeIn = {5},
            .fadeOut = {5}};
}

BottomFogEffect::BottomFogEffect() : Particle(fog()) {}

// ---- the ceiling

namespace {

Color plaster(float alpha) {
    const float grey = between(0.4f, 0.6f); // lighter than the walls
    return {grey + 0.1f, grey, grey, alpha};
}

struct FallingDustEffect final : Speck {
    FallingDustEffect(float x, float y)
        : Speck({.image = anySpeck(),
                 .life = between(3, 7),
                 .x = x + scaled(around(6)),
                 .y = y,
                 .speedX = MathUtils::randomBool() ? scaled(around(20)) : 0,
                 .speedY = -scaled(between(0, 140)),
                 .gravity = scaled(between(4, 9)),
                 .dragX = 0.6f,
                 .rotation = between(0, 360),
                 .spin = around(60),
                 .size = SMALL * between(0.5f, 0.7f),
                 .color = plaster(between(0.8f, 0.9f)),
                 .fadeOut = {3},
                 .behind = MathUtils::randomBool()}) {}
};

struct CeilingDustCloudEffect final : Particle {
    CeilingDustCloudEffect(float x, float y)
        : Particle({.image = Images::ENV_DUST_CLOUD,
                    .life = between(3, 7),
                    .x = x + scaled(around(40)),
                    .y = y,
                    .speedX = scaled(around(30)),
                    .speedY = -scaled(between(0, 20)),
                    .dragX = 0.6f,
                    .rotation = between(0, 360),
                    .spin = around(6),
                    .size = between(0.1f, 0.7f),
                    .growth = 0.2f,
                    .color = plaster(between(0.1f, 0.2f)),
                    .fadeOut = {3},
                    .behind = MathUtils::randomBool()}) {}
};

} // namespace

CeilingDustEffect::CeilingDustEffect() : x(anywhere()) {}

void CeilingDustEffect::update() {
    const float y = AbstractDungeon::floorY() + scaled(640);
    for (int due = MathUtils::randomIntBetween(0, 8); due > 0; --due, --count) {
        queueEffect(make<FallingDustEffect>(x, y));
        if (MathUtils::randomChance(0.8f)) queueEffect(make<CeilingDustCloudEffect>(x, y));
    }
    done = count <= 0;
}

// ---- fireflies

static ParticleRow fireFly(const Color& glow) {
    const float speed = between(18, 90);
    return {.image = Images::COMBAT_BLUR_DOT,
            .life = between(6, 14),
            .x = anywhere(),
            .y = aboveFloor(400),
            .speedX = scaled(MathUtils::randomBool() ? -speed : speed),
            .speedY = scaled(around(36)),
            .wind = scaled(around(5)),
            .size = 2 * SMALL * speed / 60,
            .color = withAlpha(glow, 0.25f),
            .glows = true};
}

FireFlyEffect::FireFlyEffect(const Color& glow)
    : Particle(mote(fireFly(glow))), wave(std::abs(now.speedX) * between(0.03f, 0.07f)) {}

void FireFlyEffect::update() {
    Particle::update();
    if (!trail.empty() && (trail.front().x < 0 || trail.front().x > onScreenX(1))) done = true;
}

void FireFlyEffect::move(float delta) {
    untilNextPoint -= delta;
    if (untilNextPoint < 0) {
        untilNextPoint = 0.04f;
        trail.push_back({now.x, now.y});
        if (trail.size() > 30) trail.pop_front();
    }
    Particle::move(delta);

    now.y += MathUtils::sinLookup(duration * wave) * wave * 15 * delta;
}

void FireFlyEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, between(2.5f, 3), between(2.5f, 3));
    Color glow = color;
    for (size_t i = trail.size(); i-- > 1;) {
        glow.a *= 0.95f;
        batch.setTint(glow);
        drawCentered(batch, now.image.region, trail[i].x, trail[i].y,
                     scale * float(i + 5) / float(trail.size()));
    }
}

// ---- the last landing

static ParticleRow sparkle() {
    const float green = between(0.6f, 1);
    return {.image = Images::VFX_ORB,
            .life = between(1, 2),
            .x = anywhere(),
            .y = aboveFloor(550),
            .speedX = scaled(around(24)),
            .speedY = scaled(between(-24, 36)),
            .size = ORB * between(0.4f, 1),
            .color = {green - 0.3f, green, std::min(green + around(0.1f), 1.f), 0.25f}};
}

ShinySparkleEffect::ShinySparkleEffect() : Particle(mote(sparkle())) {}

void ShinySparkleEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, between(1, 1.2f), 0.25f);
    stamp(batch, now.image, 0.25f, between(1, 1.5f));
}

static ParticleRow wobblyCircle() {
    const float cold = between(0.7f, 1);
    return {.image = Images::VFX_ORB,
            .life = between(2, 3),
            .x = anywhere(),
            .y = aboveFloor(500),
            .speedX = scaled(around(72)),
            .speedY = scaled(around(24)),
            .size = ORB * between(0.2f, 0.5f),
            .color = {between(0.7f, 0.8f), cold, cold, between(0.2f, 0.4f)}};
}

WobblyCircleEffect::WobblyCircleEffect() : Particle(mote(wobblyCircle())) {}

void WobblyCircleEffect::move(float delta) {
    Particle::move(delta);
    const engine::Vector2 away{now.x - float(InputHelper::mX), now.y - float(InputHelper::mY)};
    if (away.len() >= scaled(200)) return;
    now.x += away.x * delta;
    now.y += away.y * delta;
}

// ---- torches

namespace {

struct TorchBuild {
    float size, fireAbove, flame[2], flare[2];
};
constexpr TorchBuild TORCHES[] = {
    {0.6f, -10, {0.5f, 1}, {3, 3.5f}}, {1, 0, {1, 2}, {4, 5}}, {1.4f, 14, {2, 3}, {6, 7}}};

Color greenFire(float alpha) {
    return {between(0.1f, 0.3f), between(0.5f, 0.8f), between(0.35f, 0.55f), alpha};
}

ParticleRow torchParticle(float x, float y, float size, bool isGreen) {
    const float root = between(1, 10);
    return {.image = anyFire(),
            .life = between(1.5f, 3),
            .x = x + scaled(around(3)),
            .y = y,
            .speedY = scaled(root * root),
            .rotation = around(20),
            .size = SMALL * size,
            .color = isGreen ? greenFire(0.75f)
                             : Color(between(0.6f, 1), between(0.3f, 0.6f), between(0, 0.3f), 0.75f),
            .alpha = smoothly};
}

// A flare whose brightness jumps after a second, so that many flares make a torch flicker.
struct LightFlareEffect final : Particle {
    LightFlareEffect(float x, float y, float size, bool isGreen)
        : Particle({.image = anyOf({Images::ENV_LIGHT_FLARE_1, Images::ENV_LIGHT_FLARE_2}),
                    .life = between(2, 3),
                    .x = x,
                    .y = y,
                    .rotation = between(0, 360),
                    .size = SMALL * size,
                    .color = isGreen
                                 ? greenFire(0.2f)
                                 : Color(between(0.6f, 1), between(0.4f, 0.7f), between(0.2f, 0.3f), 0.2f)}) {
        color.a = 0;
    }
    void update() override {
        Particle::update();
        color.a = now.color.a * smoothly(lived() < 1 ? 1 - left() : left());
    }
};

} // namespace

InteractableTorchEffect::InteractableTorchEffect(TorchSize size, float x, float y, bool burnsGreen)
    : hitbox(scaled(50), scaled(60)), size(size), burnsGreen(burnsGreen) {
    hitbox.moveCenter(x, y);
    scale = scaled(TORCHES[int(size)].size);
    color.a = 0.4f;
}

void InteractableTorchEffect::update() {
    hitbox.update();
    if (hitbox.hovered && InputHelper::justClickedLeft) {
        isLit = !isLit;
        isLit ? Services::sound->playWithPitchOffset("ATTACK_FIRE", 0.4f)
              : Services::sound->play("SCENE_TORCH_EXTINGUISH");
    }
    updateEffects(fire);
    updateEffects(light);
    if (!isLit || Settings::disableParticles) return;
    untilNextFlame -= frameTime();
    if (untilNextFlame >= 0) return;
    untilNextFlame = 0.1f;
    emit();
}

void InteractableTorchEffect::emit() {
    const TorchBuild& build = TORCHES[int(size)];
    const float x = hitbox.cX, y = hitbox.cY + scaled(build.fireAbove);
    fire.push_back(make<Particle>(torchParticle(x, y, between(build.flame[0], build.flame[1]), burnsGreen)));
    light.push_back(make<LightFlareEffect>(x, y, between(build.flare[0], build.flare[1]), burnsGreen));
}

void InteractableTorchEffect::render(SpriteBatch& batch) {
    if (Settings::disableParticles) return;
    batch.setTint(color);
    drawCentered(batch, Images::ENV_TORCH, hitbox.cX, hitbox.cY - scaled(24), scale);
    drawGlowing(batch, [&] { renderEffects(batch, fire, false); });
    hitbox.render(batch);
}

void InteractableTorchEffect::renderLight(SpriteBatch& batch) const {
    if (!Settings::disableParticles) renderEffects(batch, light, false);
}

void InteractableTorchEffect::showLight(SpriteBatch& batch) const {
    if (Settings::disableParticles || light.empty()) return;
    constexpr float PICTURE = 192;
    const float x = hitbox.cX, y = hitbox.cY + scaled(TORCHES[int(size)].fireAbove),
                reach =
                    scaled(PICTURE / 2 * SMALL * TORCHES[int(size)].flare[1] * std::numbers::sqrt2_v<float>);
    Haze::show(batch, {x - reach, y - reach, x + reach, y + reach});
}

} // namespace quillmarn
