#include "game/run/vfx/speech/ThoughtBubble.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"

namespace quillmarn {

namespace {

// The ranges from which a puff draws its place and its size. The place counts from the middle of the text,
// towards the thinker.
struct Puff {
    float left, right, low, high, small, large;
};
constexpr Puff PUFFS[] = {{70, 110, 5, 15, 1, 1.2f},           {-110, -70, 5, 15, 1, 1.2f},
                          {70, 110, -15, -5, 0.9f, 1.1f},      {-110, -70, -15, -5, 0.9f, 1.1f},
                          {-20, 20, 32, 36, 0.9f, 1.1f},       {-20, 20, -36, -32, 1, 1.2f},
                          {30, 80, 15, 35, 0.9f, 1.1f},        {-80, -30, 15, 35, 0.9f, 1.1f},
                          {30, 80, -35, -15, 0.9f, 1.1f},      {-80, -30, -35, -15, 0.9f, 1.1f},
                          {-28, -10, -89, -83, 0.4f, 0.45f},   {13, 28, -87, -81, 0.4f, 0.45f},
                          {19, 38, -126, -112, 0.35f, 0.4f},   {57, 66, -136, -130, 0.18f, 0.23f},
                          {66, 85, -149, -136, 0.1f, 0.13f},   {85, 95, -144, -136, 0.08f, 0.09f},
                          {95, 114, -144, -136, 0.08f, 0.09f}, {114, 123, -139, -130, 0.08f, 0.09f}};

} // namespace

ThoughtBubble::ThoughtBubble(float x, float y, float seconds, std::string text, bool isPlayer) {
    done = text.empty();
    if (done) return;
    duration = seconds;
    for (const auto& effect : AbstractDungeon::effectList)
        if (auto* other = dynamic_cast<ThoughtBubble*>(effect.get())) other->dismissed = true;

    const float side = isPlayer ? 1 : -1;
    const float middleX = x + side * scaled(190), middleY = y + scaled(124);
    queueEffect(make<SpeechTextEffect>(middleX, middleY, seconds, std::move(text)));
    for (const Puff& puff : PUFFS) {
        const float size = between(puff.small, puff.large), shade = between(0.8f, 0.9f);
        clouds.push_back({.x = middleX - side * scaled(between(puff.left, puff.right)),
                          .y = middleY + scaled(between(puff.low, puff.high)),
                          .size = scaled(size > 0.5f ? size : 3 * size),
                          .growTime = between(0.7f, 2.5f),
                          .fadeSpeed = between(8, 24),
                          .isSmall = size <= 0.5f,
                          .color = {shade, shade - 0.04f, shade - 0.05f, 1},
                          .drift = {scaled(3 * size), 1}});
    }
}

void ThoughtBubble::update() {
    const float delta = frameTime();
    age += delta;
    duration -= delta;
    done = duration <= 0;
    dismissed |= duration < 0.3f;
    for (CloudBubble& cloud : clouds) {
        cloud.drift.update();
        if (dismissed)
            cloud.color.a = MathUtils::lerpFloat(cloud.color.a, 0, std::min(delta * cloud.fadeSpeed, 1.f));
    }
}

// Draws one outline around all puffs.
void ThoughtBubble::render(SpriteBatch& batch) {
    constexpr Color INK{0.08f, 0.07f, 0.11f, 1};
    for (const bool isOutline : {true, false}) {
        for (const CloudBubble& cloud : clouds) {
            const float toGrow = std::max(1 - age / cloud.growTime, 0.f);
            const float size = cloud.size * Interpolation::swingIn.easeBetween(1, 0, toGrow);
            batch.setTint(isOutline ? withAlpha(INK, cloud.color.a) : cloud.color);
            drawCentered(batch, cloud.isSmall ? Images::DIALOG_SMALL_CIRCLE : Images::DIALOG_LARGE_CIRCLE_2,
                         cloud.x + cloud.drift.x, cloud.y + cloud.drift.y,
                         isOutline ? size + scaled(cloud.isSmall ? 0.08f : 0.06f) : size);
        }
    }
}

} // namespace quillmarn
