// Cards that go up in smoke, and the smoke, sparks and circles around cards.
#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/cardManip/countShown.h"
#include "game/run/vfx/combat/ImpactEffects.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

namespace {

template <class Effect> int countEverywhere() {
    return countShown<Effect>() + countShown<Effect>(AbstractDungeon::topLevelEffects);
}

// Where the hammer has hit: a stamp that jitters, in a faint copy that swells.
struct UpgradeHammerImprintEffect final : Particle {
    UpgradeHammerImprintEffect(float x, float y)
        : Particle({.image = Images::UI_HAMMER_IMPRINT,
                    .life = 0.7f,
                    .x = x,
                    .y = y,
                    .rotation = between(0, 360),
                    .size = 1 / between(1, 1.5f),
                    .growth = 0.05f,
                    .color = {1, 1, 1, 0.7f},
                    .alpha = fades,
                    .glows = true}) {}

    void draw(SpriteBatch& batch) override {
        drawCentered(batch, now.image.region, now.x + scaled(around(2)), now.y + scaled(around(2)), scale,
                     rotation);
        batch.setTint(withAlpha(color, color.a / 10));
        drawCentered(batch, now.image.region, now.x, now.y, scaled(std::pow(1 + lived(), 3.f)), rotation);
    }
};

} // namespace

// ---- exhausted

ExhaustCardEffect::ExhaustCardEffect(Ref<AbstractCard> card) : CardEffect(card, 1) {
    card->isBeingPutAway = true;
}

void ExhaustCardEffect::advance() {
    if (!std::exchange(isBurning, true)) {
        Services::sound->playWithPitchVariation("CARD_EXHAUST", 0.2f);
        for (int i = 0; i < 90; ++i) queueParticle(exhaustBlur(card->currentX, card->currentY));
        for (int i = 0; i < 50; ++i) queueEffect(make<ExhaustEmberEffect>(card->currentX, card->currentY));
    }
    duration -= frameTime();
    card->fadingOut |= duration < 0.7f;
    done = duration <= 0;
    if (done) card->resetValues();
}

// ---- gone with its fight

CardDisappearEffect::CardDisappearEffect(Ref<AbstractCard> card, float x, float y) : CardEffect(card, 2) {
    growAt(x, y);
    takePlace(countEverywhere<CardDisappearEffect>());
    Services::sound->play("CARD_BURN");
}

void CardDisappearEffect::advance() {
    card->fadingOut |= duration < 0.5f;
    CardEffect::advance();
}

// ---- removed from the deck

namespace {

Color flameOf(const AbstractCard& card) {
    switch (card.color) {
    case CardColor::RED: return {0.9f, 0.3f, 0.2f, 0.01f};
    case CardColor::GREEN: return {0.2f, 0.7f, 0.2f, 0.01f};
    case CardColor::BLUE: return {0.1f, 0.4f, 0.7f, 0.01f};
    case CardColor::COLORLESS: return {0.4f, 0.4f, 0.4f, 0.01f};
    default: return {0.2f, 0.15f, 0.2f, 0.01f};
    }
}

Color glowOf(const AbstractCard& card) {
    switch (card.rarity) {
    case CardRarity::RARE: return {0.8f, 0.7f, 0.2f, 0.01f};
    case CardRarity::UNCOMMON: return {0.2f, 0.8f, 0.8f, 0.01f};
    default: return {0.6f, 0.6f, 0.6f, 0.01f};
    }
}

} // namespace

PurgeCardEffect::PurgeCardEffect(Ref<AbstractCard> card)
    : PurgeCardEffect(card, onScreenX(1) - scaled(96), onScreenY(1) - scaled(32)) {}

PurgeCardEffect::PurgeCardEffect(Ref<AbstractCard> card, float x, float y)
    : CardEffect(card, 2), rarityColor(glowOf(*card)), height(scaled(1)) {
    growAt(x, y);
    takePlace(countEverywhere<PurgeCardEffect>());
    color = flameOf(*card);
    Services::sound->play("CARD_BURN");
}

void PurgeCardEffect::advance() {
    CardEffect::advance();
    if (duration >= 0.5f) return;
    if (!std::exchange(card->fadingOut, true) && !Settings::disableParticles) {
        const auto flame = [this](const Color& tint) {
            return make<DamageImpactCurvyEffect>(card->currentX, card->currentY, tint, false);
        };
        for (int i = 0; i < 16; ++i) queueTopEffect(flame(color));
        for (int i = 0; i < 8; ++i) queueEffect(flame(rarityColor));
    }
    const float left = std::max(duration, 0.f) * 2;
    color.a = rarityColor.a = MathHelper::easeFade(color.a, 0.5f);
    scale = scaled(Interpolation::swingOut.easeBetween(1.6f, 1, left));
    height = scaled(Interpolation::fade.easeBetween(0.005f, 1, left));
}

void PurgeCardEffect::render(SpriteBatch& batch) {
    CardEffect::render(batch);
    const auto glow = [&](const engine::AtlasRegion* region, float size) {
        drawStretched(batch, region, card->currentX, card->currentY, scale * size * between(0.95f, 1.05f),
                      height * size * between(0.95f, 1.05f));
    };
    batch.setTint(color);
    glow(Images::BG_POWER_SILHOUETTE_512, 1);
    batch.setTint(rarityColor);
    drawGlowing(batch, [&] {
        glow(Images::CARD_SUPER_SHADOW_512, 0.75f);
        glow(Images::CARD_SUPER_SHADOW_512, 0.5f);
    });
}

// ---- upgraded

UpgradeShineEffect::UpgradeShineEffect(float x, float y) : x(x), y(y) { duration = 0.8f; }

void UpgradeShineEffect::update() {
    struct Blow {
        float at, x, y; // `at`: seconds before the end
    };
    constexpr Blow BLOWS[] = {{0.6f, -80, 0}, {0.2f, 90, -110}, {0, 30, 120}};
    for (; blows < 3 && duration <= BLOWS[blows].at; ++blows) {
        const float blowX = x + scaled(BLOWS[blows].x), blowY = y + scaled(BLOWS[blows].y);
        if (blows == 0) Services::sound->play("CARD_UPGRADE");
        Services::screenShake->shake(ScreenShake::ShakeIntensity::HIGH, ScreenShake::ShakeDur::SHORT, false);
        queueTopEffect(make<UpgradeHammerImprintEffect>(blowX, blowY));
        for (int i = 0; i < 30 && !Settings::disableParticles; ++i)
            queueTopEffect(
                make<Bouncing>(upgradeSpark(blowX + scaled(around(10)), blowY + scaled(around(10)))));
    }
    done = blows == 3;
    duration -= frameTime();
}

// ---- smoke, trail, circles

CardPoofEffect::CardPoofEffect(float x, float y) {
    for (int i = 0; i < 50; ++i) {
        const float shade = between(0.4f, 0.8f);
        queueParticle({.image = anySmoke(),
                       .life = 0.6f,
                       .delay = between(0, 0.1f),
                       .x = x + scaled(around(160)),
                       .y = y + scaled(around(180)),
                       .speedX = scaled(around(170)),
                       .speedY = scaled(around(170)),
                       .rotation = MathUtils::randomFloatBelow(360),
                       .spin = around(400),
                       .size = between(0.25f, 0.75f),
                       .growth = 1.5f,
                       .stretchX = eitherWay(),
                       .color = {shade + 0.05f, shade, shade + 0.05f, 0.7f},
                       .alpha = [](float left) { return poofAlpha(0.6f * left, left > 0.5f); },
                       .behind = true});
    }
}

Ref<CardTrailEffect> CardTrailEffect::obtain(float x, float y) {
    const bool isOneFree = !pool.empty() && pool.back()->refCount() == 1; // no list holds it any more
    const Ref<CardTrailEffect> dot = isOneFree ? pool.back() : make<CardTrailEffect>();
    if (isOneFree) pool.pop_back();
    dot->x = x;
    dot->y = y;
    dot->done = false;
    dot->duration = 0.5f;
    dot->color = withAlpha(AbstractDungeon::player->character.theme, 0.18f);
    dot->scale = 0;
    return dot;
}

// The dot shrinks to nothing twice.
void CardTrailEffect::update() {
    duration -= frameTime();
    done = duration <= 0;
    if (done) pool.emplace_back(this);
    scale = scaled(22) * (duration >= 0.25f ? duration - 0.25f : std::max(duration, 0.f));
    color.a = 0.18f * Interpolation::fade.ease(duration * 2);
}

void CardTrailEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawGlowing(batch, [&] {
        batch.drawRegionTransformed(Images::COMBAT_BLUR_DOT_2, x - 6, y - 6, 6, 6, 12, 12, scale, scale, 0);
    });
}

EmpowerEffect::EmpowerEffect(float x, float y) {
    Services::sound->playWithPitchVariation("CARD_POWER_IMPACT", 0.1f);
    Services::screenShake->rumble(0.25f);
    const engine::AtlasRegion* const circles[] = {Images::COMBAT_EMPOWER_CIRCLE_1,
                                                  Images::COMBAT_EMPOWER_CIRCLE_2};
    for (int i = 0; i < 18; ++i)
        showEffect(make<Particle>(
            ParticleRow{.image = anyOf(circles),
                        .life = between(0.8f, 3.2f),
                        .x = x,
                        .y = y,
                        .speedX = scaled(around(6000)),
                        .speedY = scaled(around(6000)),
                        .drag = 12,
                        .flicker = 0.1f,
                        .color = MathUtils::randomBool() ? Settings::CREAM_COLOR : Color::SLATE,
                        .swell = fades,
                        .pointsAhead = true,
                        .behind = true}));
}

} // namespace quillmarn
