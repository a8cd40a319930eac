#include "game/content/vfx/BloodEffects.h"

#include <deque>

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/combat/ImpactEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

using engine::Vector2;

// ---- drops

namespace {

// Sets off any way and turns ever faster until it faces its goal; then it flies there. It draws a tail.
class HomingDrop final : public AbstractGameEffect {
public:
    struct Row {
        Vector2 from, to;
        float life, speed, acceleration, turnRate;
        void (*arrive)(Vector2 at) = nullptr;
    };

    explicit HomingDrop(const Row& row) : row(row), tail{row.from} { duration = row.life; }

    void update() override {
        const float delta = frameTime();
        const Vector2 at = tail.back(), way{row.to.x - at.x, row.to.y - at.y};
        turn(way.angle(), delta);
        row.speed += row.acceleration * (facesGoal ? 3 : 1.5f) * delta;
        const float step = row.speed * delta;
        const bool arrives = facesGoal && way.len() < step + scaled(36);
        if (arrives && row.arrive) row.arrive(row.to);
        tail.push_back({at.x + step * MathUtils::cosDegLookup(rotation),
                        at.y + step * MathUtils::sinDegLookup(rotation)});
        if (tail.size() > TAIL) tail.pop_front();
        duration -= delta;
        done = arrives || duration <= 0;
    }

    void render(SpriteBatch& batch) override {
        batch.setTint({0.3f, 0, 0.02f, 0.6f});
        drawTail(batch, 1.3f);
        batch.setTint({1, 0.1f, 0.1f, 0.5f});
        drawGlowing(batch, [&] { drawTail(batch, 1); });
    }

private:
    static constexpr size_t TAIL = 8, DOTS = 6; // frames, and dots between two of them

    void turn(float toGoal, float delta) {
        row.turnRate += 2000 * delta;
        const float most = row.turnRate * delta;
        facesGoal |= std::abs(std::remainder(rotation - toGoal, 360.f)) < most;
        rotation = facesGoal ? toGoal : rotation + side * most;
    }

    void drawTail(SpriteBatch& batch, float size) const {
        for (size_t i = tail.size() - 1; i > 0; --i)
            for (size_t dot = 0; dot < DOTS; ++dot, size *= 0.975f) {
                const float share = float(dot) / DOTS;
                drawCentered(batch, Images::GLOW_SPARK_2, std::lerp(tail[i].x, tail[i - 1].x, share),
                             std::lerp(tail[i].y, tail[i - 1].y, share), scaled(size), rotation);
            }
    }

    Row row;
    std::deque<Vector2> tail; // where it was, and is
    const float side = MathUtils::randomBool() ? 1 : -1;
    bool facesGoal = false;
};

void sendDrop(const HomingDrop::Row& row) {
    const auto drop = make<HomingDrop>(row);
    drop->rotation = between(0, 360);
    queueEffect(drop);
}

void strike(Vector2 at) {
    for (int i = 0; i < 5; ++i) queueParticle(impactLine(at.x, at.y, Color::SCARLET));
    Services::sound->playWithPitchAndVolume("BLUNT_HEAVY", between(0.6f, 0.9f), 0.5f);
    Services::screenShake->shake(ScreenShake::ShakeIntensity::MED, ScreenShake::ShakeDur::SHORT, false);
}

} // namespace

HemokinesisEffect::HemokinesisEffect(const Hitbox& from, const Hitbox& to)
    : Emitter({.after = 0.12f, .every = 0.05f, .times = 8},
              [x = from.cX, y = from.cY, goal = Vector2{to.cX, to.cY}](int) {
                  sendDrop({.from = {x + scaled(around(60)), y + scaled(around(60))},
                            .to = goal,
                            .life = 0.9f,
                            .speed = scaled(1000),
                            .acceleration = scaled(3000),
                            .turnRate = between(600, 650),
                            .arrive = strike});
              }) {}

FlyingOrbEffect::FlyingOrbEffect(float x, float y)
    : Emitter({}, [=](int) {
          const Hitbox& player = AbstractDungeon::player->hitbox;
          sendDrop({.from = {x, y},
                    .to = {player.cX, player.cY + scaled(around(50))},
                    .life = 1.3f,
                    .speed = scaled(between(20, 100)),
                    .acceleration = scaled(2000),
                    .turnRate = between(300, 350)});
      }) {}

// ---- a heartbeat

namespace {

// How far the line is above the middle, at that share of the screen's width.
float heartbeatAt(float share) {
    constexpr float CORNERS[][2] = {{0.35f, 0}, {0.4f, 280}, {0.5f, -280}, {0.55f, 0}};
    for (size_t i = 1; i < std::size(CORNERS); ++i) {
        const auto [fromX, fromY] = CORNERS[i - 1];
        const auto [toX, toY] = CORNERS[i];
        if (share > fromX && share <= toX)
            return scaled(std::lerp(fromY, toY, (share - fromX) / (toX - fromX)));
    }
    return 0;
}

} // namespace

AdrenalineEffect::AdrenalineEffect()
    : Particle({.image = Images::GLOW_SPARK_2,
                .life = 0.8f,
                .x = scaled(-100),
                .y = onScreenY(0.5f),
                .speedX = onScreenX(1.5f),
                .size = 3,
                .color = {1, 0.9f, 0.2f, 1},
                .alpha = stays,
                .glows = true}) {}

void AdrenalineEffect::move(float delta) {
    if (!std::exchange(hasSounded, true)) {
        Services::sound->playWithPitchOffset("ATTACK_WHIFF_1", -0.6f);
        Services::sound->playWithPitchOffset("ORB_LIGHTNING_CHANNEL", 0.6f);
        queueEffect(make<BorderFlashEffect>(Color(0.1f, 0.25f, 0.6f, 1)));
    }
    for (int i = 0; i < 6; ++i) { // a frame's way is too long for one dot
        Particle::move(delta / 6);
        now.y = onScreenY(0.5f) + heartbeatAt(now.x / onScreenX(1));
        queueParticle({.image = now.image,
                       .life = 0.5f,
                       .x = now.x,
                       .y = now.y,
                       .size = 0.9f,
                       .flicker = 0.3f,
                       .color = {1, 0.7f, 0.3f, 0.8f},
                       .swell = fades,
                       .glows = true});
    }
}

} // namespace quillmarn
