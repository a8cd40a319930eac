#include "game/run/characters/TargetingArrow.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "engine/math/Vector2.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/InputHelper.h"

namespace quillmarn {

using engine::Vector2;

namespace {

Vector2 pointOnCurve(const Vector2& start, const Vector2& control, const Vector2& end, float t) {
    return start.cpy().scl((1 - t) * (1 - t)).mulAdd(control, 2 * t * (1 - t)).mulAdd(end, t * t);
}

// Draws the picture centred on the point and turned to the direction. The picture itself points up.
void drawAt(SpriteBatch& batch, const TextureRef& picture, int size, const Vector2& point, float scale,
            const Vector2& direction) {
    const float half = float(size) / 2;
    batch.drawTextureFull(picture, point.x - half, point.y - half, half, half, float(size), float(size),
                          scale, scale, direction.angle() - 90, 0, 0, size, size, false, false);
}

} // namespace

void TargetingArrow::draw(SpriteBatch& batch, float fromX, float fromY, bool onTarget) {
    x = MathHelper::easeFast(x, float(InputHelper::mX));
    y = MathHelper::easeFast(y, float(InputHelper::mY));
    targetedTime = onTarget ? std::min(targetedTime + engine::Engine::graphics->frameDelta(), 1.0f) : 0;
    batch.setTint(onTarget ? Palette::DAMAGE : Color::WHITE);

    const float scale = Settings::scale;
    // The arrow rises from the card even to a target that stands no higher.
    const float crest = std::max(y + (y - fromY) / 2, fromY + std::min(std::abs(x - fromX) / 2, 220 * scale));
    const Vector2 start{fromX, fromY}, tip{x, y};
    // A potion in the top bar has no room above it: its arrow swings out and falls.
    const bool falls = fromY > float(Settings::screenHeight) * 0.75f;
    const Vector2 control = falls ? Vector2{fromX + (x - fromX) * 0.7f, fromY + (y - fromY) * 0.2f}
                                  : Vector2{fromX - (x - fromX) / 4, crest};
    Vector2 before = start.cpy().mulAdd(control.cpy().sub(start), -1);
    for (int i = 0; i < 20; ++i) { // dots that grow towards the head
        const Vector2 dot = pointOnCurve(start, control, tip, float(i) / 20);
        const float radius = (6 + 0.25f * float(i)) * scale;
        drawAt(batch, ImageMaster::COMBAT_RETICLE_BLOCK, 128, dot, radius / 18, dot.cpy().sub(before));
        before = dot;
    }
    const float headScale = scale * engine::Interpolation::elasticOut.easeBetween(0.45f, 0.52f, targetedTime);
    drawAt(batch, ImageMaster::COMBAT_RETICLE_ARROW, 256, tip, headScale, tip.cpy().sub(control));
}

} // namespace quillmarn
