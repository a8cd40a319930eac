#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// How far a text or a relic has risen: quickly at first, then slowly.
float risen(float leap, float age) { return scaled(leap * (1 - std::exp(-5 * age)) + 12 * age); }

constexpr float TEXT_LEAP = 40, TEXT_LIFE = 2.2f;

} // namespace

TextAboveCreatureEffect::TextAboveCreatureEffect(float x, float y, std::string text, const Color& color)
    : StackedText(x, y, risen(TEXT_LEAP, TEXT_LIFE)), text(std::move(text)), target(color) {
    duration = startDuration = TEXT_LIFE;
}

float TextAboveCreatureEffect::lift() const { return risen(TEXT_LEAP, startDuration - duration); }

void TextAboveCreatureEffect::update() {
    AbstractGameEffect::update();
    const float whiteness = Interpolation::exp5In.ease(std::max(duration, 0.f) / startDuration);
    color = withAlpha(Color(target).lerp(Color::WHITE, whiteness), color.a);
    takePlace(FontHelper::measureTextWidth(FontHelper::losePowerFont, text));
}

void TextAboveCreatureEffect::renderLine(SpriteBatch& batch) {
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::losePowerFont, text, x, lineY(), color, 1);
}

RelicAboveCreatureEffect::RelicAboveCreatureEffect(float x, float y, Ref<AbstractRelic> relic)
    : x(x), y(y), relic(relic) {
    duration = startDuration = 1.5f;
}

RelicAboveCreatureEffect::~RelicAboveCreatureEffect() = default;

void RelicAboveCreatureEffect::update() {
    if (duration > 1) color.a = 1 - Interpolation::exp5In.ease((duration - 1) * 2);
    AbstractGameEffect::update();
    // The relic rises higher where orbs hang above the head.
    const bool hasOrbs = AbstractDungeon::player->chosenClass == PlayerClass::DEFECT;
    lift = risen(hasOrbs ? 140 : 60, startDuration - duration);
}

void RelicAboveCreatureEffect::render(SpriteBatch& batch) {
    const auto draw = [&](const TextureRef& picture, const Color& tint, float size) {
        batch.setTint(tint);
        drawCentered(batch, picture, x, y + lift, scale * (size - duration));
    };
    draw(relic->outlineImage, {0, 0, 0, color.a / 2}, 2.5f);
    draw(relic->image, color, 2.5f);
    drawGlowing(batch, [&] {
        draw(relic->image, withAlpha(Color::WHITE, color.a / 4), 2.7f);
        draw(relic->image, withAlpha(Color::WHITE, color.a / 4), 3);
    });
}

} // namespace quillmarn
