#include "game/run/vfx/hud/EndEffects.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"
#include "game/run/vfx/cardManip/countShown.h"

namespace quillmarn {

namespace {

// ---- death

class DeathScreenFloatyEffect final : public Particle {
public:
    DeathScreenFloatyEffect() : DeathScreenFloatyEffect(between(0.2f, 0.4f), MathUtils::randomChance(0.8f)) {}

private:
    DeathScreenFloatyEffect(float light, bool behind)
        : Particle({.image = anyOf({Images::ENV_DEATH_1, Images::ENV_DEATH_2, Images::ENV_DEATH_3,
                                    Images::ENV_DEATH_4, Images::ENV_DEATH_5, Images::ENV_DEATH_6}),
                    .life = between(3, 12),
                    .x = between(0, onScreenX(1)),
                    .y = between(0, onScreenY(1)),
                    .speedX = scaled(around(20)),
                    .speedY = scaled(around(60)),
                    .gravity = scaled(around(60)),
                    .wind = scaled(around(20)),
                    .spin = around(50),
                    .size = between(4, 7),
                    .color = {light + between(0, 0.2f), light, light + between(0, 0.2f), 0.3f},
                    .fadeIn = {1.5f},
                    .fadeOut = {1.5f},
                    .glows = !behind,
                    .behind = behind}) {}
};

// ---- victory

struct ZezazuziVictoryFlameEffect final : Particle {
    explicit ZezazuziVictoryFlameEffect(float x = onScreenX(between(0.31f, 0.69f)))
        : Particle({.image = anyTallFlame(),
                    .life = 1,
                    .x = x,
                    .y = scaled(-300),
                    .speedX = scaled(between(0, x <= onScreenX(0.5f) ? 120 : -120)),
                    .speedY = scaled(between(600, 800)),
                    .size = between(6, 7),
                    .growth = 1,
                    .stretchX = eitherWay(),
                    .color = {between(0.7f, 0.9f), between(0.2f, 0.4f), between(0.05f, 0.2f), 0.25f},
                    .alpha = eased<Interpolation::pow3Out>,
                    .glows = true}) {}
};

struct SlowFireParticleEffect final : Particle {
    explicit SlowFireParticleEffect(float lift = between(5, 30), float drift = around(120))
        : Particle({.image = anyOf({Images::GLOW_SPARK, Images::GLOW_SPARK_2}),
                    .life = 2,
                    .x = between(0, onScreenX(1)),
                    .y = scaled(-100),
                    .speedX = scaled(drift),
                    .speedY = scaled(lift * lift),
                    .rotation = std::copysign(between(0, 15), -drift),
                    .size = between(0.12f, 1.2f),
                    .flicker = 0.2f,
                    .stamps = 2,
                    .color = {1, between(0.5f, 0.8f), between(0.2f, 0.4f), 0.7f},
                    .alpha = [](float left) { return 4 * left * (1 - left); },
                    .glows = true,
                    .behind = true}) {}
};

struct SilentVictoryStarEffect final : Particle {
    explicit SilentVictoryStarEffect(float height = between(0.15f, 0.9f))
        : Particle({.image = anyOf({Images::SHINE_1, Images::GLOW_SPARK_2}),
                    .life = between(10, 20),
                    .x = onScreenX(between(-0.05f, 0.97f)),
                    .y = onScreenY(height),
                    .speedX = scaled(between(12, 20)),
                    .speedY = scaled(around(5)),
                    .rotation = around(5),
                    .size = height * between(1.5f, 1.8f),
                    .stretchY = 1.05f,
                    .flicker = 0.1f,
                    .flickerY = 0.24f,
                    .color = {between(0.55f, 0.6f), between(0.8f, 1), between(0.95f, 1), 0.9f},
                    .alpha = comesAndGoes,
                    .glows = true,
                    .behind = true}) {}
};

// An effect that fades in, and stays as long as the screen. `duration` is its age.
struct LastingEffect : AbstractGameEffect {
    LastingEffect() { drawBehind = true, color.a = 0; }
    void update() override {
        color.a = MathHelper::easeFadeSlow(color.a, 1);
        duration += frameTime();
    }
};

struct DefectVictoryEyesEffect final : LastingEffect {
    void render(SpriteBatch& batch) override {
        if (!eyes) eyes = Images::loadImage("images/vfx/defect/eyes2.png");
        batch.setTint({0.5f, 0.8f, 1, color.a / 2});
        drawGlowing(batch, [&] {
            for (const float breath : {std::cos(4 * duration) / 20, std::cos(5 * duration) / 30})
                for (const float x : {0.17f, 0.83f}) // beside the score
                    drawStretched(batch, eyes, onScreenX(x), onScreenY(0.66f), scaled(1 + breath),
                                  scaled(1 + around(0.01f)));
        });
    }
    TextureRef eyes;
};

// A breath of wind: a row of dashes that grows until it has faded, or now and then a word.
class DefectVictoryNumberEffect final : public AbstractGameEffect {
public:
    DefectVictoryNumberEffect() {
        if (const int word = MathUtils::randomIntUpTo(100); word < 3)
            text = LocalizedStrings::getUIStrings("DefectVictoryNumberEffect").TEXT[word];
        isFixed = !text.empty();
        drawBehind = true;
        duration = between(2, 4);
        color = {between(0.5f, 1), between(0.5f, 1), between(0.5f, 1), 0};
        scale = between(0.7f, 1.3f);
    }

    void update() override {
        if (!isFixed && (digitTimer -= frameTime()) < 0) {
            text += MathUtils::randomBool() ? '~' : '-';
            digitTimer = between(0.1f, 0.4f);
        }
        done = (duration -= frameTime()) <= 0;
        color.a = duration >= 1 ? MathHelper::easeFadeSlow(color.a, 0.5f)
                                : Interpolation::bounceOut.ease(std::max(duration, 0.0f)) / 2;
    }

    void render(SpriteBatch& batch) override {
        BitmapFont& font = FontHelper::panelNameFont;
        const float middle = x + FontHelper::measureTextWidth(font, text, scale) / 2;
        drawGlowing(batch,
                    [&] { FontHelper::drawTextCenteredAtScale(batch, font, text, middle, y, color, scale); });
    }

private:
    const float x = onScreenX(between(0, 0.97f)), y = onScreenY(between(0.05f, 0.92f));
    std::string text;
    bool isFixed;
    float digitTimer = between(0.02f, 0.1f);
};

// Rays of eyes that blink and slowly turn.
struct WatcherVictoryEffect final : LastingEffect {
    static const engine::AtlasRegion* eyeAt(float phase) { // the eye opens and closes from phase 0 to 10
        constexpr float UNTIL[] = {0.5f, 1.2f, 2, 3, 4.2f, 6, 7.5f, 8.5f, 9.3f};
        const engine::AtlasRegion* const EYES[] = {Images::COMBAT_STANCE_EYE_1, Images::COMBAT_STANCE_EYE_2,
                                                   Images::COMBAT_STANCE_EYE_3, Images::COMBAT_STANCE_EYE_4,
                                                   Images::COMBAT_STANCE_EYE_5, Images::COMBAT_STANCE_EYE_6};
        const auto step = int(std::ranges::upper_bound(UNTIL, phase) - UNTIL);
        return EYES[step <= 5 ? step : 10 - step];
    }

    // Two rows of eyes lean away from each ray.
    void drawRay(SpriteBatch& batch, float angle) const {
        for (const float step : {760, 630, 510, 400, 300, 220, 170, 130, 100})
            for (const float aside : {-step, step}) {
                const engine::Vector2 place =
                    engine::Vector2{scaled(1.5f * aside), scaled(-3 * step)}.rotate(angle);
                drawStretched(batch, eyeAt(std::fmod(angle + aside / 100, 10.f)), onScreenX(0.5f) + place.x,
                              onScreenY(0.5f) + place.y, scaled(0.5f), scaled(1), angle);
            }
    }

    void render(SpriteBatch& batch) override {
        drawGlowing(batch, [&] {
            for (float ray = 0; ray < 24; ++ray) {
                batch.setTint({0.9f, 0.46f + 0.01f * ray, std::max(0.9f - 0.05f * ray, 0.0f), color.a / 2});
                drawRay(batch, 5 * duration + 15 * ray);
            }
        });
    }
};

template <class Effect> void append(Backdrop::Effects& effects, int count = 1) {
    while (count-- > 0) effects.push_back(make<Effect>());
}

// ---- announcements

constexpr Color GOOD_NEWS{0x74DD86FF};

const std::string& announcement(const char* record, int index = 0) {
    return LocalizedStrings::getUIStrings(record).TEXT[index];
}

// Where the next announcement goes: to the right of the score, one below the other.
float nextLineX() { return onScreenX(0.5f) + scaled(630); }
float nextLineY() {
    return onScreenY(0.5f) +
           scaled(160 - 110 * float(countShown<AnnouncementEffect>(AbstractDungeon::topLevelEffects)));
}

} // namespace

Backdrop Backdrop::ofDeath() {
    return {[](Effects& effects) { append<DeathScreenFloatyEffect>(effects, effects.size() < 50); }, 0};
}

Backdrop Backdrop::ofVictory(PlayerClass playerClass) {
    switch (playerClass) {
    case PlayerClass::THE_SILENT:
        return {
            [](Effects& effects) { append<SilentVictoryStarEffect>(effects, effects.size() < 100 ? 4 : 0); },
            0.1f};
    case PlayerClass::DEFECT:
        return {[](Effects& effects) {
                    append<DefectVictoryEyesEffect>(effects, effects.empty());
                    append<DefectVictoryNumberEffect>(effects, effects.size() < 15);
                },
                0};
    case PlayerClass::WATCHER:
        return {[](Effects& effects) { append<WatcherVictoryEffect>(effects, effects.empty()); }, 0};
    default:
        return {[](Effects& effects) {
                    append<SlowFireParticleEffect>(effects, 2);
                    append<ZezazuziVictoryFlameEffect>(effects, 3);
                },
                0.1f};
    }
}

void Backdrop::update() {
    if ((timer -= frameTime()) <= 0) {
        timer = every;
        add(effects);
    }
    updateEffects(effects);
}

AnnouncementEffect::AnnouncementEffect(std::string text, const Color& textColor, float x, float y)
    : text(std::move(text)), x(x), y(y) {
    Services::sound->play("UNLOCK_PING");
    duration = startDuration = 3;
    color = textColor;
}

void AnnouncementEffect::update() { done = (duration -= frameTime()) <= 0; }

void AnnouncementEffect::render(SpriteBatch& batch) {
    const float coming = std::max(2 * duration - 5, 0.0f), staying = std::min(2 * duration, 1.0f);
    FontHelper::drawWrappedTextCenteredMiddle(batch, FontHelper::buttonLabelFont, text, x - scaled(280),
                                              y - scaled(100) * Interpolation::elasticIn.ease(coming),
                                              scaled(560),
                                              withAlpha(color, staying * staying - coming * coming));
}

AscensionUnlockedTextEffect::AscensionUnlockedTextEffect()
    : AnnouncementEffect(announcement("AscensionUnlockEffect"), GOOD_NEWS, nextLineX(), nextLineY()) {}

AscensionLevelUpTextEffect::AscensionLevelUpTextEffect()
    : AnnouncementEffect(
          fillIn(announcement("AscensionTextEffect"), {{"n", AbstractDungeon::ascensionLevel + 1}}),
          GOOD_NEWS, nextLineX(), nextLineY()) {}

BetaCardArtUnlockedTextEffect::BetaCardArtUnlockedTextEffect(int index)
    : AnnouncementEffect(announcement("BetaArtUnlockEffect", index), GOOD_NEWS, nextLineX(), nextLineY()) {}

UnlockTextEffect::UnlockTextEffect()
    : AnnouncementEffect(announcement("UnlockTextEffect"), Settings::BLUE_TEXT_COLOR, nextLineX(),
                         onScreenY(0.5f) - scaled(320)) {}

} // namespace quillmarn
