#include "game/menus/SplashScreen.h"

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/drawCentered.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"

namespace quillmarn {

using engine::Interpolation;

namespace {

constexpr float SECONDS[] = {0, 1.2f, 1.5f, 0.5f, 1}; // of each phase
constexpr Color NIGHT{0x1E1931FF};

float centerY() { return float(Settings::screenHeight) / 2; }

Color between(const Color& from, const Color& to, float progress) { // the alpha stays
    const auto mix = [progress](float a, float b) { return Interpolation::fade.easeBetween(a, b, progress); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), from.a};
}

} // namespace

SplashScreen::SplashScreen() : lantern(ImageMaster::loadImage("images/vorThane.png")), y(centerY()) {}

void SplashScreen::update() {
    const bool isHurried = InputHelper::justClickedLeft || CInputActionSet::select.wasJustPressed();
    if (isHurried && !showsTitle()) begin(Phase::FADE_OUT);
    timer -= engine::Engine::graphics->frameDelta();
    if (phase != Phase::INIT) animate(timer / SECONDS[int(phase)]);
    if (timer >= 0) return;
    if (showsTitle())
        isDone = true;
    else
        begin(Phase(int(phase) + 1));
}

void SplashScreen::begin(Phase next) {
    phase = next;
    timer = SECONDS[int(phase)];
}

void SplashScreen::animate(float left) {
    switch (phase) {
    case Phase::BOUNCE:
        lanternColor.a = Interpolation::fade.ease(1 - left);
        y = Interpolation::elasticIn.easeBetween(centerY(), centerY() - 200 * Settings::scale, left);
        if (left < 0.8f && !playedSfx) {
            playedSfx = true;
            QuillmarnGame::sound->play("SPLASH");
        }
        break;
    case Phase::FADE:
        lanternColor = between(Color{1, 1, 1, 1}, Settings::CREAM_COLOR, 1 - left);
        bgColor = between(Color::BLACK, NIGHT, 1 - left);
        break;
    case Phase::FADE_OUT:
        y = centerY();
        bgColor.a = Interpolation::fade.ease(left);
        lanternColor.a = std::min(lanternColor.a, Interpolation::fade.ease(3 * left));
        break;
    default: break;
    }
}

void SplashScreen::render(SpriteBatch& batch) {
    coverScreen(batch, bgColor);
    // As the title comes out of the dark, the lantern is let down to where it hangs there.
    const float depth = 1 - bgColor.a;
    batch.setTint(lanternColor);
    drawCentered(batch, lantern, float(Settings::screenWidth) / 2, y - 190 * Settings::scale * depth,
                 (1 - 0.62f * depth) * Settings::scale);
}

} // namespace quillmarn
