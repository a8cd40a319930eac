#include "game/menus/SplashScreen.h"

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"

namespace quillmarn {

using engine::Interpolation;

namespace {

constexpr float SECONDS[] = {0, 1.2f, 3, 1.5f, 1.2f, 4, 1}; // of each phase
constexpr Color NIGHT{0x1E1931FF};

float centerY() { return float(Settings::screenHeight) / 2; }

Color between(const Color& from, const Color& to, float progress) { // the alpha stays
    const auto mix = [progress](float a, float b) { return Interpolation::fade.easeBetween(a, b, progress); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), from.a};
}

} // namespace

SplashScreen::SplashScreen()
    : lantern(ImageMaster::loadImage("images/vorThane.png")),
      stair(ImageMaster::loadImage("images/pellory.png")), y(centerY()) {}

void SplashScreen::update() {
    if (InputHelper::justClickedLeft || CInputActionSet::select.wasJustPressed()) skip();
    if (phase == Phase::FADE_OUT) bgColor.a = stairColor.a = Interpolation::fade.ease(timer);
    timer -= engine::Engine::graphics->frameDelta();
    if (phase != Phase::INIT) animate(timer / SECONDS[int(phase)]);
    if (timer >= 0) return;
    if (phase == Phase::FADE_OUT) {
        isDone = true;
        return;
    }
    phase = Phase(int(phase) + 1);
    timer = SECONDS[int(phase)];
}

void SplashScreen::skip() {
    if (phase == Phase::FADE_OUT) return;
    const bool showsStair = phase == Phase::HWAIT;
    phase = showsStair ? Phase::FADE_OUT : Phase::HWAIT;
    timer = showsStair ? 1 : 1.5f;
    lanternColor.a = 0;
    stairColor.a = 1;
    if (!showsStair) bgColor = NIGHT;
    y = centerY();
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
    case Phase::HFADE:
        lanternColor.a = Interpolation::fade.ease(left);
        stairColor.a = Interpolation::fade.ease(1 - left);
        break;
    default: break;
    }
}

void SplashScreen::render(SpriteBatch& batch) {
    const auto width = float(Settings::screenWidth), height = float(Settings::screenHeight);
    coverScreen(batch, bgColor);

    batch.setTint(stairColor);
    batch.drawTextureRect(stair, 0, 0, width, height);
    // As the stair comes out of the dark, the lantern is let down to where it hangs there.
    const float depth = stairColor.a, size = 512 * (1 - 0.62f * depth) * Settings::scale;
    batch.setTint(lanternColor);
    batch.drawTextureRect(lantern, (width - size) / 2, y - 165 * Settings::scale * depth - size / 2, size,
                          size);

    Color gold = Settings::GOLD_COLOR;
    gold.a = stairColor.a;
    FontHelper::drawTextCentered(batch, FontHelper::dungeonTitleFont,
                                 LocalizedStrings::getUIStrings("SplashScreen").TEXT[0], width / 2,
                                 height * 0.78f, gold);
}

} // namespace quillmarn
