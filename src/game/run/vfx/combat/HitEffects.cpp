#include <cmath>

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/ImpactEffects.h"

namespace quillmarn {

// ---- the picture of a hit

namespace {

struct Blow {
    const engine::AtlasRegion* const* image;
    const char* sound;
};

const Blow& blowOf(AttackEffect effect) {
    static constexpr Blow BLOWS[] = {{&Images::ATTACK_BLUNT_LIGHT, "BLUNT_FAST"},
                                     {&Images::ATTACK_BLUNT_HEAVY, "BLUNT_HEAVY"},
                                     {&Images::ATTACK_SLASH_LIGHT, "ATTACK_FAST"},
                                     {&Images::ATTACK_SLASH_LIGHT, "ATTACK_FAST"},
                                     {&Images::ATTACK_SLASH_HEAVY, "ATTACK_HEAVY"},
                                     {&Images::ATTACK_SLASH_HORIZONTAL, "ATTACK_FAST"},
                                     {&Images::ATTACK_SLASH_VERTICAL, "ATTACK_FAST"},
                                     {nullptr, nullptr},
                                     {&Images::ATTACK_FIRE, "ATTACK_FIRE"},
                                     {&Images::ATTACK_POISON, "ATTACK_POISON"},
                                     {&Images::ATTACK_SHIELD, nullptr},
                                     {&Images::ATTACK_SLASH_LIGHT, "ATTACK_FAST"}};
    return BLOWS[int(effect)];
}

void playSoundOf(AttackEffect effect) {
    static unsigned shields = 0; // three sounds, in turn
    if (effect == AttackEffect::SHIELD) {
        constexpr const char* SOUNDS[] = {"BLOCK_GAIN_1", "BLOCK_GAIN_2", "BLOCK_GAIN_3"};
        Services::sound->play(SOUNDS[shields++ % 3]);
    } else if (const char* sound = blowOf(effect).sound) {
        Services::sound->play(sound);
    }
}

} // namespace

FlashAtkImgEffect::FlashAtkImgEffect(float x, float y, AttackEffect effect, bool mute)
    : effect(effect), x(x), y(y) {
    duration = startDuration = 0.6f;
    if (effect == AttackEffect::BLUNT_HEAVY) rotation = MathUtils::randomFloatBelow(360);
    if (effect == AttackEffect::SHIELD) fall = scaled(80);
    if (!mute) playSoundOf(effect);
}

void FlashAtkImgEffect::update() {
    AbstractGameEffect::update();
    if (effect != AttackEffect::SHIELD || done) return;
    color.a = duration < 0.2f ? duration * 5 : 1 - Interpolation::fade.ease(duration * 1.25f);
    fall = scaled(80) * Interpolation::exp10In.ease(duration / startDuration);
}

void FlashAtkImgEffect::render(SpriteBatch& batch) {
    if (effect == AttackEffect::NONE) return;
    batch.setTint(color);
    drawCentered(batch, *blowOf(effect).image, x, y + fall, scale, rotation);
}

// ---- the number

FlyingText::FlyingText(std::string text, float x, float y, float seconds, const Color& tint)
    : text(std::move(text)), x(x), y(y) {
    duration = startDuration = seconds;
    color = tint;
    drawLast = true;
}

float FlyingText::width() const {
    return FontHelper::measureTextWidth(FontHelper::flyingNumberFont, text) * scale / 2;
}

bool FlyingText::overlaps(const FlyingText& other) const {
    constexpr float DIGIT_HEIGHT = 38;
    return &other != this && other.hasPlace && !other.done && other.presence == 1 &&
           std::abs(other.x - x) < (other.width() + width()) / 2 &&
           std::abs(other.y - y) < scaled(DIGIT_HEIGHT) * (other.scale + scale) / 2;
}

static bool meets(const FlyingText& text, bool onlyNewer) {
    bool counts = !onlyNewer;
    for (const auto& effect : AbstractDungeon::effectList) {
        const auto* other = dynamic_cast<const FlyingText*>(effect.get());
        if (other && counts && text.overlaps(*other)) return true;
        counts |= other == &text;
    }
    return false;
}

// Whether the point is on a monster too small to show several numbers: they would seem to be its neighbours'.
static bool isOnSmallMonster(float x, float y) {
    const MonsterGroup* group = AbstractDungeon::monstersInRoom();
    return group && std::ranges::any_of(group->monsters, [&](const auto& monster) {
               const Hitbox& body = monster->hitbox;
               return std::abs(body.cX - x) < body.width / 2 && std::abs(body.cY - y) < body.height / 2 &&
                      std::min(body.width, body.height) < scaled(200);
           });
}

void FlyingText::takePlace() {
    hasPlace = true;
    if (isOnSmallMonster(x, y)) return;
    const float startX = x, startY = y, step = std::min(width() + scaled(16), scaled(130));
    for (const float up : {0.f, 90.f, -90.f})
        for (const float right : {0.f, -1.f, 1.f}) {
            x = startX + right * step;
            y = startY + scaled(up);
            if (!meets(*this, false) && !coversIntent(x, y + scaled(16), width())) return;
        }
    x = startX;
    y = startY;
}

void FlyingText::update() {
    AbstractGameEffect::update();
    if (!hasPlace) takePlace();
    if (presence < 1 || meets(*this, true)) presence -= 20 * frameTime();
}

void FlyingText::render(SpriteBatch& batch) {
    if (presence > 0)
        FontHelper::drawTextCenteredAtScale(batch, FontHelper::flyingNumberFont, text, x, y,
                                            withAlpha(color, color.a * presence), std::max(scale / 2, 0.01f));
}

// The number is thrown low: it stays on its creature, between intent and health bar.
ThrownNumber::ThrownNumber(float x, float y, int number, const Color& color)
    : FlyingText(std::to_string(number), x, y, 1.2f, color), speedX(scaled(between(10, 30))),
      speedY(scaled(between(110, 130))) {
    scale = 2;
}

void ThrownNumber::update() {
    const float delta = frameTime();
    x += speedX * delta;
    y += speedY * delta;
    speedY -= scaled(300) * delta;
    FlyingText::update();
}

namespace {

// The sum of several hits on one creature, above their numbers.
class SumDamageEffect final : public StackedText {
public:
    SumDamageEffect(AbstractCreature* target, int total, float x)
        : StackedText(x, target->hitbox.y + target->hitbox.height, risen(RISES_FOR)), target(target),
          total(total) {
        duration = startDuration = 2.5f;
        color = Settings::GOLD_COLOR;
    }

    void addDamage(int amount) {
        total += amount;
        duration = startDuration;
        color.a = 1;
    }

    void update() override {
        takePlace(scaled(140));
        age += frameTime();
        duration -= frameTime();
        if (duration < 1) color.a = std::max(duration, 0.f);
        done = duration <= 0;
    }

    const Ref<AbstractCreature> target;

private:
    static constexpr float SPEED = 90, BRAKE = 50, RISES_FOR = SPEED / BRAKE;
    static float risen(float seconds) { return scaled(seconds * (SPEED - BRAKE * seconds / 2)); }
    float lift() const override { return risen(std::min(age, RISES_FOR)); }
    void renderLine(SpriteBatch& batch) override {
        FontHelper::drawTextCenteredAtScale(batch, FontHelper::flyingNumberFont, std::to_string(total), x,
                                            lineY(), color, 0.4f + 0.3f * duration / startDuration);
    }

    int total;
    float age = 0; // further hits do not reset it
};

class DamageNumberEffect final : public ThrownNumber {
public:
    DamageNumberEffect(AbstractCreature* target, float x, float y, int amount)
        : ThrownNumber(x, y, amount, Palette::DAMAGE), target(target), amount(amount) {
        if (target && amount > 0 && Settings::showSummedDamage) sumUp(x);
    }

    // The number turns from red to white, and shrinks from very large to its size.
    void update() override {
        ThrownNumber::update();
        color.g = std::min(color.g + 1.2f * frameTime(), 1.f);
        color.b = std::min(color.b + 1.2f * frameTime(), 1.f);
        scale = Interpolation::pow4Out.easeBetween(2, 1.4f, 1 - duration / startDuration);
    }

private:
    void sumUp(float x) {
        int before = 0;
        // The queue holds the hits of this frame.
        for (const auto* list : {&AbstractDungeon::effectList, &AbstractDungeon::effectsQueue})
            for (const auto& effect : *list) {
                if (auto* sum = dynamic_cast<SumDamageEffect*>(effect.get()); sum && sum->target == target)
                    return sum->addDamage(amount);
                if (auto* number = dynamic_cast<DamageNumberEffect*>(effect.get());
                    number && number->target == target)
                    before += number->amount;
            }
        if (before > 0) queueEffect(make<SumDamageEffect>(target.get(), before + amount, x));
    }

    const Ref<AbstractCreature> target;
    const int amount;
};

} // namespace

// ---- streaks

ParticleRow impactLine(float x, float y, const Color& color) {
    const engine::AtlasRegion* const images[] = {Images::COMBAT_STRIKE_LINE_2, Images::COMBAT_STRIKE_LINE_3};
    const engine::Vector2 speed =
        engine::Vector2{around(1), around(1)}.nor().scl(scaled(between(1200, 2400)));
    return {.image = anyOf(images),
            .life = 0.5f,
            .x = x,
            .y = y,
            .speedX = speed.x,
            .speedY = speed.y,
            .brake = 3600,
            .color = color,
            .swell = fades,
            .pointsAhead = true};
}

ParticleRow damageImpactLine(float x, float y) {
    return impactLine(x, y, MathUtils::randomBool() ? Palette::DAMAGE : Palette::FIRE);
}

DamageImpactCurvyEffect::DamageImpactCurvyEffect(float x, float y, const Color& tint, bool behind)
    : x(x), y(y), startSpeed(scaled(between(400, 900))), turnRate(between(5, 30)), wave(around(20)),
      speed(startSpeed) {
    duration = startDuration = between(0.8f, 1.1f);
    rotation = MathUtils::randomFloatBelow(360);
    color = tint;
    drawBehind = behind;
}

void DamageImpactCurvyEffect::update() {
    const float delta = frameTime();
    trail[steps++ % TRAIL] = {x, y, rotation};
    x += MathUtils::cosDegLookup(rotation) * speed * delta;
    y += MathUtils::sinDegLookup(rotation) * speed * delta;
    speed = startSpeed * std::sqrt(std::max(duration, 0.f) / startDuration);
    rotation += MathUtils::cosLookup(duration * wave) * turnRate * delta * 60;
    scale = scaled(0.75f * duration / startDuration);
    AbstractGameEffect::update();
}

void DamageImpactCurvyEffect::render(SpriteBatch& batch) {
    if (steps < 2) return;
    drawGlowing(batch, [&] {
        float alpha = 0.25f;
        for (size_t i = 1; i <= std::min(steps - 1, TRAIL); ++i, alpha *= 0.95f) {
            const auto& [pastX, pastY, heading] = trail[(steps - i) % TRAIL];
            batch.setTint(withAlpha(color, alpha));
            drawCentered(batch, Images::COMBAT_STRIKE_LINE_3, pastX, pastY, scale * 2, heading);
        }
    });
}

StrikeEffect::StrikeEffect(AbstractCreature* target, float x, float y, int damage) {
    queueEffect(make<DamageNumberEffect>(target, x, y, damage));
    for (int i = 0; i < 18; ++i) queueParticle(damageImpactLine(x, y));
    for (int i = 0; i < 5; ++i) queueEffect(make<DamageImpactCurvyEffect>(x, y));

    using enum ScreenShake::ShakeIntensity;
    Services::screenShake->shake(damage < 5    ? LOW
                                 : damage < 20 ? MED
                                               : HIGH,
                                 ScreenShake::ShakeDur::SHORT, false);
}

} // namespace quillmarn
