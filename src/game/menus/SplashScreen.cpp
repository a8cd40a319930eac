#include "game/menus/SplashScreen.h"

#include <cmath>
#include <utility>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/menus/mainMenu/TitleBackground.h"

namespace quillmarn {

namespace {

constexpr float SECONDS[] = {0, 1.2f, 0.8f, 0.1f, 1.2f, 1, 1}; // of each phase
constexpr float HURRIED_PACE = 2.5f;
constexpr Color NIGHT{0x1E1931FF};

// The scale of the pictures that cover the screen.
float unit() { return std::max(Settings::xScale, Settings::yScale); }
float heightOnStair() { return onScreenY(0.5f) + 130 * unit(); }

Color between(const Color& from, const Color& to, float progress) { // keeps the alpha of `from`
    const auto mix = [progress](float a, float b) { return Interpolation::fade.easeBetween(a, b, progress); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), from.a};
}

} // namespace

SplashScreen::SplashScreen()
    : film(std::exchange(platform::SplashVidController::lastFrame, std::nullopt)),
      filmPicture(film ? film->load() : nullptr), lantern(Images::loadImage("images/vorThane.png")),
      logo(Images::loadImage("images/pellory.png")), title(TitleBackground::loadLayers()),
      y(heightOnStair()) {}

void SplashScreen::update() {
    const bool isHurried = InputHelper::justClickedLeft || CInputActionSet::select.wasJustPressed() ||
                           InputHelper::pressedEscape;
    if (isHurried && !showsTitle()) {
        begin(Phase::FADE_OUT);
        pace = HURRIED_PACE;
    }
    timer -= pace * frameTime();
    if (phase != Phase::INIT) animate(std::max(timer, 0.0f) / SECONDS[int(phase)]);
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
    const auto& fade = Interpolation::fade;
    switch (phase) {
    case Phase::BOUNCE:
        filmAlpha = fade.ease(2.5f * left - 1.5f);
        lanternColor.a = 1 - filmAlpha;
        y = heightOnStair() + 70 * unit() * (1 - Interpolation::elasticIn.ease(std::min(left / 0.7f, 1.0f)));
        if (left < 0.8f && !std::exchange(playedSfx, true)) Services::sound->play("SPLASH");
        break;
    case Phase::FADE:
        lanternColor = between(Color::WHITE, Settings::CREAM_COLOR, 1 - left);
        bgColor = between(Color::BLACK, NIGHT, 1 - left);
        break;
    case Phase::HFADE:
        lowered = fade.ease(1.5f * (1 - left));
        logoAlpha = fade.ease(1 - 1.6f * left);
        break;
    case Phase::FADE_OUT: wholeAlpha = fade.ease(left); break;
    default: break;
    }
}

void SplashScreen::render(SpriteBatch& batch) {
    const float x = onScreenX(0.5f);
    coverScreen(batch, withAlpha(bgColor, wholeAlpha));
    if (film && filmAlpha > 0) {
        batch.setTint({film->light, film->light, film->light, filmAlpha * wholeAlpha});
        film->draw(batch, filmPicture, onScreenX(1), onScreenY(1));
    }
    batch.setTint(withAlpha(lanternColor, lanternColor.a * wholeAlpha));
    drawCentered(batch, lantern, x, std::lerp(y, onScreenY(0.5f) - 190 * unit(), lowered),
                 std::lerp(1.0f, 0.45f, lowered) * unit());
    batch.setTint({1, 1, 1, logoAlpha * wholeAlpha});
    drawCentered(batch, logo, x, onScreenY(TitleBackground::LOGO_HEIGHT), Settings::scale);
}

} // namespace quillmarn
