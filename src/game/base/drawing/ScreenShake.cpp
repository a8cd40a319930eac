#include "game/base/drawing/ScreenShake.h"

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "engine/utils/Viewport.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"

#include <cmath>

namespace quillmarn {

void ScreenShake::shake(ShakeIntensity strength, ShakeDur length, bool isVertical) {
    constexpr float PIXELS[] = {20, 50, 100}, SECONDS[] = {0.3f, 0.5f, 1, 3};
    start(SECONDS[int(length)], PIXELS[int(strength)] * Settings::scale, 0.3f, isVertical);
}

void ScreenShake::rumble(float seconds) { start(seconds, 10, 0.7f, false); }
void ScreenShake::mildRumble(float seconds) { start(seconds, 3, 0.7f, false); }

void ScreenShake::start(float seconds, float pixels, float swing, bool isVertical) {
    timer = duration = seconds;
    intensity = pixels;
    interval = swing;
    vertical = isVertical;
}

bool ScreenShake::isShaking() const {
    return timer > 0 && Settings::screenShake && Settings::letterboxOffsetX == 0 &&
           Settings::letterboxOffsetY == 0;
}

void ScreenShake::update() {
    if (timer > 0) timer -= engine::Engine::graphics->frameDelta();
}

void ScreenShake::drawShaken(engine::SpriteBatch& batch, engine::FitViewport& viewport,
                             const std::function<void()>& draw) const {
    if (!isShaking()) return draw();
    batch.flush();
    displace(viewport);
    draw();
    batch.flush();
    viewport.updateSize(Settings::graphicsWidth, Settings::graphicsHeight);
}

void ScreenShake::displace(engine::FitViewport& viewport) const {
    const int width = Settings::graphicsWidth, height = Settings::graphicsHeight;
    const float amplitude = engine::Interpolation::fade.easeBetween(0.1f, intensity, timer / duration);
    const float degrees = (duration - timer) * 1000 / interval;
    const float offset = amplitude * engine::MathUtils::cosDegLookup(degrees);
    // Half of the offset is how far the picture strays. It grows by as much, so that none of its edges shows.
    const float growth = vertical ? 1 + amplitude / 2 / float(height) : 1 + amplitude / float(width);
    const float grownWidth = float(width) * growth, grownHeight = float(height) * growth;
    const float x = (float(width) - grownWidth + (vertical ? 0 : offset)) / 2;
    const float y =
        vertical ? float(height) - grownHeight + std::abs(offset) / 2 : (float(height) - grownHeight) / 2;
    viewport.place(int(std::floor(x)), int(std::floor(y)), int(std::ceil(grownWidth)) + 1,
                   int(std::ceil(grownHeight)) + 1);
}

} // namespace quillmarn
